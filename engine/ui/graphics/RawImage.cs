namespace Engine;

/// <summary>Shows a texture, or a part of it.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MarkMaterialDirty();
        }
    }

    /// <summary>
    /// The part of the texture that is shown: (0, 0, 1, 1) is all of it. A larger one repeats a texture that can be repeated, a negative
    /// one mirrors it.
    /// </summary>
    public Rect UvArea
    {
        get;
        set => Write(ref field, value);
    } = new(0, 0, 1, 1);

    public override Texture? MainTexture => Texture;

    protected override void Fill(Mesh mesh) => mesh.AddRectangle(RectTransform.Rect, UvArea, Colour);
}
