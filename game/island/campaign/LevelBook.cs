using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>Reads the islands of a chapter and their places on its map, which stand in <c>content/levels</c>.</summary>
static class LevelBook
{
    /// <summary>A line of a file, by the headings of its columns.</summary>
    readonly record struct Line(string[] headings, string[] cells)
    {
        public string this[string column] => cells[Array.IndexOf(headings, column)];

        public T Number<T>(string column) where T : struct, IParsable<T> =>
            this[column] is { Length: > 0 } text ? T.Parse(text, CultureInfo.InvariantCulture) : default;
    }

    const string levelFile = "levels/levels.tsv", mapFile = "levels/map.tsv";

    /// <summary>The columns in which the lines for an island agree.</summary>
    static readonly string[] keys = ["id", "chapter", "index"];

    /// <summary>
    /// The islands of a chapter. One whose line makes no sense is left out, and the ways lead past it, so that all others can be played.
    /// </summary>
    /// <param name="scene">Finds the hour and season that a level names.</param>
    /// <exception cref="InvalidDataException">A file is missing or makes no sense. The message names it.</exception>
    public static List<LevelTopology> Read(int chapter, Func<string, SceneSetting> scene)
    {
        try { return ReadLevels(chapter, scene); }
        catch (Exception e) when (e is not InvalidDataException && IsFault(e))
        {
            throw new InvalidDataException($"{levelFile} or {mapFile} is broken: {e.Message}", e);
        }
    }

    static List<LevelTopology> ReadLevels(int chapter, Func<string, SceneSetting> scene)
    {
        var (lines, places, name) = (Lines(levelFile).ToList(), Lines(mapFile).ToList(), $"{chapter}");
        var missing = places.Count - lines.Count;
        if (missing != 0) throw new InvalidDataException($"{(missing > 0 ? levelFile : mapFile)} lacks {Math.Abs(missing)} islands");
        var levels = new List<(LevelTopology level, int left, int right)>();
        var count = 0;
        foreach (var line in lines)
        {
            if (line["chapter"] != name && !places.Exists(place => place["id"] == line["id"] && place["chapter"] == name)) continue;
            count++;
            try
            {
                var place = places.Find(place => Array.TrueForAll(keys, key => place[key] == line[key]));
                if (place.cells is null) throw new FormatException($"it has no place in {mapFile}");
                levels.Add((Level(line, place, scene(line["scene"])), place.Number<int>("leftChild"), place.Number<int>("rightChild")));
            }
            catch (Exception e) when (IsFault(e))
            {
                Log.Error($"NormalMode LevelTopology(chapter:{chapter}, index:{count}) lost LevelSetting: {e.Message}");
            }
        }
        if (count > 0 && (levels is not [var (first, _, _), .., var (last, _, _)] || first.index != 1 || last.index != count))
            throw new InvalidDataException($"{levelFile} or {mapFile} is broken: chapter {chapter} has no beginning or no end");
        foreach (var (level, left, right) in levels)
            (level.parent, level.leftChild, level.rightChild) = (Before(level.index), At(left), At(right));
        return levels.ConvertAll(static entry => entry.level);

        LevelTopology? At(int index) => levels.Find(other => other.level.index == index).level;

        LevelTopology? Before(int index)
        {
            while (index > 1)
            {
                var place = places.Find(place => place["chapter"] == name && place["index"] == $"{index}");
                index = place.cells is not null && int.TryParse(place["parent"], out var parent) && parent > 0 && parent < index
                    ? parent : index - 1;
                if (At(index) is { } level) return level;
            }
            return null;
        }
    }

    static bool IsFault(Exception e) => e is FormatException or OverflowException or IndexOutOfRangeException or ArgumentException
        or KeyNotFoundException or InvalidOperationException or InvalidDataException;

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

    static IEnumerable<Line> Lines(string file)
    {
        var lines = (Content.Text(file) ?? throw new InvalidDataException($"{file} is missing"))
            .Split('\n', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length < 2) throw new InvalidDataException($"{file} is empty");
        var headings = lines[0].TrimEnd('\r').Split('\t');
        return lines.Skip(1).Select(line => new Line(headings, line.TrimEnd('\r').Split('\t')));
    }

    /// <summary>The numbers of all chapters.</summary>
    public static IEnumerable<int> Chapters => Lines("levels/chapters.tsv").Select(static line => line.Number<int>("chapter"));

    /// <summary>The islands of all chapters.</summary>
    public static IEnumerable<LevelTopology> ReadAll(Func<string, SceneSetting> scene) =>
        Chapters.SelectMany(chapter => Read(chapter, scene));

    static LevelTopology Level(Line line, Line place, SceneSetting scene)
    {
        var setting = new LevelSetting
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
        };
        if (setting.width == 0 || setting.height == 0 || setting.wavesCount == 0 || !setting.enemies.Keys.All(Enum.IsDefined)
            || setting.ships.Except(LevelSetting.crews).Any()) throw new FormatException("nobody could fight there");
        return new()
        {
            Name = setting.Name, chapterId = line.Number<int>("chapter"), index = line.Number<int>("index"),
            x = place.Number<float>("x"), y = place.Number<float>("y"), levelSetting = setting,
        };
    }
}
