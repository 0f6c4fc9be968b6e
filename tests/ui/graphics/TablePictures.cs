using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The pictures of raiders, things and chapters side by side, for people to look at: <c>artifacts/pictures-….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class TablePictures
{
    [Theory]
    [InlineData("raiders", 180)]
    [InlineData("things", 130)]
    public void A_folder(string folder, int size)
    {
        using var play = new Play("--size", "1280x720") { isHidden = true };
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        var sheet = new SceneObject("Sheet", Place.All(20)) { new GridLayout { CellSize = new(size), Spacing = new(16) } };
        foreach (var picture in Pictures.In(folder).Sprites) sheet.Add(Marks.Icon(new RectTransform(), picture.Name));
        Scenes.Create("Pictures").Add(new SceneObject("Canvas", new RectTransform())
        {
            new Canvas(), new CanvasScaler(), new SceneObject("Ground", Place.All()) { new RawImage { Colour = Palette.paper } }, sheet,
        });
        play.Frames(3);
        play.Save("pictures-" + folder);
    }
}
