namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a thing swell again and again, so that somebody looks at it.</summary>
public sealed class SimpleBouncer : Component
{
    /// <summary>Seconds from one time to the next.</summary>
    public float period = 2;

    public float magnitude = 0.1f;

    /// <summary>How large it is on the way.</summary>
    public Curve profile = Curve.Soft((0, 0), (0.15f, 1), (0.3f, 0), (1, 0));

    Vector3 baseScale;
    double startTime;

    public bool bouncing
    {
        get => Enabled;
        set
        {
            Enabled = value;
            if (!value && !baseScale.Equals(Vector3.Zero)) Transform.LocalScale = baseScale;
        }
    }

    protected override void OnCreate() => baseScale = Transform.LocalScale;

    protected override void OnEnable() => startTime = Time.RealNow;

    protected override void OnUpdate() =>
        Transform.LocalScale = baseScale * (1 + profile.At((float)((Time.RealNow - startTime) / period % 1)) * magnitude);
}
