using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>
/// Writes values by their names. A name that this game doesn't know, such as one from a later version, counts as the first value there is:
/// one word must not cost the player his whole record.
/// </summary>
sealed class SerializeFriendlyEnum : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

    sealed class Converter<TEnum> : JsonConverter<TEnum> where TEnum : struct, Enum
    {
        static readonly TEnum first = Enum.Parse<TEnum>(Enum.GetNames<TEnum>()[0]);

        static TEnum Named(string? name) =>
            Enum.TryParse<TEnum>(name, ignoreCase: true, out var value) && Enum.IsDefined(value) ? value : first;

        public override TEnum Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Named(reader.TokenType == JsonTokenType.Number ? $"{reader.GetInt64()}" : reader.GetString());

        public override void Write(Utf8JsonWriter writer, TEnum value, JsonSerializerOptions options) =>
            writer.WriteStringValue($"{value}");

        public override TEnum ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Named(reader.GetString());

        public override void WriteAsPropertyName(Utf8JsonWriter writer, TEnum value, JsonSerializerOptions options) =>
            writer.WritePropertyName($"{value}");
    }
}
