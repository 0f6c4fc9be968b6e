namespace Varnhold.Skerrywar.UI;

/// <summary>Tints the graphic beside it by a share that others may fade.</summary>
public sealed class ColorModifier : MeshEffect
{
    public enum Mode { Blend = 0, Multiply = 1, Add = 2 }

    public Mode mode;

    public Colour color
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = Colour.White;

    /// <summary>How strong the tint is; 0 leaves the graphic as it is.</summary>
    public float alpha
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = 1;

    protected override void Modify(Mesh mesh)
    {
        foreach (ref var vertex in mesh.Vertices)
        {
            var before = ((Colour)vertex.Colour).Vector;
            var tint = mode switch { Mode.Multiply => before * color.Vector, Mode.Add => before + color.Vector, _ => color.Vector };
            var mixed = before + (tint - before) * Math.Clamp(alpha, 0, 1);
            vertex.Colour = new Colour(mixed.X, mixed.Y, mixed.Z, mixed.W);
        }
    }
}
