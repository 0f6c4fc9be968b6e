using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>Sounds that differ by a number in their name, such as the first, second and third coin in a row.</summary>
/// <param name="format">With {0:00} for the number.</param>
/// <param name="min">Number of the first.</param>
/// <param name="max">Number of the last.</param>
public sealed class AudioEventIdArray(string format, int min, int max) : IShared
{
    int[]? ids;

    public int Length => max - min + 1;

    public int this[int i] =>
        (ids ??= [.. Enumerable.Range(min, Length).Select(n => Sounds.IdOf(string.Format(CultureInfo.InvariantCulture, format, n)))])[i];
}
