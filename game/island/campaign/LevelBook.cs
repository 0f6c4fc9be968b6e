using System.Globalization;
using static Varnhold.Skerrywar.LevelSheet;

namespace Varnhold.Skerrywar;

/// <summary>Reads the islands of a chapter and their places on its map, which stand in <c>content/levels</c>.</summary>
static class LevelBook
{
    const string levelFile = "levels/levels.tsv", mapFile = "levels/map.tsv";

    /// <param name="scene">Finds the hour and season that a level names.</param>
    /// <exception cref="InvalidDataException">A file is missing or makes no sense. The message names it.</exception>
    public static List<LevelTopology> Read(int chapter, Func<string, SceneSetting> scene) =>
        LevelSheet.Read($"{levelFile} or {mapFile}", () => ReadLevels(chapter, scene));

    static List<LevelTopology> ReadLevels(int chapter, Func<string, SceneSetting> scene)
    {
        var name = $"{chapter}";
        var places = Lines(mapFile).ToDictionary(static line => line["id"]);
        var lines = Lines(levelFile).Where(line => line["chapter"] == name).ToList();
        var missing = places.Values.Count(place => place["chapter"] == name) - lines.Count;
        if (missing > 0) throw new InvalidDataException($"{levelFile} lacks {missing} islands of chapter {chapter}");
        var levels = lines.ConvertAll(line => Level(line, places[line["id"]], scene(line["scene"])));
        foreach (var level in levels)
        {
            var place = places[$"{level.levelSetting.index}"];
            (level.parent, level.leftChild, level.rightChild) = (At("parent"), At("leftChild"), At("rightChild"));

            LevelTopology? At(string column) => levels.Find(other => other.index == place.Number<int>(column));
        }
        return levels;
    }

    /// <summary>What the map of a chapter shows beside its islands; null for a chapter that there isn't.</summary>
    public static MapDecorSetting? Decor(int chapter) =>
        Lines("levels/chapters.tsv").Where(line => line.Number<int>("chapter") == chapter).Select(line => new MapDecorSetting
        {
            ChapterId = chapter, maskColor = SeaOf(line),
            figures = line["figures"].Split(' ', StringSplitOptions.RemoveEmptyEntries),
            nextChapterPosition = new(line.Number<float>("nextChapterX"), line.Number<float>("nextChapterY"), 0),
        }).FirstOrDefault();

    static Colour SeaOf(Line chapter)
    {
        if (Colour.TryHex(chapter["maskColor"], out var colour)) return colour;
        Log.Warning($"\"{chapter["maskColor"]}\" is no colour for the sea of {chapter["name"]}");
        return UI.Palette.sea;
    }

    /// <summary>The islands of all chapters.</summary>
    public static IEnumerable<LevelTopology> ReadAll(Func<string, SceneSetting> scene) =>
        Lines("levels/chapters.tsv").SelectMany(line => Read(line.Number<int>("chapter"), scene));

    static LevelTopology Level(Line line, Line place, SceneSetting scene) => new()
    {
        Name = line["name"], chapterId = line.Number<int>("chapter"), index = line.Number<int>("index"),
        x = place.Number<float>("x"), y = place.Number<float>("y"),
        levelSetting = new()
        {
            Name = line["name"], index = line.Number<int>("id"), sceneSetting = scene,
            width = line.Number<byte>("width"), height = line.Number<byte>("height"), coinTarget = line.Number<byte>("coinTarget"),
            minimumBeach = line.Number<float>("minimumBeach"), seed1 = line.Number<int>("seed1"), seed2 = line.Number<int>("seed2"),
            enemies = line["enemies"].Split(' ').Select(static entry => entry.Split(':')).ToDictionary(
                static entry => (VikingType)int.Parse(entry[0], CultureInfo.InvariantCulture),
                static entry => int.Parse(entry[1], CultureInfo.InvariantCulture)),
            wavesCount = line.Number<byte>("waves"), bountyPerWave = line.Number<short>("bountyPerWave"),
            minWaveSpacing = line.Number<byte>("minWaveSpacing"), maxWaveSpacing = line.Number<byte>("maxWaveSpacing"),
            ships = [.. line["ships"].Split(' ').Select(static men => int.Parse(men, CultureInfo.InvariantCulture))],
        },
    };
}
