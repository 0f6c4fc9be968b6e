namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Keeps something in sight that its list has carried beyond the edge: it stays there, smaller and smaller, until its whole width has gone.
/// </summary>
public sealed class ScaledScrollItem : Component
{
    /// <summary>How strongly it shrinks, and stays back: 0 to 1.</summary>
    public float scaleFactor = 1;

    /// <summary>What is moved and scaled. It hangs below this object, which goes along with the list.</summary>
    public Transform target = null!;

    ScrollView? view;

    protected override void OnStart()
    {
        view = GetAbove<ScrollView>();
        if (view is null) return;
        view.Scrolled += OnScroll;
        OnScroll(default);
    }

    protected override void OnDestroy()
    {
        if (view.Alive() is { } list) list.Scrolled -= OnScroll;
    }

    void OnScroll(Vector2 position)
    {
        var window = view!.Viewport ?? (RectTransform)view.Transform;
        var own = (RectTransform)Transform;
        Vector2 low = window.InverseTransformPoint(own.TransformPoint(own.Rect.Min.WithZ())).XY(),
            high = window.InverseTransformPoint(own.TransformPoint(own.Rect.Max.WithZ())).XY();
        var (place, scale) = Keep(Rect.Between(Vector2.Min(low, high), Vector2.Max(low, high)), window.Rect, scaleFactor);
        target.Position = window.TransformPoint(place.WithZ());
        target.LocalScale = new(scale);
    }

    /// <summary>Where the middle of a thing is drawn, and how large, if it would lie here in its window.</summary>
    public static (Vector2 place, float scale) Keep(Rect thing, Rect window, float scaleFactor)
    {
        var half = thing.Size / 2;
        var inside = Vector2.Max(Vector2.Min(thing.Centre, window.Max - half), window.Min + half);
        var beyond = thing.Centre - inside;
        if (beyond.Near(Vector2.Zero)) return (inside, 1);
        var gone = Vector2.Clamp(Vector2.Abs(beyond) / thing.Size, Vector2.Zero, Vector2.One) * Math.Clamp(scaleFactor, 0, 1);
        return (inside + new Vector2(Math.Sign(beyond.X), Math.Sign(beyond.Y)) * gone * half, 1 - Math.Max(gone.X, gone.Y));
    }
}
