namespace Varnhold.Skerrywar.UI;

/// <summary>Knows which kinds of raiders have come to an island, and how many of each have left the battle.</summary>
public sealed class EnemyLineupIntro : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland
{
    public sealed class LineupEntry(VikingReference reference)
    {
        public readonly VikingReference reference = reference;
        public int count;

        /// <summary>They raid the present island.</summary>
        public bool present;
    }

    /// <summary>The one of the present battle.</summary>
    public static EnemyLineupIntro? current { get; private set; }

    /// <summary>All kinds, in the order of their numbers.</summary>
    public readonly List<LineupEntry> entries =
        [.. Raiders.references.Values.OrderBy(static kind => kind.kind).Select(static kind => new LineupEntry(kind))];

    public void OnAwake(IslandGameplayManager manager) => manager.islandStateTree.battleState.Activated += Introduce;

    /// <summary>Before the first ships are in sight, the player gets to know those whom he hasn't met.</summary>
    void Introduce()
    {
        if (!AllScenes.hasPlayer || !BattleNewEnemyUIMenu.hasInstance) return;
        BattleNewEnemyUIMenu.instance.ShowNewOnes(entries.Where(static entry => entry.present).Select(static entry => entry.reference));
    }

    public void OnSetup(Island island)
    {
        current = this;
        foreach (var entry in entries) (entry.count, entry.present) = (0, island.levelNode.enemyReferences.Contains(entry.reference));
    }

    protected override void OnDestroy() => current = null;

    /// <summary>A raider is gone.</summary>
    public void CountRemoved(VikingType kind)
    {
        foreach (var entry in entries)
            if (entry.reference.kind == kind) entry.count++;
    }

    /// <summary>The player has fought this kind before.</summary>
    public static bool IsMet(LineupEntry entry) => Profile.campaign?.HasSeenRaider(entry.reference.kind) ?? false;
}
