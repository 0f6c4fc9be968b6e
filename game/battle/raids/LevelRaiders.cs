namespace Varnhold.Skerrywar;

/// <summary>The raiders who may come to a level.</summary>
public sealed class LevelRaiders : Addition
{
    public readonly List<VikingReference> kinds = [];

    /// <summary>Their ships, from the smallest to the largest.</summary>
    public readonly List<Longship> longships = [];
}

/// <summary>What a battle needs to know of a level, and the way into it.</summary>
public static class LevelBattle
{
    /// <summary>A kind of raiders has another look each time it has grown by this much.</summary>
    const int strengthPerLook = 20;

    /// <summary>The strength at which long blades come first. All others start at 1.</summary>
    const int firstLongBlade = 41;

    extension(LevelNode level)
    {
        LevelRaiders known => (LevelRaiders)(level.raiders ??= new LevelRaiders());

        /// <summary>The kinds of raiders who may come.</summary>
        public List<VikingReference> enemyReferences => level.known.kinds;

        /// <summary>Their ships, from the smallest to the largest.</summary>
        public List<Longship> longships => level.known.longships;

        /// <summary>Makes this node stand for a level.</summary>
        /// <param name="looks">The looks of each kind of raiders, the weakest first.</param>
        public void SetLevelState(LevelState state, IReadOnlyDictionary<VikingType, VikingReference[]> looks)
        {
            level.levelState = state;
            level.enemyReferences.Clear();
            foreach (var (kind, strength) in state.enemyTypes.OrderBy(static enemy => enemy.Key))
                if (looks.TryGetValue(kind, out var known))
                {
                    var grown = strength - (kind == VikingType.Twohanded ? firstLongBlade : 1);
                    level.enemyReferences.Add(known[Math.Clamp(grown / strengthPerLook, 0, known.Length - 1)]);
                }
        }

        /// <summary>Makes the level's island before all others. It has none afterwards if there is none for the level.</summary>
        public IEnumerator MakeIsland()
        {
            // Drawing the raiders and making their first copies take long, so workers begin with it.
            // Nobody may copy a template while they do, so this waits for them.
            var copies = level.enemyReferences.ConvertAll(static kind => Workers.Run(() => kind.viking.Object.Clone()));
            level.RequestIsland();
            while (level.proxy.isBusy || copies.Exists(static copy => !copy.IsCompleted)) yield return null;
        }

        /// <summary>Leads the player onto the level's island, which has to be there.</summary>
        public IEnumerator Enter()
        {
            LoadingManager.Describe("LOAD_SCREEN/PREP_ISLAND");
            level.campaign!.save.lastPlayedLevelIdx = level.index;
            yield return level.island!.EnterOverFrames();
            yield return ExtraSceneManagement.LoadIfAbsent(IslandGameplayManager.sceneName);
            yield return IslandGameplayManager.Instance.EnterIsland(level.island);
            Stack.Instance.islandState.Activate();
        }
    }
}
