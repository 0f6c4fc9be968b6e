using System.Globalization;
using Varnhold.Skerrywar;

namespace Proto;

/// <summary>
/// An island as <c>content/levels</c> describes it. The game makes its levels of these, and the server reads them before it sends them to
/// players, so that nobody gets a release with which his game can't start.
/// </summary>
public sealed class IslandLine
{
    const string levelFile = "levels/levels.tsv", mapFile = "levels/map.tsv", chapterFile = "levels/chapters.tsv";

    public required string name, scene;
    public required int id, chapter, index;
    public required byte width, height, coinTarget;
    public required float minimumBeach;
    public required int seed1, seed2;

    /// <summary>The set of plants that grows there; empty for those of its chapter. The file may do without this column.</summary>
    public string plants = "";

    // The raid
    public required byte waves, minWaveSpacing, maxWaveSpacing;
    public required short bountyPerWave;
    public required int[] ships;

    /// <summary>The strength of each kind of raiders who come.</summary>
    public required Dictionary<VikingType, int> enemies;

    /// <summary>Its place on the chart, and the islands beside it by their index in the chapter; 0 for none.</summary>
    public required float x, y;
    public required int parent, leftChild, rightChild;

    /// <summary>How many men the raiders' ships hold, from the smallest to the largest.</summary>
    public static readonly int[] crews = [6, 12, 22];

    /// <summary>The columns in which the two lines for an island agree.</summary>
    static readonly string[] keys = ["id", "chapter", "index"];

    /// <summary>
    /// The islands of a chapter. One whose line makes no sense is left out, and the ways lead past it, so that all others can be played.
    /// </summary>
    /// <param name="read">Gives what is in a file of the game's content; null if there is none.</param>
    /// <param name="isScene">Whether there is such an hour and season.</param>
    /// <param name="onFault">Told of each island that is left out, and why.</param>
    /// <exception cref="InvalidDataException">A file is missing or makes no sense. The message names it.</exception>
    public static List<IslandLine> Read(int chapter, Func<string, string?> read, Func<string, bool> isScene, Action<string> onFault) =>
        TableLine.Use($"{levelFile} or {mapFile}", () =>
        {
            var (lines, places, name) = (TableLine.Read(levelFile, read), TableLine.Read(mapFile, read), $"{chapter}");
            var missing = places.Count - lines.Count;
            if (missing != 0) throw new InvalidDataException($"{(missing > 0 ? levelFile : mapFile)} lacks {Math.Abs(missing)} islands");
            List<IslandLine> islands = [];
            var count = 0;
            foreach (var line in lines)
            {
                if (line["chapter"] != name && !places.Exists(place => place["id"] == line["id"] && place["chapter"] == name)) continue;
                count++;
                try { islands.Add(Of(line, places, isScene)); }
                catch (Exception e) when (TableLine.IsFault(e))
                {
                    onFault($"NormalMode LevelTopology(chapter:{chapter}, index:{count}) lost LevelSetting: {e.Message}");
                }
            }
            if (count > 0 && (islands is not [var first, .., var last] || first.index != 1 || last.index != count))
                throw new InvalidDataException($"{levelFile} or {mapFile} is broken: chapter {chapter} has no beginning or no end");
            foreach (var island in islands.Skip(1))
                while (island.parent >= island.index || !islands.Exists(other => other.index == island.parent))
                    island.parent = Before(island.parent > 0 && island.parent < island.index ? island.parent : island.index);
            return islands;

            int Before(int index)
            {
                var place = places.Find(place => place["chapter"] == name && place["index"] == $"{index}");
                return place.cells is not null && int.TryParse(place["parent"], out var parent) && parent > 0 && parent < index
                    ? parent : Math.Max(1, index - 1);
            }
        });

    /// <summary>The islands of all chapters.</summary>
    /// <inheritdoc cref="Read"/>
    public static List<IslandLine> ReadAll(Func<string, string?> read, Func<string, bool> isScene, Action<string> onFault) =>
        [.. TableLine.Use(chapterFile, () => TableLine.Read(chapterFile, read).ConvertAll(static line => line.Number<int>("chapter")))
            .SelectMany(chapter => Read(chapter, read, isScene, onFault))];

    static IslandLine Of(TableLine line, List<TableLine> places, Func<string, bool> isScene)
    {
        var place = places.Find(place => Array.TrueForAll(keys, key => place[key] == line[key]));
        if (place.cells is null) throw new FormatException($"it has no place in {mapFile}");
        var island = new IslandLine
        {
            name = line["name"], scene = line["scene"], plants = line.Find("plants"),
            id = line.Number<int>("id"), chapter = line.Number<int>("chapter"), index = line.Number<int>("index"),
            width = line.Number<byte>("width"), height = line.Number<byte>("height"), coinTarget = line.Number<byte>("coinTarget"),
            minimumBeach = line.Number<float>("minimumBeach"), seed1 = line.Number<int>("seed1"), seed2 = line.Number<int>("seed2"),
            waves = line.Number<byte>("waves"), bountyPerWave = line.Number<short>("bountyPerWave"),
            minWaveSpacing = line.Number<byte>("minWaveSpacing"), maxWaveSpacing = line.Number<byte>("maxWaveSpacing"),
            ships = [.. line["ships"].Split(' ').Select(Number)],
            enemies = line["enemies"].Split(' ').Select(static entry => entry.Split(':')).ToDictionary(
                static entry => (VikingType)Number(entry[0]), static entry => Number(entry[1])),
            x = place.Number<float>("x"), y = place.Number<float>("y"),
            parent = place.Number<int>("parent"),
            leftChild = place.Number<int>("leftChild"), rightChild = place.Number<int>("rightChild"),
        };
        if (!isScene(island.scene)) throw new FormatException($"there is no scene \"{island.scene}\"");
        if (island.width == 0 || island.height == 0 || island.waves == 0 || !island.enemies.Keys.All(Enum.IsDefined)
            || island.ships.Except(crews).Any()) throw new FormatException("nobody could fight there");
        return island;
    }

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
