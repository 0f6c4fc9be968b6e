using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.Server;

/// <summary>A part of what is stored of a player. What a newer server has added to it survives an older one beside it.</summary>
abstract class Kept
{
    [JsonExtensionData] public Dictionary<string, JsonElement>? unknown;
}
