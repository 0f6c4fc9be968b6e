namespace Varnhold.Skerrywar;

/// <summary>How much of a waterfall's foot the camera sees.</summary>
public enum SplashVisibility
{
    Hidden = 0,
    Partial = 1,
    Visible = 2,
}

/// <summary>The place where a waterfall meets the sea. The more of it is seen, the louder it is.</summary>
public sealed class WaterfallSplash : Component
{
    /// <summary>Loudness gained or lost in a second.</summary>
    const float fadeSpeed = 2.5f;

    public float radius;

    /// <summary>How much of the splash is seen, as <see cref="TestVisibility"/> last found it.</summary>
    [NotCloned] public SplashVisibility state;

    /// <summary>How loud the splash is. It follows <see cref="TargetLevel"/> softly.</summary>
    [NotCloned] public float visibility { get; set; }

    public float TargetLevel => state switch
    {
        SplashVisibility.Hidden => 0.075f,
        SplashVisibility.Partial => 0.15f,
        SplashVisibility.Visible => 0.2f,
        _ => throw new NotImplementedException($"Unknown enum {state}"),
    };

    protected override void OnUpdate() => visibility = Maths.MoveTowards(visibility, TargetLevel, Time.Delta * fadeSpeed);

    public void TestVisibility(Camera camera)
    {
        var place = Transform.Position;
        var (from, way) = camera.ViewportRay(camera.WorldToViewport(place).XY());
        var length = Vector3.Distance(place, from);
        var layers = GameLayers.modules.mask;
        state = !Physics.SphereCast(from, radius, way, out _, length, layers) ? SplashVisibility.Visible
            : Physics.Raycast(from, way, out _, length, layers) ? SplashVisibility.Hidden
            : SplashVisibility.Partial;
    }
}
