namespace Engine;

/// <summary>A line inside the rim of a box, all the way round.</summary>
public readonly record struct InnerLine(float Inset, float Width, Colour Colour);

/// <summary>A blurred copy of a box behind it: a shadow that falls down, or a glow that reaches beyond the rim.</summary>
/// <param name="Blur">Standard deviation, in units.</param>
/// <param name="Drop">How far it falls, times the graphic's height.</param>
/// <param name="Spread">How much larger it is on every side.</param>
public readonly record struct BoxShadow(Colour Colour, float Blur, float Drop = 0, float Spread = 0);

/// <summary>A panel, pill, disc or ring: sharp at any size, with its line, edge, shadow and glow in one graphic.</summary>
/// <remarks>
/// The rectangle is the outer rim at rest. Edge and shadow grow with the local z scale, so a control
/// that is raised by it looks raised. Everything a box can show goes in one call with the boxes around it.
/// </remarks>
public sealed class RoundedBox : Graphic
{
    /// <summary>The radius that rounds a box as far as it goes: half the shorter side, which makes a pill, or a disc of a square.</summary>
    public const float Round = float.MaxValue;

    /// <summary>Draws what <see cref="MeshShapes.AddRoundedBox"/> adds, and nothing else.</summary>
    public static Material Shape { get; } = new(Shader.Named("shape"), "Shape");

    public float Radius
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>Width of the line along the rim. With a clear <see cref="Graphic.Colour"/>, the box is a ring.</summary>
    public float Line
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>The colour of the line and the edge.</summary>
    public Colour LineColour
    {
        get;
        set => Write(ref field, value);
    } = Colour.Black;

    /// <summary>How far the side of the box shows below its face, as on a thing to press.</summary>
    public float Edge
    {
        get;
        set => Write(ref field, value);
    }

    public InnerLine InnerLine
    {
        get;
        set => Write(ref field, value);
    }

    public BoxShadow Shadow
    {
        get;
        set => Write(ref field, value);
    }

    public BoxShadow Glow
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>How much of face and line is seen, clockwise from the top, 0 to 1.</summary>
    public float Sweep
    {
        get;
        set => Write(ref field, value);
    } = 1;

    protected override Material StandardMaterial => Shape;

    protected override void Fill(Mesh mesh)
    {
        var box = RectTransform.Rect;
        AddSoft(mesh, box, Shadow);
        AddSoft(mesh, Rect.Between(box.Min - new Vector2(0, Edge), box.Max), Glow);
        if (Edge > 0) mesh.AddRoundedBox(box, Radius, LineColour, depth: Edge);
        // The face reaches under the line, to its middle: if the two only met, the ground would shine through between their smooth rims.
        AddRim(mesh, box, Line / 2, Colour);
        if (Line > 0) AddRim(mesh, box, 0, LineColour, Line);
        if (InnerLine.Width > 0) AddRim(mesh, box, InnerLine.Inset, InnerLine.Colour, InnerLine.Width);
    }

    void AddRim(Mesh mesh, Rect box, float inset, Colour colour, float line = 0) =>
        mesh.AddRoundedBox(box.Grown(-inset), RadiusAt(box, inset), colour, line, sweep: Sweep);

    void AddSoft(Mesh mesh, Rect box, BoxShadow shadow)
    {
        if (shadow.Blur > 0)
            mesh.AddRoundedBox(box.Grown(shadow.Spread), RadiusAt(box, -shadow.Spread),
                shadow.Colour, blur: shadow.Blur, depth: shadow.Drop, hidden: FaceOf(box));
    }

    /// <summary>Where the face hides all that lies behind it.</summary>
    Rect FaceOf(Rect box) => Colour.A >= 1 && Sweep >= 1 ? MeshShapes.Inside(box, Radius, Line + 2) : default;

    /// <summary>Rims inside each other share the centres of their corners.</summary>
    float RadiusAt(Rect box, float inset) => Math.Max(Math.Min(Radius, Math.Min(box.Width, box.Height) / 2) - inset, 0);
}
