namespace Varnhold.Skerrywar.UI;

/// <summary>A picture cut to a disc, or to a box with round corners.</summary>
public sealed class RoundPicture : Graphic, IReadable
{
    public Sprite? sprite
    {
        get;
        set
        {
            field = value;
            MarkMaterialDirty();
            MarkVerticesDirty();
        }
    }

    public float radius = RoundedBox.Round;

    public override Texture? MainTexture => sprite?.Texture;

    protected override void OnEnable() => KeepReadable();

    public void KeepReadable() => Mirror.TurnBack(this);

    protected override void Fill(Mesh mesh)
    {
        if (sprite is null) return;
        Span<Vector2> rim = stackalloc Vector2[Cutout.rimLength];
        var place = RectTransform.Rect;
        Cutout.RoundRim(place, radius, rim);
        mesh.AddCut(rim, place, sprite.UvArea, Colour);
    }
}
