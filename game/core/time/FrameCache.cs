namespace Varnhold.Skerrywar;

/// <summary>A costly value that is worked out at most once a frame, when somebody wants it.</summary>
public sealed class FrameCache<T>(Func<T> func)
{
    T latest = default!;
    int frame;

    /// <summary>The value; the type's default before the first frame.</summary>
    public T value
    {
        get
        {
            if (frame == Time.Frame) return latest;
            frame = Time.Frame;
            return latest = func();
        }
    }

    public static implicit operator T(FrameCache<T> cache) => cache.value;
}
