using Tests.Game;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class ViewfinderTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    [Fact]
    public void The_island_makes_room_for_menus_and_comes_back()
    {
        var (play, camera, finder) = (island.play, LevelCamera.Instance, IslandViewfinder.Instance);
        play.Frames(3);
        var whole = camera.ScreenRect;
        Assert.Equal((0, 1), (whole.Min.X, whole.Max.X));
        RectTransform first = Left(0.5f), second = Left(0.2f);
        finder.PushView(first);
        play.Frames(3);
        Assert.InRange(camera.ScreenRect.Max.X, 0.55f, 0.99f);    // the view is on its way
        play.Seconds(2);
        Assert.Equal(0.5f, camera.ScreenRect.Max.X, 0.01f);

        finder.PushView(second);
        finder.PopView(first);
        play.Seconds(2);
        Assert.Equal(0.2f, camera.ScreenRect.Max.X, 0.01f);
        finder.PopView(second);
        play.Seconds(2);
        Assert.Equal(whole, camera.ScreenRect);

        RectTransform Left(float share)
        {
            var part = new RectTransform { AnchorMin = default, AnchorMax = new(share, 1), SizeDelta = default };
            finder.Object.Add(new SceneObject("Part", part));
            return part;
        }
    }
}
