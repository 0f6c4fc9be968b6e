using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Reads the islands of a chapter and their places on its map, which stand in <c>content/levels</c>.</summary>
static class LevelBook
{
    /// <summary>The islands of a chapter. One that makes no sense is left out, and told in the log. The ways lead past it.</summary>
    /// <param name="scene">Finds the hour and season that a level names.</param>
    /// <param name="plants">Finds the plants that a level names.</param>
    /// <exception cref="InvalidDataException">A file is missing or makes no sense. The message names it.</exception>
    public static List<LevelTopology> Read(int chapter, Func<string, SceneSetting?> scene,
        Func<string, (List<ForestDef> grasses, List<ForestDef> forests)>? plants = null)
    {
        var islands = IslandLine.Read(chapter, Content.Text, name => scene(name) is not null, static fault => Log.Error(fault));
        var levels = islands.ConvertAll(island => Level(island, scene(island.scene)!));
        foreach (var (island, level) in islands.Zip(levels))
        {
            (level.parent, level.leftChild, level.rightChild) = (At(island.parent), At(island.leftChild), At(island.rightChild));
            if (island.plants.Length > 0 && plants is not null)
                (level.levelSetting.grasses, level.levelSetting.forestes) = plants(island.plants);
        }
        return levels;

        LevelTopology? At(int index) => levels.Find(other => other.index == index);
    }

    /// <summary>What the map of a chapter shows beside its islands; null for a chapter that there isn't.</summary>
    public static MapDecorSetting? Decor(int chapter) =>
        TableLine.Read("levels/chapters.tsv", Content.Text).Where(line => line.Number<int>("chapter") == chapter)
            .Select(line => new MapDecorSetting
            {
                ChapterId = chapter, maskColor = SeaOf(line),
                ImageSettings = [.. line["figures"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ImageSetting.Parse)],
                nextChapterPosition = new(line.Number<float>("nextChapterX"), line.Number<float>("nextChapterY"), 0),
            }).FirstOrDefault();

    static Colour SeaOf(TableLine chapter)
    {
        if (Colour.TryHex(chapter["maskColor"], out var colour)) return colour;
        Log.Warning($"\"{chapter["maskColor"]}\" is no colour for the sea of {chapter["name"]}");
        return UI.Palette.sea;
    }

    /// <summary>The numbers of all chapters.</summary>
    public static IEnumerable<int> Chapters =>
        TableLine.Read("levels/chapters.tsv", Content.Text).Select(static line => line.Number<int>("chapter"));

    /// <summary>The islands of all chapters.</summary>
    public static IEnumerable<LevelTopology> ReadAll(Func<string, SceneSetting?> scene) =>
        Chapters.SelectMany(chapter => Read(chapter, scene));

    static LevelTopology Level(IslandLine island, SceneSetting scene) => new()
    {
        Name = island.name, chapterId = island.chapter, index = island.index, x = island.x, y = island.y,
        levelSetting = new()
        {
            Name = island.name, index = island.id, sceneSetting = scene,
            width = island.width, height = island.height, coinTarget = island.coinTarget,
            minimumBeach = island.minimumBeach, seed1 = island.seed1, seed2 = island.seed2,
            enemies = island.enemies,
            wavesCount = island.waves, bountyPerWave = island.bountyPerWave,
            minWaveSpacing = island.minWaveSpacing, maxWaveSpacing = island.maxWaveSpacing, ships = island.ships,
        },
    };
}
