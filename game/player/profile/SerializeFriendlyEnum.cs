using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>
/// Writes values by their names, with their numbers behind: "Storm 3". The name counts, so that members can be moved. One that was renamed
/// is known by its number. What this game doesn't know at all, such as a value from a later version, counts as the first one there is: one
/// word must not cost the player his whole record.
/// </summary>
sealed class SerializeFriendlyEnum : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

    sealed class Converter<TEnum> : JsonConverter<TEnum> where TEnum : struct, Enum
    {
        static readonly TEnum first = Enum.Parse<TEnum>(Enum.GetNames<TEnum>()[0]);

        static TEnum Named(string? written)
        {
            var words = written ?? "";
            var end = words.LastIndexOf(' ');
            return Known(end < 0 ? words : words[..end]) ?? Known(words[(end + 1)..]) ?? first;
        }

        static TEnum? Known(string word) =>
            Enum.TryParse<TEnum>(word, ignoreCase: true, out var value) && Enum.IsDefined(value) ? value : null;

        static string Written(TEnum value) => $"{value:G} {value:D}";

        public override TEnum Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Named(reader.TokenType == JsonTokenType.Number ? $"{reader.GetInt64()}" : reader.GetString());

        public override void Write(Utf8JsonWriter writer, TEnum value, JsonSerializerOptions options) =>
            writer.WriteStringValue(Written(value));

        public override TEnum ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Named(reader.GetString());

        public override void WriteAsPropertyName(Utf8JsonWriter writer, TEnum value, JsonSerializerOptions options) =>
            writer.WritePropertyName(Written(value));
    }
}
