namespace Varnhold.Skerrywar;

/// <summary>A gull flies its rounds.</summary>
public sealed class Gull : Component
{
    public Vector3 middle;
    public Vector3 reach;
    public float secondsPerRound;

    /// <summary>The part of a round by which this gull is ahead.</summary>
    public float lead;

    protected override void OnUpdate()
    {
        var (sin, cos) = MathF.SinCos((float)(Time.Now / secondsPerRound + lead) * MathF.Tau);
        Transform.LocalPosition = middle + new Vector3(cos, sin * cos, sin) * reach;
    }
}
