using System.Text.Json.Serialization;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>
/// The state of one campaign, which ends with it. All that has to outlast a campaign is kept by the server. Only a voyage over generated
/// islands, of which the server knows nothing, has a file of its own.
/// </summary>
public sealed class CampaignSave
{
    /// <summary>Progress of a chapter that has just begun: its second island can be reached.</summary>
    const float firstProgress = 0.02f;

    [DumpFormat("0x{0:X8} ({0})")] public int seed;
    [DumpHidden] public List<LevelState> levelStates = [];

    /// <summary>Upgrades that were found in the campaign.</summary>
    public List<SerializableHeroUpgrade> inventory = [];

    /// <summary>The heroes of a voyage, also those whom the player has yet to find. In a chapter his own heroes fight.</summary>
    public List<CrewMember> crew = [];

    /// <summary>Whether a developer only tries something, so that nothing is kept.</summary>
    [JsonIgnore] public bool isTrial;

    /// <summary>Whether the player has chosen what comes along on a voyage.</summary>
    public bool hasSetSail;

    public int lastPlayedLevelIdx;

    /// <summary>How far the raiders have come on the map. They start outside it.</summary>
    public int vikingFrontierPosition = -2;

    public int turnCount, battleCount, battlesWon;
    public bool hasAnyCheckpoints, hasCheckpoint;

    /// <summary>The order in which the player last sent his heroes ashore, and the order before that.</summary>
    public List<int> deployOrder = [], oldDeployOrder = [];

    /// <summary>The weather, which goes on from island to island.</summary>
    [DumpHidden] public WeatherSystem weatherSystem;

    /// <summary>The time of day when the turn began, and the present one.</summary>
    public float turnStartDay = 0.45f, day = 0.45f;

    public GameOverReason gameOverReason;
    [DumpHidden] public ProfileInternals.CampaignStats stats = new();
    public CampaignPrefs prefs = new(CampaignDifficulty.Normal, skipTutorial: false, allowReplays: false);
    public int perfectDefenceStreak;

    readonly double loadTime = Time.SinceStart;
    [JsonInclude] internal int savedPlayTime;
    [JsonInclude] internal HashSet<VikingType> vikingsSeen = [];
    readonly Dictionary<int, HeroDefinition> knownHeroes = [];
    readonly Dictionary<(int Chapter, int Index), LevelState> levelStateMap = [];

    /// <summary>The coins of a voyage.</summary>
    [JsonIgnore] public Wallet wallet { get; } = new();

    /// <summary>The number of coins, as it is saved.</summary>
    public int coinBank
    {
        get => wallet.Balance;
        set => wallet.Balance = value;
    }

    /// <summary>Whether the islands are generated, and the server knows nothing of them.</summary>
    public bool isVoyage => prefs.difficulty is >= CampaignDifficulty.Easy and < CampaignDifficulty.NormalMode;

    public bool hasLevels => levelStates.Count > 0;

    public bool gameOver => gameOverReason != GameOverReason.None;

    public bool wonGame => gameOverReason == GameOverReason.Won;

    public bool lostGame => gameOverReason > GameOverReason.Won;

    /// <summary>Whether the player can still sail on, be it from the last harbour of a lost voyage.</summary>
    public bool canGoOn => !gameOver || lostGame && hasCheckpoint;

    /// <summary>Seconds that the campaign was played, in all runs of the game.</summary>
    public int playTime => savedPlayTime + (int)(Time.SinceStart - loadTime);

    /// <summary>
    /// The time of year. A whole number is the middle of a winter. A campaign without a season of its own begins in spring.
    /// </summary>
    [JsonIgnore]
    public float year2
    {
        get => field > 0 ? field : Progress + 0.3f;
        set;
    }

    /// <summary>
    /// The player's heroes, the strongest first. Each stays the same object for as long as the player's record of him does, and has
    /// learnt what it says.
    /// </summary>
    [JsonIgnore]
    public List<HeroDefinition> heroes => isVoyage ? crew.ConvertAll(static member => member.hero)
        : DataManager.Player?.GetKnownHarbingers().ConvertAll(Known) ?? [];

    HeroDefinition Known(HarbingerData harbinger)
    {
        var known = knownHeroes.GetValueOrDefault(harbinger.Id);
        if (known is not null && known.harbinger == harbinger)
        {
            harbinger.Train(known);
            return known;
        }
        var hero = knownHeroes[harbinger.Id] = harbinger.BuildHeroDefinition();
        hero.monoHero = known?.monoHero;    // whoever plays, the hero looks the same
        return hero;
    }

    public HeroDefinition? FindHero(int heroId) => heroes.Find(hero => hero.id == heroId);

    /// <summary>Whether any hero can fight now.</summary>
    public bool AnyHeroFlagged => heroes.Exists(hero => hero.CanFight);

    /// <summary>How far the player has come in the campaign, 0 to 1.</summary>
    public float Progress
    {
        get
        {
            if (levelStates.Count < 2) return 0;
            var reached = levelStates[1].unlocked ? firstProgress : 0;
            foreach (var level in levelStates)
                if (level is { unlocked: true, playCount: > 0 } && level.connections.Exists(next => IsFurther(levelStates[next], level)))
                    reached = Math.Max(reached, LevelFraction(level));
            return Math.Clamp(reached, 0, 1);
        }
    }

    static bool IsFurther(LevelState next, LevelState level) => next.unlocked && next.stepsFromEnd < level.stepsFromEnd;

    public int ProgressPercent => (int)MathF.Round(Progress * 100);

    /// <summary>How far on the way a level lies, 0 to 1.</summary>
    public static float LevelFraction(LevelState level) =>
        level.stepsFromStart / (float)Math.Max(level.stepsFromStart + level.stepsFromEnd, 1);

    /// <summary>Brings the index of levels up to date. Has to be called when the levels have changed.</summary>
    public void RebuildLevelIndex()
    {
        levelStateMap.Clear();
        foreach (var level in levelStates) levelStateMap.Add((level.chapter, level.index), level);
    }

    public LevelState? FindLevelState(int chapter, int index) => levelStateMap.GetValueOrDefault((chapter, index));

    /// <summary>Sets seeds that are known to give an island, by the numbers of the levels.</summary>
    public void ApplySeeds(Dictionary<int, int> seeds)
    {
        for (var i = 0; i < levelStates.Count; i++)
            if (!levelStates[i].goodSeed && seeds.TryGetValue(i, out var known)) levelStates[i].seed2 = known;
    }

    /// <summary>Leaves out what was found in an older game and is no more. The game has to know its upgrades by then.</summary>
    internal void ForgetLostUpgrades()
    {
        inventory.RemoveAll(static found => !found.isKnown);
        foreach (var level in levelStates)
            if (level.item is { isKnown: false }) level.item = null;
        foreach (var member in crew)
        {
            if (member.gear is { isKnown: false }) member.gear = null;
            if (member.trait is { isKnown: false }) member.trait = null;
        }
    }

    /// <summary>The present state, to be written.</summary>
    internal CampaignSave Snapshot()
    {
        var copy = (CampaignSave)MemberwiseClone();
        copy.savedPlayTime = playTime;
        return copy;
    }

    public void AddRaiderSeen(VikingType type) => vikingsSeen.Add(type);

    /// <summary>
    /// Whether the player has met a kind of raiders, be it on an island that he won long ago, or one that he lost before he last closed the
    /// game: their card is remembered.
    /// </summary>
    public bool HasSeenRaider(VikingType type) => vikingsSeen.Contains(type)
        || StoredPreferences.GetString(PlayerPrefKey.FirstBattleEnemy, (int)type) != ""
        || DataManager.Player?.GetLevelsSorted()
            .Exists(level => level.Won && level.Enemies.Exists(enemy => enemy!.list[0] == (int)type)) == true;
}
