namespace Varnhold.Skerrywar;

/// <summary>Gives a thing of the interface another place on tall screens, such as that of a phone which stands.</summary>
/// <remarks>A layout leaves what has a <see cref="LayoutElement"/> alone there.</remarks>
public sealed class TallPlace : Component
{
    /// <summary>Width of the menus' layout on tall screens, and height of each of the rows of buttons at its top.</summary>
    public const float width = 1384, row = 128;

    readonly RectTransform tall = new();
    RectTransform? wide;

    public TallPlace() { }

    /// <param name="tall">The place on tall screens.</param>
    public TallPlace(RectTransform tall) => this.tall = tall;

    /// <summary>Whether the screen is tall: one that is nearly square has room for neither layout but the usual one.</summary>
    public static bool isNeeded => Screen.Height > 1.35f * Screen.Width;

    protected override void OnCreate() => Copy((RectTransform)Transform, wide = new());

    protected override void OnEnable()
    {
        Screen.SizeChanged += Choose;
        Choose();
    }

    protected override void OnDisable() => Screen.SizeChanged -= Choose;

    void Choose()
    {
        if (Get<LayoutElement>() is { } element) element.IsIgnored = isNeeded;
        var place = (RectTransform)Transform;
        var pivot = place.Pivot;
        Copy(isNeeded ? tall : wide!, place);
        if (Get<UI.UIVisibilityPivot>() is not null) place.Pivot = pivot;    // that is where it has got to on its way in
    }

    internal static void Copy(RectTransform from, RectTransform to) =>
        (to.AnchorMin, to.AnchorMax, to.Pivot, to.SizeDelta, to.AnchoredPosition) =
            (from.AnchorMin, from.AnchorMax, from.Pivot, from.SizeDelta, from.AnchoredPosition);
}
