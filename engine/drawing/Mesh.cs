namespace Engine;

/// <summary>Triangles with clockwise front faces. After writing to it, call <see cref="Resource.Changed"/>.</summary>
public sealed class Mesh : Resource
{
    Vertex[] vertices = [];
    int[] indices = [];
    Box bounds;
    bool boundsByHand, boundsStale = true;

    public int VertexCount { get; private set; }

    public int IndexCount { get; private set; }

    public Span<Vertex> Vertices => vertices.AsSpan(0, VertexCount);

    /// <summary>The corners of the triangles, three indices for each.</summary>
    public Span<int> Indices => indices.AsSpan(0, IndexCount);

    /// <summary>Runs of indices, each for one of a renderer's materials. None: every material draws the whole mesh.</summary>
    public (int First, int Count)[]? Parts { get; set; }

    /// <summary>
    /// The box around the mesh, for culling. Once set by hand it stays until the mesh is cleared, as a shader may move vertices beyond it.
    /// </summary>
    public Box Bounds
    {
        get
        {
            if (!boundsByHand && boundsStale) MeasureBounds();
            return bounds;
        }
        set
        {
            bounds = value;
            boundsByHand = true;
        }
    }

    public override void Changed()
    {
        boundsStale = true;
        base.Changed();
    }

    public void Clear()
    {
        VertexCount = IndexCount = 0;
        boundsByHand = false;
        Parts = null;
        Changed();
    }

    /// <summary>Adds a vertex and gives its index.</summary>
    public int Add(in Vertex vertex)
    {
        if (VertexCount == vertices.Length) Array.Resize(ref vertices, Math.Max(16, VertexCount * 2));
        vertices[VertexCount] = vertex;
        return VertexCount++;
    }

    public void AddTriangle(int a, int b, int c)
    {
        if (IndexCount + 3 > indices.Length) Array.Resize(ref indices, Math.Max(24, indices.Length * 2));
        indices[IndexCount++] = a;
        indices[IndexCount++] = b;
        indices[IndexCount++] = c;
    }

    /// <summary>Four vertices, clockwise as seen from the front.</summary>
    public void AddQuad(in Vertex a, in Vertex b, in Vertex c, in Vertex d)
    {
        var first = Add(a);
        Add(b);
        Add(c);
        Add(d);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    /// <summary>Adds vertices and returns their memory to be written.</summary>
    public Span<Vertex> AddVertices(int count)
    {
        var first = VertexCount;
        if (first + count > vertices.Length) Array.Resize(ref vertices, Math.Max(first + count, vertices.Length * 2));
        VertexCount += count;
        return vertices.AsSpan(first, count);
    }

    public Span<int> AddIndices(int count)
    {
        var first = IndexCount;
        if (first + count > indices.Length) Array.Resize(ref indices, Math.Max(first + count, indices.Length * 2));
        IndexCount += count;
        return indices.AsSpan(first, count);
    }

    /// <summary>Like <see cref="AddIndices"/>, but before all others, so that these triangles are drawn below them.</summary>
    public Span<int> AddIndicesBelow(int count)
    {
        var before = IndexCount;
        AddIndices(count);
        Indices[..before].CopyTo(Indices[count..]);
        return Indices[..count];
    }

    /// <summary>Adds another mesh, moved by a matrix; where that mirrors, the triangles are turned round.</summary>
    public void Append(Mesh other, Matrix4x4 matrix)
    {
        var first = VertexCount;
        var added = AddVertices(other.VertexCount);
        other.Vertices.CopyTo(added);
        foreach (ref var vertex in added)
        {
            vertex.Position = matrix.TransformPoint(vertex.Position);
            vertex.Normal = matrix.TransformVector(vertex.Normal).Normalised();
            var tangent = matrix.TransformVector(new(vertex.Tangent.X, vertex.Tangent.Y, vertex.Tangent.Z)).Normalised();
            vertex.Tangent = new(tangent, vertex.Tangent.W);
        }
        var triangles = AddIndices(other.IndexCount);
        for (var i = 0; i < triangles.Length; i++) triangles[i] = other.Indices[i] + first;
        if (matrix.GetDeterminant() < 0) FlipWinding(triangles);
    }

    /// <summary>Keeps the first <paramref name="count"/> indices and forgets the triangles behind them.</summary>
    public void KeepIndices(int count) => IndexCount = Math.Min(count, IndexCount);

    public static void FlipWinding(Span<int> indices)
    {
        for (var i = 0; i + 2 < indices.Length; i += 3) (indices[i + 1], indices[i + 2]) = (indices[i + 2], indices[i + 1]);
    }

    /// <summary>A copy in which all vertices have one colour.</summary>
    public Mesh Dyed(Colour colour)
    {
        var copy = Copy();
        foreach (ref var vertex in copy.Vertices) vertex.Colour = colour;
        return copy;
    }

    public Mesh Copy()
    {
        var copy = new Mesh
        {
            Name = Name, vertices = Vertices.ToArray(), indices = Indices.ToArray(), VertexCount = VertexCount, IndexCount = IndexCount,
        };
        if (boundsByHand) copy.Bounds = bounds;
        return copy;
    }

    /// <summary>Sets every normal to the mean of the faces around the vertex.</summary>
    public void ComputeNormals()
    {
        foreach (ref var vertex in Vertices) vertex.Normal = default;
        for (var i = 0; i < IndexCount; i += 3)
        {
            ref var a = ref vertices[indices[i]];
            ref var b = ref vertices[indices[i + 1]];
            ref var c = ref vertices[indices[i + 2]];
            var normal = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            a.Normal += normal;
            b.Normal += normal;
            c.Normal += normal;
        }
        foreach (ref var vertex in Vertices) vertex.Normal = vertex.Normal.Normalised();
    }

    void MeasureBounds()
    {
        boundsStale = false;
        if (VertexCount == 0)
        {
            bounds = default;
            return;
        }
        Vector3 min = vertices[0].Position, max = min;
        foreach (ref var vertex in Vertices)
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
        }
        bounds = Box.Between(min, max);
    }
}
