namespace Varnhold.Skerrywar.UI;

/// <summary>Tints a graphic by its role with the colour of the nearest <see cref="GraphicColorParent"/>.</summary>
public sealed class GraphicColorChild : MeshEffect
{
    public GraphicColorParent.Role type
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    }

    protected override void Modify(Mesh mesh)
    {
        if (type == GraphicColorParent.Role.None) return;
        var tint = GraphicColorParent.ColourOf(type, Get<GraphicColorParent>() ?? GetAbove<GraphicColorParent>());
        foreach (ref var vertex in mesh.Vertices) vertex.Colour = (Colour)vertex.Colour * tint;
    }
}
