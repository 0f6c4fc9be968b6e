namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a scale follow an amount softly.</summary>
public sealed class ProgressBar : Component
{
    public ScaleBar progressImage = null!;

    /// <summary>How fast the scale follows, a second; at 0 it follows at once.</summary>
    public float exponent = 10;

    public float ratio
    {
        get;
        set
        {
            field = value;
            if (exponent <= 0) progressImage.Amount = value;
        }
    }

    public void SetRatioImmediate(float value) => progressImage.Amount = ratio = value;

    protected override void OnUpdate()
    {
        if (exponent > 0 && progressImage.Amount != ratio)
            progressImage.Amount = Maths.Lerp(progressImage.Amount, ratio, Time.RealDelta * exponent);
    }
}
