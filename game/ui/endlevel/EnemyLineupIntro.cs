namespace Varnhold.Skerrywar.UI;

/// <summary>Knows which kinds of raiders have come to an island, and how many of each have left the battle.</summary>
public sealed class EnemyLineupIntro : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland
{
    public sealed class LineupEntry(VikingReference reference)
    {
        public readonly VikingReference reference = reference;
        public int count;

        /// <summary>Whether raiders of this kind have come to the present island.</summary>
        public bool present;
    }

    /// <summary>The line-up of the present battle.</summary>
    public static EnemyLineupIntro? current { get; private set; }

    /// <summary>Seconds that the first ship needs to come out of the fog and be noticed.</summary>
    const float untilNoticed = 7;

    /// <summary>Whether somebody is there who could read. Set by the scene.</summary>
    public Func<bool> hasPlayer = static () => true;

    /// <summary>All kinds of raiders. Set by the scene.</summary>
    [NotCloned] public IEnumerable<VikingReference> kinds = [];

    /// <summary>All kinds of raiders, in the order of their numbers.</summary>
    public readonly List<LineupEntry> entries = [];

    IslandGameplayManager manager = null!;

    public void OnAwake(IslandGameplayManager manager)
    {
        entries.AddRange(kinds.OrderBy(static kind => kind.kind).Select(static kind => new LineupEntry(kind)));
        this.manager = manager;
        manager.GetBelow<RaidDriver>(inactive: true)?.onFirstWave += () =>
        {
            if (hasPlayer()) StartRoutine(Introduce());
        };
        VikingAgent.onRemoved += CountRemoved;
    }

    /// <summary>Introduces the raiders whom the player hasn't met, once their first ship is in sight.</summary>
    IEnumerator Introduce()
    {
        yield return Wait.Seconds(untilNoticed);
        if (manager.islandStateTree.battleState.IsActive && !manager.levelLeaver.isBusy && BattleNewEnemyUIMenu.hasInstance)
            BattleNewEnemyUIMenu.instance.ShowNewOnes(entries.Where(static entry => entry.present).Select(static entry => entry.reference));
    }

    public void OnSetup(Island island)
    {
        current = this;
        foreach (var entry in entries)
            (entry.count, entry.present) = (0, island.levelNode.enemyReferences.Exists(raider => raider.kind == entry.reference.kind));
    }

    protected override void OnDestroy()
    {
        current = null;
        VikingAgent.onRemoved -= CountRemoved;
    }

    void CountRemoved(VikingType kind)
    {
        foreach (var entry in entries)
            if (entry.reference.kind == kind) entry.count++;
    }

    /// <summary>Whether the player has fought this kind of raiders before.</summary>
    public static bool IsMet(LineupEntry entry) => Profile.campaign?.HasSeenRaider(entry.reference.kind) ?? false;
}
