namespace Varnhold.Skerrywar;

/// <summary>Says how small a picture of the background would do.</summary>
public sealed class SmallerBackgroundCamera : Component
{
    public float scaling = 0.3f;

    /// <summary>For how many frames the background is drawn; −1 for as long as the component is on.</summary>
    public int numFramesToRender = -1;
}
