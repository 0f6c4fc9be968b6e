namespace Varnhold.Skerrywar;

/// <summary>How small a picture of the background would do.</summary>
public sealed class SmallerBackgroundCamera : Component
{
    public float scaling = 0.3f;

    /// <summary>−1: as long as it is on.</summary>
    public int numFramesToRender = -1;
}
