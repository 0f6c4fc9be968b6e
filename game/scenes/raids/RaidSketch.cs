using System.Text.Json.Serialization;
using Varnhold.Skerrywar.ProfileInternals;

namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>A raid as it lies on the board, in a file that people can read and change.</summary>
public sealed class RaidSketch
{
    const string prefix = "raid ";

    /// <summary>A ship: where it lies on its wave, how many seconds later than the wave it comes, and who is aboard.</summary>
    public sealed record Ship(float place, int delay, Dictionary<VikingType, int> raiders);

    public List<List<Ship>> waves = [];

    /// <summary>The names under which raids are kept on this machine.</summary>
    public static IEnumerable<string> Names
    {
        get
        {
            var folder = Path.GetDirectoryName(ProfileFiles.PathOf(prefix))!;
            var files = Directory.Exists(folder) ? Directory.GetFiles(folder, $"{prefix}*.json") : [];
            return files.Select(static file => Path.GetFileNameWithoutExtension(file)[prefix.Length..]).Order();
        }
    }

    /// <summary>What a typed name is called as a file.</summary>
    public static string Tidy(string name) =>
        string.Concat(name.Where(static letter => char.IsLetterOrDigit(letter) || letter is ' ' or '-')).Trim();

    public static RaidSketch? Load(string name) => ProfileFiles.Load(prefix + name, RaidFormat.Default.RaidSketch);

    public void Save(string name)
    {
        ProfileFiles.Save(prefix + name, this, RaidFormat.Default.RaidSketch);
        ProfileFiles.Flush();    // the list of names is read from the disk
    }

    public static RaidSketch Of(RaidPlanningBoard board) => new()
    {
        waves = board.AllBelow<RaidWaveToken>(inactive: true).Where(static wave => wave.shipTokens.Count > 0).Select(static wave =>
            wave.shipTokens.ConvertAll(static ship => new Ship(ship.Transform.LocalPosition.X, ship.delay, ship.agentTokens.ToDictionary(
                static load => load.agent!.Get<VikingAgent>()!.kind, static load => load.count)))).ToList(),
    };
}

[JsonSourceGenerationOptions(WriteIndented = true, IncludeFields = true)]
[JsonSerializable(typeof(RaidSketch))]
sealed partial class RaidFormat : JsonSerializerContext;
