namespace Engine;

/// <summary>What a drawing of a graphic is for: to be seen, or to begin and end the mask that the graphic is.</summary>
enum DrawingKind { Picture, MaskMark, MaskEnd }

/// <summary>One drawing of a graphic, and where its vertices lie in the canvas's meshes.</summary>
sealed class BatchEntry(CanvasItem item, DrawingKind kind)
{
    (Material Material, int Depth, Mask? Mask) chosenFor;
    Material? chosen;

    /// <summary>The sorting order of its canvas, and its place in the order of the tree.</summary>
    public int order, place;

    public Batch? batch;
    public int firstVertex, firstIndex, revision;

    public CanvasItem Item => item;

    public DrawingKind Kind => kind;

    public bool IsVisible => item.IsVisible && !(kind == DrawingKind.Picture && item.Graphic.RectTransform.mask is { ShowsGraphic: false });

    public bool HidesScreen => kind == DrawingKind.Picture && IsVisible && item.HidesScreen;

    /// <summary>
    /// The graphic's own material or a variant of it. It is looked for again only when something that decides on it has changed.
    /// </summary>
    public Material Material
    {
        get
        {
            var graphic = item.Graphic;
            var now = (graphic.Material, item.StencilDepth, graphic.RectTransform.mask);
            if (chosen is not null && chosenFor == now) return chosen;
            chosenFor = now;
            return chosen = kind switch
            {
                DrawingKind.MaskMark => Mask.Marking(graphic.Material, item.StencilDepth),
                DrawingKind.MaskEnd => Mask.Clearing(graphic.Material, item.StencilDepth),
                _ => graphic.DrawnMaterial,
            };
        }
    }

    public Texture Texture => kind == DrawingKind.MaskEnd ? Texture.White : item.Graphic.DrawnTexture;

    public void ForgetMaterial() => chosen = null;
}
