namespace Engine;

/// <summary>One drawing of a graphic, and where its vertices lie in the canvas's meshes.</summary>
sealed class BatchEntry(CanvasItem item, bool isEnding = false)
{
    (Material Material, int Depth, Mask? Mask, bool ShowsGraphic) chosenFor;
    Material? chosen;

    /// <summary>The sorting order of its canvas, and its place in the order of the tree.</summary>
    public int order, place;

    public Batch? batch;
    public int firstVertex, firstIndex, revision;

    public CanvasItem Item => item;

    /// <summary>Not the graphic itself, but the end of the mask that it is.</summary>
    public bool IsEnding => isEnding;

    /// <summary>What it is drawn with. Masks, above or on the object itself, ask for variants of the graphic's own.</summary>
    public Material Material
    {
        get
        {
            var graphic = item.Graphic;
            var mask = graphic.RectTransform.mask;
            var now = (graphic.Material, item.StencilDepth, mask, mask?.ShowsGraphic ?? false);
            if (chosen is not null && chosenFor == now) return chosen;
            chosenFor = now;
            return chosen = isEnding ? Mask.Clearing(graphic.Material, item.StencilDepth) : graphic.DrawnMaterial;
        }
    }

    public Texture Texture => isEnding ? Texture.White : item.Graphic.DrawnTexture ?? Texture.White;

    public void ForgetMaterial() => chosen = null;
}
