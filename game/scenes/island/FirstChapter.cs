using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>The islands that a player comes to first.</summary>
static class FirstChapter
{
    public static IReadOnlyList<LevelTopology> Levels { get; } = LevelBook.Read(chapter: 1, SceneSettings.Named);

    /// <summary>A seed that surely gives an island for the first level, in case no other does.</summary>
    public const int provenSeed = 1;

    /// <summary>A campaign of all levels, none of them played.</summary>
    public static Campaign Open(CampaignSave save)
    {
        var campaign = new Campaign { chapter = 1, meshPool = new(), save = save };
        var map = new SceneObject("First chapter")
        {
            campaign, campaign.meshPool, new GraphGenerator(), new PaintAtlas(), new HeroGenerator(), UI.Chart.Build(),
        };
        var difficulty = new CampaignDifficultySettings();
        save.prefs = save.prefs with { allowReplays = true };    // a player who has lost may try again at once
        var looks = Raiders.references.ToDictionary(static kind => kind.Key, static kind => new[] { kind.Value });
        foreach (var topology in Levels)
        {
            var node = new LevelNode
            {
                difficultySettings = difficulty, minimumBeach = topology.levelSetting.minimumBeach, stepsFromUnlock = 0,
            };
            node.SetLevelState(StateOf(topology), looks);
            node.longships.AddRange(Longships.For(topology.levelSetting.ships));
            save.levelStates.Add(node.levelState);
            map.Add(new SceneObject(topology.Name) { node, new SceneObject("Island") { new IslandProxy() } });
            campaign.levels.Add(node);
        }
        save.RebuildLevelIndex();
        return campaign;
    }

    static LevelState StateOf(LevelTopology topology)
    {
        var setting = topology.levelSetting;
        return new()
        {
            levelTopology = topology, chapter = topology.chapterId, index = topology.index, posX = topology.x, posY = topology.y,
            nameTerm = NameTermOf(topology.Name),
            unlocked = true, width = setting.width, height = setting.height,
            coinTarget = setting.coinTarget, seed1 = setting.seed1, seed2 = setting.seed2,
            connections = [.. Neighbours(topology).Select(static other => other.index - 1)],
            enemyTypes = setting.enemies, wavesCount = setting.wavesCount, bountyPerWave = setting.bountyPerWave,
            minWaveSpacing = setting.minWaveSpacing, maxWaveSpacing = setting.maxWaveSpacing,
            stepsFromStart = (byte)(topology.index - 1), stepsFromEnd = (byte)(Levels.Count - topology.index),
            Grasses = Forests.Meadow, Forestes = Forests.Wild, heroId = HeroOf(setting.index),
        };
    }

    /// <summary>The hero who joins the player after the first victory on this island.</summary>
    static int HeroOf(int level) =>
        (LevelInfo.Instance.Find(level)?.FirstReward ?? []).SelectMany(static parcel => ProduceInfo.Instance.Find(parcel)?.Product ?? [])
            .Where(static entry => entry!.list[0] == (int)ERewardType.HeroType).Select(static entry => entry!.list[1]).FirstOrDefault();

    /// <summary>The key of an island's name: its English name, without the characters that keys can't have.</summary>
    static string NameTermOf(string name) => "ISLAND_NAMES/" + name.ToUpperInvariant().Replace(' ', '_').Replace("'", "");

    static IEnumerable<LevelTopology> Neighbours(LevelTopology level) =>
        new[] { level.parent, level.leftChild, level.rightChild }.OfType<LevelTopology>();
}
