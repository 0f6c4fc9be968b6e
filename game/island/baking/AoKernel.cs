namespace Varnhold.Skerrywar;

/// <summary>
/// All places around a voxel up to a distance, as a tree: each way from the root to a leaf is a ray, and what is solid hides
/// all behind it.
/// </summary>
public sealed class AoKernel
{
    /// <summary>All nodes of the tree, the root among them.</summary>
    public readonly List<AoKernelNode> nodes = [];

    public readonly AoKernelNode root;

    /// <param name="radius">At least 1. Places just as far away no longer belong to it.</param>
    public AoKernel(int radius)
    {
        for (var x = -radius; x <= radius; x++)
            for (var y = -radius; y <= radius; y++)
                for (var z = -radius; z <= radius; z++)
                    if (x * x + y * y + z * z < radius * radius) nodes.Add(new(new(x, y, z)));

        var places = nodes.ToDictionary(node => (Int3)node.pos);
        root = places[default];
        foreach (var node in nodes)
            if (node != root) places[TowardsRoot((Int3)node.pos)].children.Add(node);
        root.weight = 1;
        root.SpreadWeight();
    }

    /// <summary>The next place on the way from a place to the voxel. Rays bend a little, so that they spread evenly.</summary>
    static Int3 TowardsRoot(Int3 pos)
    {
        var longest = pos.MaxAbsComponent();
        // a ray moves first along its longest axis, and along the others only when it is this near
        var straight = (1 << longest) % longest;
        return new(Step(pos.x), Step(pos.y), Step(pos.z));

        int Step(int along) => Math.Abs(along) == longest || Math.Abs(along) > straight ? along - Math.Sign(along) : along;
    }
}
