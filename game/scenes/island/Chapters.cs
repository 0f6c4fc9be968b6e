using System.Collections.Concurrent;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>The campaign as it was authored: chapters with their islands, open and won as the server remembers it.</summary>
static class Chapters
{
    internal static readonly ConcurrentDictionary<int, List<LevelTopology>> books = new();

    /// <summary>A seed that surely gives an island for the first level, in case no other does.</summary>
    public const int provenSeed = 1;

    /// <summary>The chapter whose land has burnt.</summary>
    const int burntCoast = 7;

    public static List<LevelTopology> LevelsOf(int chapter) =>
        books.GetOrAdd(chapter, static chapter => LevelBook.Read(chapter, plants: Forests.Named, scene: SceneSettings.Find));

    /// <summary>The island where the player was last, also before the server has told who he is.</summary>
    public static LevelTopology lastVisited
    {
        get
        {
            var (chapter, island) = (Settings.GetInt("LastChapter"), Settings.GetInt("LastIsland"));
            var levels = LevelsOf(chapter) is { Count: > 0 } known ? known : LevelsOf(1);
            return levels.LastOrDefault(level => level.index <= island) ?? levels[0];
        }
        set
        {
            Settings.Set("LastChapter", value.chapterId);
            Settings.Set("LastIsland", value.index);
        }
    }

    /// <summary>Makes the campaign of a chapter.</summary>
    public static Campaign Open(CampaignSave save, int chapter)
    {
        var levels = LevelsOf(chapter);
        var campaign = new Campaign { chapter = chapter, meshPool = new(), save = save };
        var map = new SceneObject($"Chapter {chapter}")
        {
            campaign, campaign.meshPool, new GraphGenerator(), new CampaignLoops(), new PaintAtlas(), new HeroGenerator(), UI.Chart.Build(),
        };
        save.prefs = save.prefs with { allowReplays = true };    // a player who has lost may try again at once
        foreach (var topology in levels)
        {
            var node = new LevelNode
            {
                difficultySettings = CampaignDifficultySettings.OfLevel(topology.levelSetting.index),
                minimumBeach = topology.levelSetting.minimumBeach,
            };
            node.SetLevelState(StateOf(topology, levels), Raiders.references);
            node.longships.AddRange(Longships.For(topology.levelSetting.ships));
            save.levelStates.Add(node.levelState);
            map.Add(new SceneObject(topology.Name) { node, new SceneObject("Island") { new IslandProxy() } });
            campaign.levels.Add(node);
        }
        save.RebuildLevelIndex();
        campaign.CountSteps();
        foreach (var state in save.levelStates) state.frontierDepth = state.stepsFromStart;
        campaign.FollowPlayer();
        return campaign;
    }

    static LevelState StateOf(LevelTopology topology, List<LevelTopology> chapter)
    {
        var setting = topology.levelSetting;
        var (grasses, forests) = setting.grasses.Count > 0 ? (setting.grasses, setting.forestes)
            : Forests.Named(topology.chapterId == burntCoast ? "burnt" : "green");
        return new()
        {
            levelTopology = topology, chapter = topology.chapterId, index = topology.index, posX = topology.x, posY = topology.y,
            nameTerm = NameTermOf(topology.Name),
            width = setting.width, height = setting.height,
            coinTarget = setting.coinTarget, seed1 = setting.seed1, seed2 = setting.seed2,
            connections = [.. Neighbours(topology, chapter).Select(other => chapter.IndexOf(other))],
            enemyTypes = setting.enemies, wavesCount = setting.wavesCount, bountyPerWave = setting.bountyPerWave,
            minWaveSpacing = setting.minWaveSpacing, maxWaveSpacing = setting.maxWaveSpacing,
            Grasses = grasses, Forestes = forests, heroId = HeroOf(setting.index),
            objectReferences = SceneSettings.MusicOf(setting.sceneSetting!) is { } music
                ? [new(LevelObjectReference.LevelObjectKind.IntroMusic, music)] : [],
        };
    }

    /// <summary>The hero who joins the player after the first victory on this island.</summary>
    static int HeroOf(int level) =>
        StageExReward.Instance._table.Where(row => row.LevelIndex == level).SelectMany(static row => row.Dropid)
            .SelectMany(static parcel => ProduceInfo.Instance.Find(parcel)?.Product ?? [])
            .Where(static entry => entry!.list[0] == (int)ERewardType.HeroType).Select(static entry => entry!.list[1]).FirstOrDefault();

    /// <summary>The key of an island's name: its English name, without the characters that keys can't have.</summary>
    static string NameTermOf(string name) => "ISLAND_NAMES/" + name.ToUpperInvariant().Replace(' ', '_').Replace("'", "");

    /// <summary>The levels to which ways lead: back first, then on, from the upper to the lower one.</summary>
    static IEnumerable<LevelTopology> Neighbours(LevelTopology level, List<LevelTopology> chapter) =>
        chapter.Where(other => other == level.parent || other.parent == level)
            .OrderBy(other => other != level.parent).ThenByDescending(static other => other.y);
}
