namespace Varnhold.Skerrywar;

/// <summary>The islands that a player comes to first.</summary>
static class FirstChapter
{
    public static IReadOnlyList<LevelTopology> Levels { get; } =
    [
        Level(1, width: 8, height: 3, coins: 7, SceneSettings.springMorning),
        Level(2, width: 7, height: 3, coins: 6, SceneSettings.summerNoon),
        Level(3, width: 8, height: 2, coins: 7, SceneSettings.autumnDusk),
        Level(4, width: 8, height: 3, coins: 8, SceneSettings.winter),
        Level(5, width: 9, height: 2, coins: 8, SceneSettings.night),
        Level(6, width: 9, height: 3, coins: 9, SceneSettings.rain),
    ];

    static readonly string[] names = ["HEARTHHOLM", "LITTLE_WICK", "GULL_TABLE", "TURNBACK", "TWO_CHIMNEYS", "OARS_END"];

    /// <summary>Gives the first level an island for sure, when nothing else does.</summary>
    public const int provenSeed = 1;

    static LevelTopology Level(int index, byte width, byte height, byte coins, SceneSetting scene) => new()
    {
        Name = $"Level {index}",
        index = index,
        levelSetting = new() { Name = $"Level {index}", index = index, width = width, height = height, coinTarget = coins, sceneSetting = scene },
    };

    /// <summary>A campaign of all levels, none of them played.</summary>
    public static Campaign Open()
    {
        var campaign = new Campaign { meshPool = new() };
        var map = new SceneObject("First chapter") { campaign, campaign.meshPool, new PaintAtlas() };
        var difficulty = new CampaignDifficultySettings();
        foreach (var topology in Levels)
        {
            var node = new LevelNode { levelState = StateOf(topology), difficultySettings = difficulty, minimumBeach = 3 };
            map.Add(new SceneObject(topology.Name) { node, new SceneObject("Island") { new IslandProxy() } });
            campaign.levels.Add(node);
        }
        return campaign;
    }

    static LevelState StateOf(LevelTopology topology)
    {
        var setting = topology.levelSetting;
        return new()
        {
            levelTopology = topology, index = topology.index, nameTerm = "ISLAND_NAMES/" + names[topology.index - 1], unlocked = true, width = setting.width, height = setting.height,
            coinTarget = setting.coinTarget, seed1 = setting.seed1, seed2 = setting.seed2,
            Grasses = Forests.Meadow, Forestes = Forests.Wild,
        };
    }
}
