namespace Varnhold.Skerrywar.UI;

/// <summary>A panel that slides in from outside by its pivot, and slides out ever faster.</summary>
public sealed class UIVisibilityPivot : UIVisibilityAnimated
{
    public LerpTowards showAnim = new(14, 0.2f);
    public ZoomPast hideAnim = new(150);

    /// <summary>
    /// The panel's pivot while it is shown, and while it is hidden. A pivot beyond 1 or below 0 moves the picture out of its place.
    /// </summary>
    public Vector2 visiblePivot = new(1, 0), hiddenPivot = new(1, 1.5f);

    protected override ITargetAnimFuncs<float> wayIn => showAnim;

    protected override ITargetAnimFuncs<float> wayOut => hideAnim;

    /// <summary>A panel that comes in from one side by more than its own size: (−1, 0) is the left, (0, 1) the top.</summary>
    /// <param name="visible">The pivot that the panel was placed with.</param>
    public static UIVisibilityPivot From(Vector2 side, Vector2 visible, float appearDelay = 0) =>
        new() { visiblePivot = visible, hiddenPivot = visible - side * 1.5f, appearDelay = appearDelay };

    protected override void Apply(float value)
    {
        if (Transform is RectTransform place) place.Pivot = Maths.Lerp(hiddenPivot, visiblePivot, value);
    }
}
