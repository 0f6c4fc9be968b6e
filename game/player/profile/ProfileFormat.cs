using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>How records are written. The code for it is made during the build, which saves a tenth of a second at the start.</summary>
[JsonSourceGenerationOptions(WriteIndented = true, IncludeFields = true,
    IgnoreReadOnlyProperties = true, IgnoreReadOnlyFields = true, Converters = [typeof(SerializeFriendlyEnum)])]
[JsonSerializable(typeof(UserSettings))]
[JsonSerializable(typeof(UserSave))]
[JsonSerializable(typeof(ControllerMaps))]
[JsonSerializable(typeof(CampaignSave))]
sealed partial class ProfileFormat : JsonSerializerContext;
