namespace Varnhold.Skerrywar.Forestry;

/// <summary>Takes light away around a tree. Lengths are in radii of the tree.</summary>
public sealed class TreeAo : Component, ITreeSetup
{
    /// <summary>How solid the tree is for light.</summary>
    public float strength = 0.1f;

    public float bottom, top = 1;

    /// <summary>Width of the dark place, from the middle of the tree.</summary>
    public float width = 1;

    public void Setup(Tree tree, ForestPoint point) => point.navPos.island!.voxelSpace.AddVolume(Bounds(tree), strength);

    public Box Bounds(Tree tree)
    {
        var size = new Vector3(width, top - bottom, width) * tree.radius * tree.Transform.WorldScale;
        return new(tree.Transform.Position + new Vector3(0, 2 * bottom * tree.radius + size.Y, 0), size);
    }
}
