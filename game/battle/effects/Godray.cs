namespace Varnhold.Skerrywar;

/// <summary>A shaft of light that falls on a soldier for a moment when his squad is chosen.</summary>
public sealed class Godray : AgentComponent
{
    const float brightest = 0.1f, darkest = 0.001f;

    /// <summary>How quickly the light fades while the squad is chosen, and after that, a second.</summary>
    const float slowFade = 4, quickFade = 20;

    static readonly ShaderId radiusId = "_Radius";

    /// <summary>
    /// The mesh of the light. All corners stand on its axis; the shader spreads them sideways by their second coordinates.
    /// </summary>
    static readonly Mesh rayMesh = BuildRay();

    readonly PropertyBlock values = new();
    MeshRenderer renderer = null!;
    float radius, fadeSpeed = slowFade;

    static Mesh BuildRay()
    {
        var mesh = new Mesh { Name = "Ray" };
        ReadOnlySpan<(float height, Vector2 side)> corners =
            [(0, new(0, 0)), (0.1f, new(1, -1)), (0.1f, new(-1, -1)), (20, new(1, 0)), (20, new(-1, 0))];
        foreach (var (height, side) in corners) mesh.Add(new Vertex(new(0, height, 0), Vector3.UnitX, default) { Uv1 = side });
        mesh.AddTriangle(0, 1, 2);
        mesh.AddTriangle(2, 1, 3);
        mesh.AddTriangle(2, 3, 4);
        return mesh;
    }

    protected override void Setup()
    {
        renderer = Get<MeshRenderer>()!;
        renderer.Mesh = rayMesh;
        if (GetEnglishSquad()?.hero is { } hero) values.Set(ShaderId.colorId, hero.color);
        GetAgent()!.SelectionChanged += OnSelectionChanged;
        Object.Active = false;
    }

    void OnSelectionChanged(Agent agent, bool selected, bool showEffect)
    {
        if (selected && showEffect)
        {
            radius = brightest;
            Object.Active = true;
        }
        fadeSpeed = selected ? slowFade : quickFade;
    }

    protected override void OnUpdate()
    {
        radius = Maths.Lerp(radius, 0, Time.RealDelta * fadeSpeed);
        if (radius < darkest)
        {
            Object.Active = false;
            return;
        }
        values.Set(radiusId, radius);
        renderer.SetProperties(values);
    }
}
