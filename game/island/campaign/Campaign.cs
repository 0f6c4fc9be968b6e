namespace Varnhold.Skerrywar;

/// <summary>A campaign with its islands and the ways between them.</summary>
public sealed class Campaign : Component
{
    /// <summary>All levels of the campaign, the start level first.</summary>
    public List<LevelNode> levels = [];

    /// <summary>The chapter that the map shows; 0 for a voyage over generated islands.</summary>
    public int chapter;

    public CampaignDifficultySettings difficultySettings = new();

    /// <summary>The part of the map on which levels lie, with some sea above and below.</summary>
    [NotCloned] public Rect rect;

    public MeshPool meshPool = null!;
    public readonly TexturePool texturePool = new();

    /// <summary>The level whose island the player is on.</summary>
    [NotCloned] public LevelNode? activeLevel;

    /// <summary>The level of the last battle, and those that it has opened.</summary>
    [NotCloned] public LevelNode? lastPlayedLevel;
    [NotCloned] public List<LevelNode> newlyUnlockedLevels = [];

    [NotCloned] public CampaignSave save = new();

    /// <summary>Whether this is a chapter as it was authored, whose state the server keeps.</summary>
    public bool isChapter => save.prefs.difficulty == CampaignDifficulty.NormalMode;

    /// <summary>How many levels ahead the player can see, and islands are made: fewer at the beginning of the campaign.</summary>
    public int GetGenerationDepth() =>
        levels.Where(static level => level.isPlayable).Max(static level => (int?)level.levelState.stepsFromStart) >= 5 ? 4 : 3;

    /// <summary>
    /// Where the player should go next: of the open levels that he has not won, the nearest to the end. A hero who could join is worth a
    /// few steps aside, and so is a thing to be found. Null if he has won all that are open.
    /// </summary>
    public LevelNode? Next
    {
        get
        {
            const int forHero = 4, forThing = 2;
            return levels.Where(static level => level is { isPlayable: true, isWon: false }).MinBy(static level =>
                level.levelState.stepsFromEnd - (level.Hero is { IsAvailable: true } ? forHero : level.hasUnclaimedItem ? forThing : 0));
        }
    }

    /// <summary>Takes over from the player's records which levels of a chapter are open and won. A voyage knows it by itself.</summary>
    public void FollowPlayer()
    {
        if (!isChapter || DataManager.Player is not { } player) return;
        foreach (var level in levels) level.FollowPlayer(player);
        CountStepsFromUnlock();
    }

    /// <summary>Counts for each level how far it is from the first and from the last one.</summary>
    public void CountSteps()
    {
        Spread([levels[0]], static (level, steps) => level.levelState.stepsFromStart = (byte)steps);
        Spread([levels[^1]], static (level, steps) => level.levelState.stepsFromEnd = (byte)steps);
        CountStepsFromUnlock();
    }

    /// <summary>Levels that the raiders have taken count as well, so that the player goes on seeing how far he has come.</summary>
    public void CountStepsFromUnlock() =>
        Spread(levels.Where(static level => level.levelState.unlocked || level.isStart), static (level, steps) =>
            level.stepsFromUnlock = steps);

    /// <summary>Walks over the ways from some levels to all others, and tells each its distance.</summary>
    static void Spread(IEnumerable<LevelNode> from, Action<LevelNode, int> reach)
    {
        var (front, seen) = (from.ToList(), new HashSet<LevelNode>());
        for (var steps = 0; front.Count > 0; steps++)
        {
            front.RemoveAll(level => !seen.Add(level));
            foreach (var level in front) reach(level, steps);
            front = [.. front.SelectMany(static level => level.Neighbours)];
        }
    }

    /// <summary>Any whole number but the largest, from the game's own generator.</summary>
    public int NextRandomInt() => Chance.Main.Int(int.MinValue, int.MaxValue);

    /// <summary>Lets all parts of the campaign get ready.</summary>
    public IEnumerator<GenInfo> RunGenerators()
    {
        var outer = Chance.Main.State;
        var chance = new ChainedChance(NextRandomInt());
        Chance.Main.State = outer;
        foreach (var part in AllBelow<ICampaignGenerator>())
        {
            using var steps = part.OnCampaignGeneration(this);
            while (chance.Step(steps)) yield return steps.Current;
        }
    }

    /// <summary>Destroys the campaign for good, with all its islands.</summary>
    public void DestroyCampaign()
    {
        foreach (var level in levels) level.proxy.DestroyIsland();
        foreach (var part in AllBelow<ICampaignDestroy>(inactive: true)) part.OnCampaignDestroy(this);
        texturePool.Clear();
        meshPool.Alive()?.ClearPool();
        Object.Destroy();
    }
}
