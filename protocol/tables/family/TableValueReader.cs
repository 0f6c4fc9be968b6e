using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Proto;

/// <summary>
/// Makes typed values of what <see cref="JsonText"/> has read. Each goes by the text of a value, so "12", 12 and 12.0 are the same number.
/// What doesn't fit throws a FormatException that names the value.
/// </summary>
public static class TableValueReader
{
    static readonly CultureInfo plain = CultureInfo.InvariantCulture;

    public static int ToInt(object? value) =>
        int.TryParse(ToText(value), NumberStyles.Integer, plain, out var number) ? number : throw Not("a whole number", value);

    public static long ToLong(object? value) =>
        long.TryParse(ToText(value), NumberStyles.Integer, plain, out var number) ? number : throw Not("a whole number", value);

    public static float ToFloat(object? value) =>
        double.TryParse(ToText(value), NumberStyles.Float, plain, out var number) ? (float)number : throw Not("a number", value);

    public static string ToText(object? value) =>
        value is string or long or double or bool ? Convert.ToString(value, plain)! : throw Not("a text", value);

    // A value that is missing makes an empty list, and a single value a list of one.

    public static List<int> ToIntList(object? value) => ToList(value, value is long, ToInt);

    public static List<float> ToFloatList(object? value) => ToList(value, value is double, ToFloat);

    public static List<string> ToTextList(object? value) => ToList(value, value is string, ToText);

    /// <summary>An entry that is no list itself leaves an empty place.</summary>
    public static List<IntegerList?> ToIntListList(object? value) =>
        value is not List<object?> lists ? []
        : lists.ConvertAll(list => list is List<object?> ? IntegerList.WrapIntegerList(ToIntList(list)) : null);

    public static List<StringList?> ToTextListList(object? value) =>
        value is not List<object?> lists ? [] : lists.ConvertAll(list => list is null ? null : StringList.WrapStringList(ToTextList(list)));

    /// <summary>Reads a vector from the members x and y. One that is missing or no number is 0.</summary>
    public static Vector2 ToVector2(object? value)
    {
        return new(Coordinate("x"), Coordinate("y"));

        float Coordinate(string name) =>
            value is OrderedDictionary<string, object?> members && members.GetValueOrDefault(name) is string or long or double
            && double.TryParse(ToText(members[name]), NumberStyles.Float, plain, out var number) ? (float)number : 0;
    }

    /// <summary>The members of a JSON object; null for an empty text.</summary>
    public static OrderedDictionary<string, object?>? ParseTableObject(string? text) =>
        string.IsNullOrEmpty(text) ? null
        : JsonText.Parse(text) as OrderedDictionary<string, object?> ?? throw new FormatException("The text holds no JSON object");

    static List<T> ToList<T>(object? value, bool single, Func<object?, T> convert) => value switch
    {
        null => [],
        List<object?> values => values.ConvertAll(v => convert(v)),
        _ => single ? [convert(value)] : throw Not("a list", value),
    };

    static FormatException Not(string what, object? value) => new((value switch
    {
        null => "nothing",
        string text => $"\"{text}\"",
        ICollection => "a list or an object",
        _ => Convert.ToString(value, plain),
    }) + " is not " + what);
}
