namespace Engine;

/// <summary>An image that is drawn only outside the masks above it, such as a shade that leaves something in the light.</summary>
public sealed class HoleImage : Image
{
    protected override Material ModifyMaterial(Material material) =>
        StencilDepth == 0 ? material : material.With(Mask.Outside(StencilDepth));
}
