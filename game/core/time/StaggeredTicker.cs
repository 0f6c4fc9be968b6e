namespace Varnhold.Skerrywar;

/// <summary>Says when periodic work is due, so that many soldiers do not all do it in the same frame.</summary>
/// <param name="range">Seconds over which the tickers of many owners are spread.</param>
public sealed class StaggeredTicker(float range)
{
    readonly float phaseOffset = Chance.Main.Float(0, range);

    /// <summary>Whether a period ended in this frame.</summary>
    /// <param name="period">Length of a period, in seconds of game time.</param>
    public bool Tick(float period)
    {
        var t = Time.Now + phaseOffset;
        return Math.Floor(t / period) != Math.Floor((t - Time.Delta) / period);
    }

    public bool Tick16() => Tick(1 / 16f);
    public bool Tick8() => Tick(1 / 8f);
    public bool Tick4() => Tick(1 / 4f);
    public bool Tick2() => Tick(1 / 2f);
    public bool Tick1() => Tick(1);
}
