namespace Varnhold.Skerrywar;

/// <summary>A way that starts and ends softly, in real time.</summary>
public static class Glide
{
    /// <summary>From 0 to 1, a step a frame. Both ends are steps of their own.</summary>
    public static IEnumerator<float> Over(float seconds)
    {
        for (var way = 0f; way < 1; way += Time.RealDelta / seconds) yield return Maths.SmoothStep(0, 1, way);
        yield return 1;
    }
}
