namespace Varnhold.Skerrywar.UI;

/// <summary>Lets its object swell again and again, so that the player looks at it.</summary>
public sealed class SimpleBouncer : Component
{
    /// <summary>Seconds from one swelling to the next.</summary>
    public float period = 2;

    public float magnitude = 0.1f;

    /// <summary>How far the object has swollen at each moment of a swelling.</summary>
    public Curve profile = Curve.Soft((0, 0), (0.7f, 0), (0.82f, 1), (1, 0));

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
