using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class TitleSceneTests : Engine.Drawing.DrawingTest
{
    Texture Draw(SceneSetting setting, int width, int height, double seconds = 1)
    {
        Screen.SetSize(width, height);
        var title = scene.Add(TitleScene.Build(setting));
        Frames(2, seconds / 2);
        var picture = Screen.Capture();
        title.DestroyNow();
        return picture;
    }

    [Theory]
    [InlineData("morning")]
    [InlineData("dusk")]
    [InlineData("winter")]
    public void Each_mood(string name)
    {
        var setting = name switch
        {
            "dusk" => SceneSettings.Named("Autumn dusk"),
            "winter" => SceneSettings.Named("Winter"),
            _ => SceneSettings.springMorning,
        };
        Screen.Samples = 8;
        Artifacts.Save(Draw(setting, 1280, 720), "title-" + name);
        Screen.Samples = 0;
    }

    [Theory]
    [InlineData(2560, 1080)]
    [InlineData(1024, 768)]
    [InlineData(540, 960)]
    public void Each_window(int width, int height) =>
        Artifacts.Save(Draw(SceneSettings.springMorning, width, height), $"title-{width}x{height}");

    [Fact]
    public void Moves_visibly_but_calmly()
    {
        Screen.SetSize(640, 360);
        scene.Add(TitleScene.Build(SceneSettings.springMorning));
        Frames(2, 0.5);
        var before = Screen.Capture();
        Frames(60);
        var after = Screen.Capture();
        var changes = before.Pixels.Zip(after.Pixels,
            (a, b) => Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B)))).ToArray();
        Assert.InRange(changes.Count(c => c > 8) / (float)changes.Length, 0.01f, 0.12f);
        Assert.InRange(changes.Average(), 0.5, 4);
    }
}
