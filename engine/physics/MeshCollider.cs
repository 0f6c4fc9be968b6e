namespace Engine;

/// <summary>The front of a mesh's triangles: a surface without an inside, which no body can carry.</summary>
public sealed class MeshCollider : Collider
{
    /// <summary>The corners of the triangles, three for each, as the mesh had them when it was set.</summary>
    Vector3[] corners = [];
    BoxTree<int> triangles = new();
    bool built;
    Matrix4x4 toWorld, toLocal;
    bool mirrored;

    /// <summary>The mesh whose triangles count. Set it again after writing to it.</summary>
    public Mesh? Mesh
    {
        get;
        set
        {
            field = value;
            built = false;
            Changed();
        }
    }

    private protected override Box Measure()
    {
        if (!built) Build();
        toWorld = Transform.WorldMatrix;
        toLocal = Transform.InverseMatrix;
        mirrored = toWorld.GetDeterminant() < 0;
        return triangles.IsEmpty ? new Box(toWorld.Translation, Vector3.Zero) : triangles.Bounds.Through(toWorld);
    }

    void Build()
    {
        built = true;
        triangles = new();
        corners = new Vector3[Mesh?.IndexCount ?? 0];
        for (var i = 0; i < corners.Length; i++) corners[i] = Mesh!.Vertices[Mesh.Indices[i]].Position;
        for (var i = 0; i + 2 < corners.Length; i += 3) triangles.Add(Box.Around(corners.AsSpan(i, 3)), i);
    }

    /// <summary>The triangle in the world whose first corner has this number.</summary>
    internal Triangle TriangleAt(int first)
    {
        var a = Vector3.Transform(corners[first], toWorld);
        var b = Vector3.Transform(corners[first + 1], toWorld);
        var c = Vector3.Transform(corners[first + 2], toWorld);
        return mirrored ? new(a, c, b) : new(a, b, c);
    }

    internal override bool Contains(Vector3 point) => false;

    internal override void AfterCopy()
    {
        built = false;
        base.AfterCopy();
    }

    /// <summary>Visits the triangles that may touch a box in the world.</summary>
    internal void Within<TVisitor>(Box box, ref TVisitor visitor) where TVisitor : struct, IVisitor<int>, allows ref struct =>
        triangles.Within(box.Through(toLocal), ref visitor);

    internal override bool Meets(in Sweep sweep, float length, out RayHit hit)
    {
        // The line keeps its pace in the mesh's own space, whatever the scale, so distances along it stay the same.
        var from = Vector3.Transform(sweep.Moving.Centre, toLocal);
        var way = Vector3.TransformNormal(sweep.Way, toLocal);
        var reach = sweep.Moving.Bounds.Through(toLocal).HalfSize;
        var nearest = new Nearest(this, sweep);
        triangles.Along(from, way, reach, length, ref nearest);
        hit = nearest.hit;
        return nearest.met;
    }

    struct Nearest(MeshCollider mesh, Sweep sweep) : IVisitor<int>
    {
        public RayHit hit;
        public bool met;

        public float Visit(int triangle, float length)
        {
            var target = mesh.TriangleAt(triangle);
            if (Vector3.Dot(target.Front, sweep.Way) >= 0 || !sweep.Meets(target, length, out var found)) return length;
            hit = found;
            met = true;
            return found.Distance;
        }
    }
}
