namespace Engine;

/// <summary>
/// A field or property of one object in the hands of its clips. When no clip moves it any more, it gets back what it had before.
/// </summary>
struct MovedThing
{
    Component? component;
    ClipValue before, shown;
    bool isHeld, isCovered;

    // The layer that is being mixed
    float sum, total, largestShare;
    Sprite? sprite;

    /// <summary>Numbers mix; of several pictures the one with the largest share is seen.</summary>
    public void Add(ClipValue value, float share)
    {
        sum += value.Number * share;
        total += share;
        if (share <= largestShare) return;
        largestShare = share;
        sprite = value.Sprite;
    }

    public (ClipValue Value, float Share) TakeMix()
    {
        var mix = total > 0 ? (new ClipValue(sum / total, sprite), Math.Min(total, 1)) : default;
        (sum, total, largestShare, sprite) = (0, 0, 0, null);
        return mix;
    }

    /// <summary>Lays the layer that was just mixed over the layers before it.</summary>
    public void Cover(ClipTarget target, SceneObject thing, float weight)
    {
        var (value, share) = TakeMix();
        share *= weight;
        if (share <= 0) return;
        if (!isHeld)
        {
            isHeld = true;
            component = target.FindBelow(thing);
            if (component is not null) before = target.Read(component);
        }
        if (!isCovered) shown = before;
        isCovered = true;
        shown = share >= 1 ? value : new(Maths.Lerp(shown.Number, value.Number, share), share >= 0.5f ? value.Sprite : shown.Sprite);
    }

    public void Write(ClipTarget target)
    {
        if (!isHeld) return;
        if (!isCovered)
        {
            Release(target);
            return;
        }
        isCovered = false;
        if (component is { IsDestroyed: false }) target.Write(component, shown);
    }

    public void Release(ClipTarget target)
    {
        if (!isHeld) return;
        isHeld = isCovered = false;
        if (component is { IsDestroyed: false }) target.Write(component, before);
    }
}
