using System.Text;
using System.Text.Json;

namespace Proto;

/// <summary>Reads JSON into texts, long, double, bool, null, lists, and dictionaries in the order of the text.</summary>
public static class JsonText
{
    static readonly JsonReaderOptions options = new() { CommentHandling = JsonCommentHandling.Skip, AllowMultipleValues = true };

    /// <summary>The first value of the text. A member that stands twice keeps its first place and takes the later value.</summary>
    /// <exception cref="JsonException">The text is no JSON; it says in which line.</exception>
    public static object? Parse(string text)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text), options);
        if (!reader.Read()) throw new JsonException("Reached end of string unexpectedly");
        return Value(ref reader);
    }

    static object? Value(ref Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.StartObject => Members(ref reader),
        JsonTokenType.StartArray => Elements(ref reader),
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.Number when reader.ValueSpan.IndexOfAny(".eE"u8) >= 0 => reader.GetDouble(),
        JsonTokenType.Number => reader.TryGetInt64(out var whole) ? whole
            : throw new JsonException($"The number {Encoding.UTF8.GetString(reader.ValueSpan)} is too large"),
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        _ => null,
    };

    static OrderedDictionary<string, object?> Members(ref Utf8JsonReader reader)
    {
        var members = new OrderedDictionary<string, object?>();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var name = reader.GetString()!;
            reader.Read();
            members[name] = Value(ref reader);
        }
        return members;
    }

    static List<object?> Elements(ref Utf8JsonReader reader)
    {
        var elements = new List<object?>();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray) elements.Add(Value(ref reader));
        return elements;
    }
}
