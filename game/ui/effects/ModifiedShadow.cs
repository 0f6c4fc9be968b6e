namespace Varnhold.Skerrywar.UI;

/// <summary>The base of outlines around pictures: a shadow that falls to several sides at once.</summary>
public abstract class ModifiedShadow : Shadow
{
    /// <summary>Where the copies lie, each as a factor on the shadow's offset.</summary>
    protected abstract ReadOnlySpan<Vector2> sides { get; }

    protected override void Modify(Mesh mesh)
    {
        var (vertices, indices) = (mesh.VertexCount, mesh.IndexCount);
        foreach (var side in sides) AddBelow(mesh, vertices, indices, Offset * side);
    }
}
