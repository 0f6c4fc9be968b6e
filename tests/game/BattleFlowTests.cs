using Proto;
using Qel.UISystem;
using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>
/// Goes from the title into battles and out of them again, like a player with a mouse, keys and a gamepad. Only the fights are short.
/// </summary>
public sealed class BattleFlowTests : IDisposable
{
    const double longest = 20_000;

    readonly Gamepad pad = new("Pad", 1, 2);
    readonly Play play = new("--size", "1280x720") { isHidden = true };

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static Island Island => Manager.currentIsland.Target!;

    static int Coins => (int)DataManager.Player!.GetGold().count;

    static float Colourfulness => Shader.Globals.GetFloat("_Saturation");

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
        WaitFor(button);
        var place = (RectTransform)Find(button)!.Transform;
        play.Click(place.TransformPoint(new(place.Rect.Centre, 0)).XY());
    }

    void WaitFor(string button)
    {
        play.Until(() => Find(button) is not null, longest, frame: 0.05);
        play.Seconds(0.7);    // the menu has arrived by then, and answers unless the server is late
        play.WaitFor(static () => UIManager.Instance.topAcceptsInput);
    }

    /// <summary>Waits until the squads stand on the island.</summary>
    void Land()
    {
        // on a busy machine the server is late, and the game asks to try again
        play.WaitForBattle(static () => Find("Middle")?.OnClick());
        Assert.Equal(1, Time.Scale);
    }

    void Win()
    {
        play.Until(() =>
        {
            if (BattleNewEnemyUIMenu.instance.isOpen) Find("Sure")?.OnClick();
            Slay(Island.enemyFaction);
            return Manager.endOfLevel.resultReported;
        }, longest, frame: 0.1);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Won);
    }

    /// <summary>Drops the reply to the last request, which the server has carried out.</summary>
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
        // The next island is made while the player reads the result
        Assert.NotEqual(IslandProxy.ProxyState.None, first.ForwardNeighbours.Single().proxy.state);
        WaitFor("Take");
        for (var i = 0; i < 2; i++) Find("Take")?.OnClick();    // in a hurry, the player takes them at once
        LoseReply();    // in the same frame, or the server may already have answered
        Press("Right");    // try again
        var won = Manager.endOfLevel.rewards!.Reward
            .Where(static r => r.Resource is { ConfigId: (int)ResourceId.Gold }).Sum(static r => r.RewardCount);
        Assert.True(won > 0);
        play.WaitFor(static () => !ChartRoad.hasLanded);
        Assert.Equal(coins + won, Coins);

        Land();
        Assert.Equal((2, LevelResult.Won), (Island.levelNode.index, first.lastOutcome));
        Slay(Island.playerFaction);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Wiped);
        WaitFor("Again");
        Assert.InRange(Colourfulness, 0, 0.3f);
        play.Press(Key.Enter);    // shows where the keys are
        play.Press(Key.Enter);
        play.Until(static () => Manager.endOfLevel.Result == LevelResult.None);
        Land();
        Assert.Equal((2, 1), (Island.levelNode.index, Colourfulness));

        Slay(Island.playerFaction);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Wiped);
        WaitFor("Continue");
        InputQueue.Connect(pad);
        foreach (var button in (PadButton[])[PadButton.Down, PadButton.Left, PadButton.South])
        {
            InputQueue.Press(pad, button);
            play.Frames(2);
            InputQueue.Release(pad, button);
            play.Frames(2);
        }
        play.Until(static () => !ChartRoad.hasLanded);
        Land();
        Assert.Equal(2, Island.levelNode.index);
    }
}
