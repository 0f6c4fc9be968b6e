using System.Globalization;

namespace Qel.Utilities;

/// <summary>Keeps the texts of whole numbers, so that a counter on the screen makes no new text each frame.</summary>
/// <param name="format">With {0} for the number; null for the plain number.</param>
public sealed class IntStringCache(string? format = null)
{
    static readonly IntStringCache numbers = new();

    /// <summary>Percentages, such as "42%".</summary>
    public static readonly IntStringCache percent = new("{0}%");

    readonly Dictionary<int, string> cache = [];

    public string Get(int value)
    {
        if (!cache.TryGetValue(value, out var text))
            cache[value] = text = string.Format(CultureInfo.InvariantCulture, format ?? "{0}", value);
        return text;
    }

    public static string GetNumber(int value) => numbers.Get(value);
}
