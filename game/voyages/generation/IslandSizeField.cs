namespace Varnhold.Skerrywar.Chapter;

/// <summary>Says which islands lie where on the way through a campaign, by their size.</summary>
public sealed class IslandSizeField
{
    const int minWidth = 6, maxWidth = 11, minHeight = 1, maxHeight = 4, sizeX = maxWidth - minWidth + 1;

    /// <summary>
    /// From where to where on the way, 0 to 1, islands of each size lie: first the low ones, from the smallest to the widest. A size whose
    /// two numbers are the same does not occur.
    /// </summary>
    public (float min, float max)[] ranges = new (float, float)[(maxHeight - minHeight + 1) * sizeX];

    /// <summary>A random one of the sizes that occur at a point of the way.</summary>
    public (byte width, byte height) PickIslandSize(float way)
    {
        var count = ranges.Count(range => Holds(range, way));
        var wanted = Chance.Main.Int(count);
        for (var i = 0; i < ranges.Length; i++)
            if (Holds(ranges[i], way) && wanted-- == 0) return ((byte)(i % sizeX + minWidth), (byte)(i / sizeX + minHeight));
        Log.Error("IslandSizes is broken");
        return (minWidth, minHeight);
    }

    /// <summary>Reads a size such as "9x3"; null if it is none that islands can have.</summary>
    public static (byte width, byte height)? Parse(string text) =>
        text.Split('x') is [var first, var second] && byte.TryParse(first, out var width) && byte.TryParse(second, out var height)
        && width is >= minWidth and <= maxWidth && height is >= minHeight and <= maxHeight ? (width, height) : null;

    static bool Holds((float min, float max) range, float way) => range.min <= way && way <= range.max && range.max > range.min;

    /// <summary>The mean width of islands over the whole way.</summary>
    public float MeanIslandWidth() =>
        ranges.Select(static (range, i) => (range.max - range.min) * (i % sizeX + minWidth)).Sum()
        / ranges.Sum(static range => range.max - range.min);
}
