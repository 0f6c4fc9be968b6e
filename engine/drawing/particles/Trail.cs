namespace Engine;

/// <summary>A ribbon that follows its object and fades behind it.</summary>
[Order(ParticleEffect.AfterTheGame)]
public sealed class Trail : Renderer
{
    readonly record struct Point(Vector3 Position, double Time);

    readonly Mesh mesh = new() { Name = "Trail" };
    readonly List<Point> points = [];   // oldest first
    Vector3? last;
    bool hasMoved, stale;

    public Trail() => Material = ParticleEffect.Standard;

    /// <summary>Seconds until a point of the trail is gone.</summary>
    public float Life { get; set; } = 0.5f;

    public float Width { get; set; } = 0.1f;

    /// <summary>Factor on the width, from the object (0) to the end (1).</summary>
    public Curve? WidthAlong { get; set; }

    /// <summary>The ribbon's colours, from the object (0) to the end (1).</summary>
    public Gradient? ColourAlong { get; set; }

    /// <summary>How far the object moves from one point to the next.</summary>
    public float Spacing { get; set; } = 0.05f;

    /// <summary>Whether the object is destroyed once it has moved and the trail behind it is gone.</summary>
    public bool EndsObject { get; set; }

    public override Box Bounds
    {
        get
        {
            Refresh();
            return mesh.Bounds.Grown(Width);
        }
    }

    /// <summary>Forgets the way so far, for an object that is put elsewhere.</summary>
    public void Clear()
    {
        points.Clear();
        last = null;
        hasMoved = false;
        stale = true;
    }

    private protected override void OnEntered()
    {
        base.OnEntered();
        Clear();
    }

    protected override void OnLateUpdate()
    {
        stale = true;
        var gone = 0;
        while (gone < points.Count && points[gone].Time <= Time.Now - Life) gone++;
        points.RemoveRange(0, gone);

        var here = Transform.Position;
        var from = last ??= here;
        if (Vector3.Distance(from, here) >= Spacing)
        {
            if (points.Count == 0) points.Add(new(from, Time.Now));
            points.Add(new(here, Time.Now));
            last = here;
            hasMoved = true;
        }
        else if (EndsObject && hasMoved && points.Count == 0) Object.Destroy();
    }

    internal override void Submit(DrawQueue queue)
    {
        Refresh();
        queue.Add(this, mesh, Matrix4x4.Identity, Quaternion.Identity);
    }

    void Refresh()
    {
        if (!stale) return;
        stale = false;
        mesh.Clear();
        if (points.Count == 0) return;
        var before = Transform.Position;
        AddAcross(before, before - points[Math.Max(0, points.Count - 2)].Position, 0);   // the newest may lie on the same spot
        for (var i = points.Count - 1; i >= 0; i--)
        {
            var at = points[i].Position;
            AddAcross(at, before - (i > 0 ? points[i - 1].Position : at), (float)(Time.Now - points[i].Time) / Life);
            before = at;
        }
        var end = mesh.VertexCount;
        for (var i = 2; i < end; i += 2)
        {
            mesh.AddTriangle(i - 2, i - 1, i + 1);
            mesh.AddTriangle(i - 2, i + 1, i);
        }
    }

    /// <summary>Two corners on one spot, which the shader moves apart, across the way and the line of sight.</summary>
    void AddAcross(Vector3 at, Vector3 way, float along)
    {
        var half = Width / 2 * (WidthAlong?.At(along) ?? 1);
        Colour32 colour = ColourAlong?.At(along) ?? Colour.White;
        way = way.Normalised();
        mesh.Add(new(at, way, new(along, 0), colour) { Uv1 = new(-half, 0) });
        mesh.Add(new(at, way, new(along, 1), colour) { Uv1 = new(half, 0) });
    }
}
