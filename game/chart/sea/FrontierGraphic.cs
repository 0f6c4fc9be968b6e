namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The edge of the raiders' sea: engraved lines that grow from points to solid ink, and sway. It is drawn into a rectangle of its own, and
/// its shader finds the place along that rectangle in the texture's coordinates.
/// </summary>
public sealed class FrontierGraphic : Graphic
{
    static readonly Material tide = new(Shader.Named("chart-tide"), "Raiders' tide");

    public FrontierGraphic() => CatchesPointer = false;

    /// <summary>The part of the texture that is seen.</summary>
    public Rect uvRect
    {
        get;
        set => Write(ref field, value);
    } = new(0, 0, 1, 1);

    /// <summary>Where it is drawn, in the graphic's own space.</summary>
    public Rect drawRect
    {
        get;
        set => Write(ref field, value);
    } = new(-100, -100, 100, 100);

    /// <summary>Numbers for the shader.</summary>
    public Vector4 vertexParams
    {
        get;
        set => Write(ref field, value);
    }

    public Texture? texture
    {
        get;
        set
        {
            field = value;
            MarkMaterialDirty();
        }
    }

    public override Texture? MainTexture => texture;

    protected override Material StandardMaterial => tide;

    protected override void Fill(Mesh mesh)
    {
        mesh.AddQuad(Corner(new(1, 1)), Corner(new(1, 0)), Corner(new(0, 0)), Corner(new(0, 1)));

        Vertex Corner(Vector2 part) =>
            new(drawRect.PointAt(part).WithZ(), default, uvRect.PointAt(part), Colour32.White) { Tangent = vertexParams };
    }
}
