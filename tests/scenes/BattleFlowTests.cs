using Proto;
using Qel.UISystem;
using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>From the title into battles and out of them again, as a player goes who uses a mouse. Only the fights are short.</summary>
public sealed class BattleFlowTests : IDisposable
{
    const double longest = 20_000;

    readonly Play play = new("--size", "1280x720") { isHidden = true };

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static Island Island => Manager.currentIsland.Target!;

    static int Coins => (int)DataManager.Player!.GetGold().count;

    public void Dispose() => play.Dispose();

    static void Slay(Faction side)
    {
        foreach (var agent in side.agents.ToList()) agent.Despawn();
    }

    static UIClickable? Find(string button) =>
        Scenes.Every<UIClickable>().FirstOrDefault(b => b.Name == button && b.Object.ActiveInScene && CanvasGroup.IsInteractable(b.Object));

    /// <summary>Waits for a button and clicks on it.</summary>
    void Press(string button)
    {
        play.Until(() => Find(button) is not null, longest, frame: 0.05);
        play.Seconds(0.5);    // it has arrived
        var place = (RectTransform)Find(button)!.Transform;
        play.Click(place.TransformPoint(new(place.Rect.Centre, 0)).XY());
    }

    /// <summary>Until the squads stand on the island and its new raiders were introduced.</summary>
    void Land()
    {
        play.WaitForBattle(static () => Find("Middle")?.OnClick());    // on a busy machine the server is late, and the game asks to try again
        while (BattleNewEnemyUIMenu.instance.isOpen) Press("Sure");
        Assert.Equal(1, Time.Scale);
    }

    void Win()
    {
        play.Until(() =>
        {
            Slay(Island.enemyFaction);
            return Manager.endOfLevel.resultReported;
        }, longest, frame: 0.1);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Won);
    }

    /// <summary>What the game has asked last was done, but it never hears of it.</summary>
    static void LoseReply()
    {
        var commands = CommandManager.Instance;
        var last = Enumerable.Range(1, 10_000).Last(commands.IsPending);
        commands.OnResponse("battle.acceptReward", new() { SeqId = last, Status = false });
    }

    [Fact]
    public void The_title_leads_to_a_victory_its_rewards_the_next_island_a_defeat_and_a_second_try()
    {
        play.WaitFor(static () => DataManager.Player is not null);
        Press("Start");
        Land();
        var first = Island.levelNode;
        var coins = Coins;
        Win();
        Press("Take");
        Find("Take")?.OnClick();    // in a hurry
        LoseReply();
        Press("Right");    // try again
        var won = Manager.endOfLevel.rewards!.Reward
            .Where(static r => r.Resource is { ConfigId: (int)ResourceId.Gold }).Sum(static r => r.RewardCount);
        Assert.True(won > 0);
        play.WaitFor(static () => !Voyage.isOver);
        Assert.Equal(coins + won, Coins);

        Land();
        Assert.Equal((2, LevelResult.Won), (Island.levelNode.index, first.lastOutcome));
        Slay(Island.playerFaction);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Wiped);
        Press("Again");
        play.Until(static () => Manager.endOfLevel.Result == LevelResult.None);
        Land();
        Assert.Equal(2, Island.levelNode.index);

        Slay(Island.playerFaction);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Wiped);
        Press("Continue");
        play.Until(static () => !Voyage.isOver);
        Land();
        Assert.Equal(2, Island.levelNode.index);
    }
}
