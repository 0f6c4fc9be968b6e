using Proto;

namespace Varnhold.Skerrywar;

/// <summary>How strong a kind of raiders is, from <c>content/levels/raiders.tsv</c>.</summary>
/// <param name="Cost">What one of them costs in the plan of a raid; 1 for a man with a sword.</param>
readonly record struct RaiderNumbers(int Cost, Strength Strength)
{
    const string file = "levels/raiders.tsv";

    static readonly Lazy<Dictionary<VikingType, RaiderNumbers>> all = new(Read);

    public static RaiderNumbers Of(VikingType kind) => all.Value[kind];

    /// <exception cref="InvalidDataException">The table can't be used.</exception>
    internal static Dictionary<VikingType, RaiderNumbers> Read() => TableLine.Use(file, static () =>
    {
        var lines = TableLine.Read(file, Content.Text).ToDictionary(static line => line["name"]);
        return Enum.GetValues<VikingType>().ToDictionary(static kind => kind, kind => Of(lines[$"{kind}"]));
    });

    static RaiderNumbers Of(TableLine line) => new(line.Number<int>("cost"), new(
        line.Number<float>("health"), line.Number<float>("speed"), line.Number<float>("damage"),
        line.Number<float>("knockback"), line.Number<float>("stun"), line.Number<float>("footing")));
}
