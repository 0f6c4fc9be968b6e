using Varnhold.Skerrywar;

namespace Tests.Battle.Cameras;

public sealed class ScreenshotTests
{
    [Fact]
    public void A_picture_is_painted_strip_by_strip_while_the_game_goes_on_answering()
    {
        using var play = Play.OnIsland(0);
        play.isHidden = false;
        var camera = CameraScreenshotter.Instance;
        (camera.width, camera.height) = (400, 300);
        play.Press(Key.F12);
        var frames = 0;
        for (; camera.screenshot is null; frames++)
        {
            Assert.InRange(frames, 0, 20);
            Assert.Equal(0, Time.Scale);
            play.Frames();
        }
        Assert.InRange(frames, 5, 20);
        play.Frames();
        Assert.Equal(1, Time.Scale);

        TimeManager.SetTimeScale(this, 0);
        play.Frames();
        camera.TakeScreenshot();
        var inStrips = camera.screenshot;
        Screen.SetSize(800, 600);    // enough for all of it at a time
        camera.TakeScreenshot();
        TimeManager.ClearTimeScale(this);
        Artifacts.Save(inStrips!, "screenshot-strips");
        Artifacts.Save(camera.screenshot!, "screenshot-whole");
        var others = inStrips!.Pixels.Zip(camera.screenshot!.Pixels).Count(static pair => pair.First != pair.Second);
        Assert.InRange(others, 0, inStrips.Pixels.Length / 1000);

        // Who leaves the island in the next frame finds no world that stands still
        var island = IslandGameplayManager.Instance.islandStateTree.islandState;
        InputQueue.Press(Key.F12);
        play.Frames();
        InputQueue.Release(Key.F12);
        island.Close();
        play.Frames(2);
        Assert.Equal(1, Time.Scale);
        island.Open();

        // Whoever closes the game right after a large one has it all the same
        var folder = Path.Combine(UserFiles.Folder, "Screenshots");
        Directory.Delete(folder, recursive: true);
        (play.isHidden, camera.aaFactor, camera.width, camera.height) = (true, 1, 1600, 1200);
        play.Press(Key.F12);
        play.Until(static () => Time.Scale == 1);
        Scenes.Quit();
        Assert.Equal("IEND"u8, File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder))).AsSpan()[^8..^4]);
    }
}
