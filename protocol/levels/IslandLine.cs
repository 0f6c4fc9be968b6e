using System.Globalization;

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

    // The raid
    public required byte waves, minWaveSpacing, maxWaveSpacing;
    public required short bountyPerWave;
    public required int[] ships;

    /// <summary>The strength of each kind of raiders who come.</summary>
    public required Dictionary<int, int> enemies;

    /// <summary>Its place on the chart, and the islands beside it by their index in the chapter; 0 for none.</summary>
    public required float x, y;
    public required int parent, leftChild, rightChild;

    /// <summary>The islands of a chapter.</summary>
    /// <param name="read">Gives what is in a file of the game's content; null if there is none.</param>
    /// <exception cref="InvalidDataException">A file is missing or makes no sense. The message names it.</exception>
    public static List<IslandLine> Read(int chapter, Func<string, string?> read)
    {
        try
        {
            var name = $"{chapter}";
            var places = TableLine.Read(mapFile, read).ToDictionary(static line => line["id"]);
            var lines = TableLine.Read(levelFile, read).Where(line => line["chapter"] == name).ToList();
            var missing = places.Values.Count(place => place["chapter"] == name) - lines.Count;
            if (missing > 0) throw new InvalidDataException($"{levelFile} lacks {missing} islands of chapter {chapter}");
            return lines.ConvertAll(line => Read(line, places[line["id"]]));
        }
        catch (Exception e) when (IsFault(e)) { throw new InvalidDataException($"{levelFile} or {mapFile} is broken: {e.Message}", e); }
    }

    /// <summary>The islands of all chapters.</summary>
    /// <exception cref="InvalidDataException">A file is missing or makes no sense. The message names it.</exception>
    public static List<IslandLine> ReadAll(Func<string, string?> read)
    {
        List<int> chapters;
        try { chapters = [.. TableLine.Read(chapterFile, read).Select(static line => line.Number<int>("chapter"))]; }
        catch (Exception e) when (IsFault(e)) { throw new InvalidDataException($"{chapterFile} is broken: {e.Message}", e); }
        return [.. chapters.SelectMany(chapter => Read(chapter, read))];
    }

    static bool IsFault(Exception e) =>
        e is FormatException or OverflowException or IndexOutOfRangeException or ArgumentException or KeyNotFoundException;

    static IslandLine Read(TableLine line, TableLine place)
    {
        try
        {
            return new()
            {
                name = line["name"], scene = line["scene"],
                id = line.Number<int>("id"), chapter = line.Number<int>("chapter"), index = line.Number<int>("index"),
                width = line.Number<byte>("width"), height = line.Number<byte>("height"), coinTarget = line.Number<byte>("coinTarget"),
                minimumBeach = line.Number<float>("minimumBeach"), seed1 = line.Number<int>("seed1"), seed2 = line.Number<int>("seed2"),
                waves = line.Number<byte>("waves"), bountyPerWave = line.Number<short>("bountyPerWave"),
                minWaveSpacing = line.Number<byte>("minWaveSpacing"), maxWaveSpacing = line.Number<byte>("maxWaveSpacing"),
                ships = [.. line["ships"].Split(' ').Select(Number)],
                enemies = line["enemies"].Split(' ').Select(static entry => entry.Split(':')).ToDictionary(
                    static entry => Number(entry[0]), static entry => Number(entry[1])),
                x = place.Number<float>("x"), y = place.Number<float>("y"),
                parent = place.Number<int>("parent"),
                leftChild = place.Number<int>("leftChild"), rightChild = place.Number<int>("rightChild"),
            };
        }
        catch (Exception e) when (IsFault(e)) { throw new FormatException($"{line["name"]}: {e.Message}", e); }
    }

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
