namespace Varnhold.Skerrywar;

/// <summary>Which scenes the game has.</summary>
public static class AllScenes
{
    public static void Define() => Scenes.Define("Title", TitleScene.Build);
}
