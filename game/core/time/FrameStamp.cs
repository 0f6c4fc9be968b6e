namespace Varnhold.Skerrywar;

/// <summary>A moment by frame, game time and real time, or the span between two of them.</summary>
public readonly record struct FrameStamp(int frame, double time, double unscaledTime)
{
    public static readonly FrameStamp zero;

    /// <summary>A moment that never comes.</summary>
    public static readonly FrameStamp maxValue = new(int.MaxValue, double.PositiveInfinity, double.PositiveInfinity);

    /// <summary>A moment that never was.</summary>
    public static readonly FrameStamp minValue = new(-int.MaxValue, double.NegativeInfinity, double.NegativeInfinity);

    public static FrameStamp now => new(Time.Frame, Time.Now, Time.RealNow);

    public int framesSince => (now - this).frame;

    public float timeSince => (float)(Time.Now - time);

    public float unscaledTimeSince => (float)(Time.RealNow - unscaledTime);

    public bool isCurrentFrame => frame == Time.Frame;

    public static FrameStamp operator -(FrameStamp a, FrameStamp b) =>
        new((int)Math.Clamp((long)a.frame - b.frame, -int.MaxValue, int.MaxValue), a.time - b.time, a.unscaledTime - b.unscaledTime);

    public override string ToString() => $"{frame:D5} {time:0.00}s ({unscaledTime: 0.00}s)";
}
