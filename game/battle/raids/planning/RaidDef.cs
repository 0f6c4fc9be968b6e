namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>A raid as somebody has laid it out by hand.</summary>
public sealed class RaidDef
{
    /// <summary>In order.</summary>
    public List<WaveDef> waves = [];

    /// <summary>Seconds after which the next wave is called at the latest.</summary>
    public float maxTimeToCallNext = 15;

    public bool IsValid => waves.TrueForAll(static wave => wave.IsValid);

    public int Cost => waves.Sum(static wave => wave.Cost);

    /// <summary>In seconds.</summary>
    public float totalTime => waves.Sum(static wave => wave.timePadding);
}
