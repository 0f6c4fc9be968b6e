namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a scale follow an amount softly.</summary>
public sealed class ProgressBar : Component
{
    public ScaleBar progressImage = null!;

    /// <summary>How fast it follows, a second; at once if 0.</summary>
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
