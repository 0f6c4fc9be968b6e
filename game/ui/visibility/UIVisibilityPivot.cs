namespace Varnhold.Skerrywar.UI;

/// <summary>Slides in from outside, by its pivot, and is off again ever faster.</summary>
public sealed class UIVisibilityPivot : UIVisibilityAnimated
{
    public LerpTowards showAnim = new(14, 0.2f);
    public ZoomPast hideAnim = new(150);

    /// <summary>
    /// Where the pivot is while it is there, and while it is not. A pivot beyond 1 or below 0 moves the picture out of its place.
    /// </summary>
    public Vector2 visiblePivot = new(1, 0), hiddenPivot = new(1, 1.5f);

    protected override ITargetAnimFuncs<float> wayIn => showAnim;

    protected override ITargetAnimFuncs<float> wayOut => hideAnim;

    /// <summary>Comes in from one side by more than its own size: (−1, 0) is the left, (0, 1) the top.</summary>
    /// <param name="visible">The pivot that it was placed with.</param>
    public static UIVisibilityPivot From(Vector2 side, Vector2 visible, float appearDelay = 0) =>
        new() { visiblePivot = visible, hiddenPivot = visible - side * 1.5f, appearDelay = appearDelay };

    protected override void Apply(float value)
    {
        if (Transform is RectTransform place) place.Pivot = Maths.Lerp(hiddenPivot, visiblePivot, value);
    }
}
