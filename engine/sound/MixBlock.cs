namespace Engine;

/// <summary>The stretch of sound that is mixed in one go, for both ears: less than three thousandths of a second.</summary>
sealed class MixBlock
{
    public const int Frames = 128;

    public readonly float[] Left = new float[Frames], Right = new float[Frames];

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    /// <summary>Adds one stretch to another of the same length, with a gain that moves evenly from frame to frame.</summary>
    public static void Add(Span<float> all, ReadOnlySpan<float> part, float gain, float step)
    {
        var i = 0;
        var gains = new Vector<float>(gain) + Vector<float>.Indices * step;
        var stride = new Vector<float>(step * Vector<float>.Count);
        for (; i <= part.Length - Vector<float>.Count; i += Vector<float>.Count)
        {
            (new Vector<float>(all[i..]) + new Vector<float>(part[i..]) * gains).CopyTo(all[i..]);
            gains += stride;
        }
        for (; i < part.Length; i++) all[i] += part[i] * (gain + i * step);
    }
}
