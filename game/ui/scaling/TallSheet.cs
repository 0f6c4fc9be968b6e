namespace Varnhold.Skerrywar;

/// <summary>Fits a sheet onto tall screens: below the upper rows of buttons, and with all its parts smaller if it has to be.</summary>
public sealed class TallSheet : Component
{
    /// <summary>Its size on tall screens, where its parts have a <see cref="TallPlace"/> each. Without one it is the usual sheet.</summary>
    public Vector2? size;

    /// <summary>Room for what stands above it.</summary>
    public float top = 2 * TallPlace.row + 40;

    /// <summary>Room on its other sides.</summary>
    public float edge = 48;

    readonly RectTransform wide = new();
    bool isTall;

    protected override void OnCreate() => TallPlace.Copy((RectTransform)Transform, wide);

    protected override void OnEnable() => Fit();

    protected override void OnUpdate() => Fit();

    void Fit()
    {
        if (!isTall && !TallPlace.isNeeded) return;
        var place = (RectTransform)Transform;
        TallPlace.Copy(wide, place);
        place.LocalScale = Vector3.One;
        isTall = TallPlace.isNeeded;
        if (!isTall) return;
        place.SizeDelta = size ?? wide.SizeDelta;
        var share = (((RectTransform)place.Parent!).Size - new Vector2(2 * edge, top + edge)) / place.SizeDelta;
        place.LocalScale = new(Math.Min(1, Math.Min(share.X, share.Y)));
        place.AnchoredPosition = new(0, (edge - top) / 2);
    }
}
