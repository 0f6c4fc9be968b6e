namespace Varnhold.Skerrywar.UI;

/// <summary>A small square behind a level's name that turns by quarters while the island is being made.</summary>
sealed class LevelLoading : Component
{
    const float size = 24, rest = 45;

    /// <summary>Beyond the ring that the focus draws around the name.</summary>
    static readonly Vector2 end = new(1, 0.5f), behindName = new(24, 0);

    LevelNode level = null!;
    float angle;

    IslandProxy proxy => level.proxy;

    public static SceneObject Build(LevelNode level) =>
        new("Loading", new RectTransform { AnchorMin = end, AnchorMax = end, SizeDelta = new(size), AnchoredPosition = behindName })
        {
            new LevelLoading { level = level },
            new RoundedBox { Radius = 4, Colour = default, Line = 4, LineColour = Palette.softInk, CatchesPointer = false },
        };

    protected override void OnCreate()
    {
        proxy.stateChanged += OnIslandStateChanged;
        OnIslandStateChanged(proxy.state);
    }

    protected override void OnDestroy() => proxy.stateChanged -= OnIslandStateChanged;

    void OnIslandStateChanged(IslandProxy.ProxyState state)
    {
        Enabled = proxy.isBusy;
        Get<RoundedBox>()!.RendererColour = Enabled ? Colour.White : Colour.Clear;
        if (!Enabled) Turn(0);
    }

    /// <summary>A quarter turn each second; no two levels turn at the same moment.</summary>
    protected override void OnUpdate()
    {
        const float pace = 10, shift = 0.25f;
        var target = 90 * MathF.Floor((float)Time.RealNow + level.index * shift);
        Turn(angle + Maths.DeltaAngle(angle, target) * Math.Min(pace * Time.RealDelta, 1));
    }

    void Turn(float angle)
    {
        this.angle = angle;
        Transform.LocalEuler = new(0, 0, rest - angle);
    }
}
