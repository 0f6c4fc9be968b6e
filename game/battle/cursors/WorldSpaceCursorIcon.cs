namespace Varnhold.Skerrywar;

/// <summary>
/// Floats above the ground where a gamepad points. It follows softly, stretches as it rises and falls, and casts a shadow.
/// </summary>
public sealed class WorldSpaceCursorIcon : Component, IPoolable
{
    const float floatHeight = 0.85f;

    /// <summary>How fast the mark appears and vanishes, a second.</summary>
    const float fadeIn = 5, fadeOut = 9.5f;

    const float shadowAlpha = 0.25f;

    /// <summary>By how much the mark grows and shrinks, and how often a second.</summary>
    const float bob = 0.05f, bobRate = 2;

    const float shadowProbeRadius = 0.075f, shadowProbeLength = 10;

    public Transform shadow = null!, icon = null!;

    ElementPool<WorldSpaceCursorIcon>? pool;
    SpriteRenderer shadowRenderer = null!;
    Vector3 target, smoothedPosition, shadowBaseScale = Vector3.One;
    float height, trailingHeight, visibility;
    bool wanted;
    FrameStamp shownStamp, hiddenStamp;

    public bool WasShownThisFrame => shownStamp.isCurrentFrame;

    public bool WasHiddenThisFrame => hiddenStamp.isCurrentFrame;

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable
    {
        this.pool = pool as ElementPool<WorldSpaceCursorIcon>;
        shadowRenderer = shadow.Get<SpriteRenderer>()!;
        shadowBaseScale = shadow.LocalScale;
    }

    public void OnRemoved()
    {
        Object.Active = true;
        ApplyVisibility(0);
        wanted = true;
        shownStamp = FrameStamp.now;
    }

    public void OnReturned()
    {
        ApplyVisibility(0);
        wanted = false;
        Object.Active = false;
    }

    protected override void OnDisable()
    {
        if (pool?.inUse.Contains(this) == true) Log.Error("disabling icon without returning to pool!");
    }

    /// <summary>The place that the mark moves to.</summary>
    public void SetTarget(Vector3 point) => target = point;

    public void SetTargetAbove(Vector3 point) => target = point + Vector3.UnitY * floatHeight;

    public void SnapTo(Vector3 point)
    {
        smoothedPosition = point;
        height = trailingHeight = point.Y;
    }

    /// <summary>Lets the mark fade out and go back to its pool.</summary>
    public void Hide()
    {
        wanted = false;
        hiddenStamp = FrameStamp.now;
    }

    /// <summary>Shows the mark again that was only hidden for a moment.</summary>
    public void Revive() => (wanted, hiddenStamp) = (true, shownStamp);

    protected override void OnLateUpdate()
    {
        ApplyVisibility(Maths.MoveTowards(visibility, wanted ? 1 : 0, Time.RealDelta * (wanted ? fadeIn : fadeOut)));
        if (visibility == 0 && !wanted)
        {
            pool?.Return(this);
            return;
        }
        Follow(Time.RealDelta);
        DropShadow();
    }

    void ApplyVisibility(float value)
    {
        visibility = value;
        shadowRenderer.Colour = shadowRenderer.Colour.WithAlpha(shadowAlpha * value);
        shadow.LocalScale = shadowBaseScale * value;
    }

    void Follow(float time)
    {
        // On its way up the mark hurries upwards, and on level ground sideways.
        var climb = (target.Y - Transform.Position.Y) / 1.5f;
        float across = Maths.Lerp(18, 3, climb), up = Maths.Lerp(16, 22, climb);
        smoothedPosition = Maths.Lerp(smoothedPosition, target, across * time);
        height = Maths.Lerp(height, target.Y, up * time);
        trailingHeight = Maths.Lerp(trailingHeight, height, up * time);
        Transform.Position = smoothedPosition with { Y = (height + trailingHeight) / 2 };

        var size = visibility * (1 + bob * MathF.Sin((float)(Time.RealNow * bobRate % 1 * Math.Tau)));
        var stretch = Math.Abs(height - trailingHeight);
        var width = size / (1 + Math.Min(stretch, 0.1f));
        icon.LocalScale = new(width, size + stretch, width);
    }

    void DropShadow()
    {
        var at = Transform.Position;
        var isAboveGround = Physics.SphereCast(at, shadowProbeRadius,
            -Vector3.UnitY, out var hit, shadowProbeLength, GameLayers.cursorMask);
        shadow.Position = at with { Y = isAboveGround ? at.Y - Math.Min(hit.Distance, at.Y) : 0 };
    }
}
