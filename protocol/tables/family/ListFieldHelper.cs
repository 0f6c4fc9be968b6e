using System.Globalization;

namespace Proto;

/// <summary>Lists as texts in brackets, such as [[1,2],[3]], and back: for tools that write rows of tables as lines.</summary>
public static class ListFieldHelper
{
    static readonly CultureInfo plain = CultureInfo.InvariantCulture;

    public static string FromIntList(List<int>? items) => Join(items, item => item.ToString(plain));

    public static string FromFloatList(List<float>? items) => Join(items, item => item.ToString(plain));

    public static string FromStringList(List<string>? items) => Join(items, item => item);

    public static string FromIntListList(List<IntegerList>? items) => Join(items, item => FromIntList(item.list));

    public static string FromStringListList(List<StringList>? items) => Join(items, item => FromStringList(item.list));

    public static List<int> ToIntList(string text) => ToStringList(text).ConvertAll(piece => int.Parse(piece, plain));

    public static List<float> ToFloatList(string text) => ToStringList(text).ConvertAll(piece => float.Parse(piece, plain));

    public static List<string> ToStringList(string text) => [.. text.Split(['[', ']', ','], StringSplitOptions.RemoveEmptyEntries)];

    public static List<IntegerList> ToIntListList(string text) =>
        Lists(text).ConvertAll(piece => IntegerList.WrapIntegerList(ToIntList(piece)));

    public static List<StringList> ToStringListList(string text) =>
        Lists(text).ConvertAll(piece => StringList.WrapStringList(ToStringList(piece)));

    public static List<string> SplitStringList(string input, string token) => [.. input.Split(token)];

    static string Join<T>(List<T>? items, Func<T, string> write) => $"[{string.Join(',', items?.Select(write) ?? [])}]";

    static List<string> Lists(string text) => text == "[]" ? [] : SplitStringList(text, "],[");
}
