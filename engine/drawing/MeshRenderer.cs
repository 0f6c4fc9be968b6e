namespace Engine;

/// <summary>Draws a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    public MeshRenderer() { }

    public MeshRenderer(Mesh mesh, params Material[] materials)
    {
        Mesh = mesh;
        Materials = materials;
    }

    /// <summary>The mesh to draw. Several renderers may share one.</summary>
    public Mesh? Mesh { get; set; }

    public override Box Bounds => (Mesh?.Bounds ?? default).Through(Transform.WorldMatrix);

    internal override void Submit(DrawQueue queue)
    {
        if (Mesh is { } mesh) queue.Add(this, mesh, Transform);
    }
}
