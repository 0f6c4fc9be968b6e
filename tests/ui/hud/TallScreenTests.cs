using Tests.Game;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>On a phone that stands, the parts of the battle's interface are drawn larger, and each still has a place of its own.</summary>
public sealed class TallScreenTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    [Theory]
    [InlineData(640, 360)]
    [InlineData(480, 480)]
    [InlineData(480, 800)]
    public void Nothing_lies_over_anything_else(int width, int height)
    {
        var (play, before) = (island.play, Screen.Size);
        Screen.SetSize(width, height);
        IslandGameplayManager.Instance.squadSelector.SelectIndex(0);
        play.Seconds(1);
        play.Save($"hud/parts-{width}-{height}");
        var parts = new List<(string name, Rect area)>();
        foreach (var name in (string[])["Pause", "Sign", "Coins"]) parts.Add((name, Area(Find(name))));
        foreach (var hero in Scenes.Every<HeroVitalityIconCell>()) parts.Add(("Portrait", Area((RectTransform)hero.Transform)));
        parts.Add(("Banner", Area(Scenes.Every<SquadSelectedBanner>().First(static banner => banner.cloth.Pivot.X == 0).cloth)));
        for (var i = 0; i < parts.Count; i++)
        {
            var (name, area) = parts[i];
            Assert.True(area.Min.X > -1 && area.Min.Y > -1 && area.Max.X < width + 1 && area.Max.Y < height + 1, $"{name} is cut off");
            for (var j = 0; j < i; j++)
                Assert.False(area.Overlaps(parts[j].area), $"{name} lies over {parts[j].name}");
        }
        IslandGameplayManager.Instance.squadSelector.SelectSquad(null, playSound: false);
        Screen.SetSize((int)before.X, (int)before.Y);
        play.Frames(2);
    }

    [Fact]
    public void The_last_skill_and_what_it_does_can_be_seen_whole()
    {
        var (play, before, pad) = (island.play, Screen.Size, new Gamepad("Pad", 1, 2));
        Screen.SetSize(480, 800);
        InputQueue.Connect(pad);    // it has one more button in the row, and always tells what a skill does
        InputQueue.Press(pad, PadButton.RightShoulder);
        play.Frames();
        InputQueue.Release(pad, PadButton.RightShoulder);
        play.Seconds(1);
        var last = Scenes.Every<ActiveAbilityButton>().Last(static button => button.IsShown);
        ConfirmButton.SetCurrent(last);
        play.Seconds(0.3);
        var tag = Area((RectTransform)last.Get<ActiveAbilityButtonVisual>()!.look.tag!.Transform);
        Assert.True(tag.Width > 200 && tag.Min.X > 0 && tag.Max.X < Screen.Width, tag.ToString());
        Assert.InRange(Area((RectTransform)last.Transform).Max.X, 0.9f * Screen.Width, Screen.Width);
        InputQueue.Disconnect(pad);
        IslandGameplayManager.Instance.squadSelector.SelectSquad(null, playSound: false);
        Screen.SetSize((int)before.X, (int)before.Y);
        play.Frames(2);
    }

    static RectTransform Find(string name) => IslandUIManager.Current.AllBelow<RectTransform>().First(place => place.Object.Name == name);

    static Rect Area(RectTransform place) => place.GetWorldRect();
}
