namespace Engine;

/// <summary>A point of a <see cref="Curve"/>; the tangents are slopes on either side.</summary>
public readonly record struct CurveKey(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);

/// <summary>A smooth line through keys. Before the first and after the last key their value holds.</summary>
public sealed class Curve : IShared
{
    readonly CurveKey[] keys;

    public Curve(params CurveKey[] keys) => this.keys = [.. keys.OrderBy(k => k.Time)];

    /// <summary>A line from 0 to 0 at time 1: what a curve is until somebody draws one.</summary>
    public static Curve Flat { get; } = Linear((0, 0), (1, 0));

    public float EndTime => keys.Length == 0 ? 0 : keys[^1].Time;

    /// <summary>Straight lines from point to point.</summary>
    public static Curve Linear(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            var before = i > 0 ? Slope(points[i - 1], points[i]) : 0;
            var after = i < keys.Length - 1 ? Slope(points[i], points[i + 1]) : 0;
            keys[i] = new(points[i].Time, points[i].Value, before, after);
        }
        return new(keys);

        static float Slope((float Time, float Value) a, (float Time, float Value) b) => (b.Value - a.Value) / (b.Time - a.Time);
    }

    /// <summary>A curve that is level at every point, so that it rests there and moves softly between.</summary>
    public static Curve Soft(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++) keys[i] = new(points[i].Time, points[i].Value);
        return new(keys);
    }

    public float At(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        var i = 1;
        while (keys[i].Time < time) i++;
        var (a, b) = (keys[i - 1], keys[i]);
        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.SlopeOut
             + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.SlopeIn;
    }
}
