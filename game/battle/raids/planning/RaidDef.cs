namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>A raid that was laid out by hand.</summary>
public sealed class RaidDef
{
    /// <summary>The waves in the order in which they come.</summary>
    public List<WaveDef> waves = [];

    /// <summary>Seconds after which the next wave comes at the latest.</summary>
    public float maxTimeToCallNext = 15;

    public bool IsValid => waves.TrueForAll(static wave => wave.IsValid);

    /// <summary>Seconds from the first wave to the end of the last one.</summary>
    public float TotalTime => waves.Sum(static wave => wave.timePadding);

    public int Cost => waves.Sum(static wave => wave.Cost);
}
