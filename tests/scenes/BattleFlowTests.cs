using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Battles from the landing of the squads to the way to the next island.</summary>
public sealed class BattleFlowTests : IDisposable
{
    const double longest = 20_000;

    readonly Play play = Play.OnIsland(level: 0, hasRaiders: true);

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static Island Island => Manager.currentIsland.Target!;

    public void Dispose() => play.Dispose();

    static void Slay(Faction side)
    {
        foreach (var agent in side.agents.ToList()) agent.Despawn();
    }

    /// <summary>Until the next battle has begun.</summary>
    void SailOn()
    {
        play.Until(static () => !Voyage.isOver);
        play.Until(static () => Voyage.isOver && Manager.islandStateTree.battleState.IsActive, longest, frame: 0.1);
    }

    [Fact]
    public void A_won_island_leads_to_the_next_one_and_a_lost_one_to_itself()
    {
        var first = Island.levelNode;
        Slay(Island.playerFaction);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Wiped);
        SailOn();
        Assert.Same(first, Island.levelNode);
        Assert.Equal((1, LevelResult.Wiped), (first.levelState.playCount, first.lastOutcome));

        play.Until(() =>
        {
            Slay(Island.enemyFaction);
            return Manager.endOfLevel.resultReported;
        }, longest, frame: 0.1);
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Won);
        SailOn();
        Assert.Equal((2, 2, LevelResult.Won), (Island.levelNode.index, first.levelState.playCount, first.lastOutcome));
    }
}
