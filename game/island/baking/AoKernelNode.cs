namespace Varnhold.Skerrywar;

/// <summary>A place around a voxel, seen from that voxel. The places behind it hang below it.</summary>
public sealed class AoKernelNode(Vector3 pos)
{
    /// <summary>The way from the voxel, in whole voxels.</summary>
    public readonly Vector3 pos = pos;

    public readonly Vector3 normal = pos.Normalised();

    /// <summary>The share of all directions that lead through here.</summary>
    public float weight;

    /// <summary>The light that comes through here when nothing stands in its way.</summary>
    public Vector4 color;

    public readonly List<AoKernelNode> children = [];

    /// <summary>Shares the node's weight out among the nodes behind it.</summary>
    public void SpreadWeight()
    {
        foreach (var child in children)
        {
            child.weight = weight / children.Count;
            child.SpreadWeight();
        }
    }
}
