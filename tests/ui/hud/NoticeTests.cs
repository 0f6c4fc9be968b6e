using Tests.Game;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using Kind = Varnhold.Skerrywar.UI.IslandUINotification.NotificationKind;

namespace Tests.UI;

public sealed class NoticeTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    const string last = "UI/GAMEPLAY/WAVES/FINAL", slow = "UI/Guide/TimeSlowsDown";

    [Fact]
    public void Who_keeps_a_notice_for_too_long_does_not_close_somebody_elses()
    {
        var (play, notices) = (island.play, IslandUIManager.Current.NotificationManager);
        var brief = notices.Show(last, Kind.WaveIncoming, duration: 0.5f);
        play.Frames(5);
        Assert.Equal(last, brief.Term);
        play.Seconds(4);
        Assert.Equal("", brief.Term);

        var other = notices.Show(slow, Kind.Tutorial);
        brief.Close();
        play.Seconds(3);
        Assert.Equal(slow, other.Term);
        var urgent = notices.Show(last, Kind.WaveIncoming);
        var order = notices.AllBelow<IslandUINotification>()
            .OrderBy(static shown => shown.Object.SiblingIndex).Select(static shown => shown.Term);
        Assert.Equal([last, slow], order);
        notices.OnWipe(null!);
        Assert.Equal(("", ""), (other.Term, urgent.Term));
        Assert.Empty(notices.AllBelow<IslandUINotification>());
    }

    [Fact]
    public void A_chosen_ability_says_why_it_cannot_be_used_until_it_is_let_go()
    {
        var (play, notices, squads) = (island.play, IslandUIManager.Current.NotificationManager, SquadSelector.Instance);
        squads.SelectSquad((EnglishSquad)squads.squads[0], playSound: false);
        play.Frames(3);
        var button = Scenes.Every<ActiveAbilityButton>().First(static button => button is { IsShown: true, Ability: not null });
        button.Ability!.Block(slow);
        button.Press();
        play.Frames(3);
        Assert.Equal(slow, notices.GetBelow<IslandUINotification>()?.Term);
        squads.SelectSquad(null, playSound: false);
        play.Seconds(2);
        Assert.Null(notices.GetBelow<IslandUINotification>());
    }
}
