namespace Varnhold.Skerrywar;

/// <summary>What the game opens on.</summary>
static class TitleScene
{
    public static SceneObject Build() => new("Title")
    {
        new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, Background = Colour.Hex("a2bfca") } },
    };
}
