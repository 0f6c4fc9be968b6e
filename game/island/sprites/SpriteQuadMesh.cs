namespace Varnhold.Skerrywar;

/// <summary>A mesh with room for a number of sprites, which are written into it one by one.</summary>
/// <remarks>Upright sprites have the corners of a <see cref="BatchedSprite"/>; those that lie on the ground follow its bumps.</remarks>
public sealed class SpriteQuadMesh
{
    /// <summary>How far a corner may be off the plane it lies on. The tangent's w says so to the shader.</summary>
    const float groundReach = 0.1f;

    public readonly Mesh mesh = new() { Name = "Sprites" };

    public SpriteQuadMesh(int capacity) => Reset(capacity);

    public int capacity { get; private set; }

    /// <summary>Makes room for so many sprites. A sprite is not seen until it is written.</summary>
    public void Reset(int capacity)
    {
        this.capacity = capacity;
        mesh.Clear();
        mesh.AddVertices(4 * capacity).Clear();
        BatchedSprite.WriteTriangles(mesh.AddIndices(6 * capacity));
        mesh.Bounds = new(default, new(10));
    }

    /// <summary>Writes a sprite. It is drawn after the next <see cref="Apply"/>.</summary>
    public void SetVerts(int index, StampRecord record)
    {
        var bounds = SpriteBoundsCache.GetSpriteBounds(record.sprite!);
        var corners = mesh.Vertices.Slice(4 * index, 4);
        for (var i = 0; i < 4; i++) corners[i].Uv0 = bounds.GetUvCorner(i ^ (record.flipX ? 1 : 0) ^ (record.flipY ? 2 : 0));
        if (record.navPos.isValid) LayDown(corners, record, bounds);
        else PutUp(corners, record, bounds);
    }

    static void PutUp(Span<Vertex> corners, in StampRecord record, SpriteBounds bounds)
    {
        var matrix = record.matrix;
        Vector3 right = new(matrix.M11, matrix.M12, matrix.M13), up = new(matrix.M21, matrix.M22, matrix.M23);
        var scale = new Vector2(right.Length(), up.Length());
        var reach = bounds.vertexBounds.Width / 2 - bounds.vertexBounds.Centre.Y;
        for (var i = 0; i < 4; i++)
        {
            ref var corner = ref corners[i];
            corner.Position = matrix.Translation;
            corner.Normal = right.Normalised();
            corner.Tangent = new(up.Normalised(), reach);
            corner.Uv1 = bounds.GetCorner(i) * scale;
            corner.Colour = record.color;
        }
    }

    static void LayDown(Span<Vertex> corners, in StampRecord record, SpriteBounds bounds)
    {
        var matrix = record.matrix;
        var colour = record.color.WithAlpha(record.navPos.surfaceShade);
        for (var i = 0; i < 4; i++)
        {
            var point = matrix.TransformPoint(new Vector3(bounds.GetCorner(i), 0));
            var place = record.navPos;
            place.position = point;
            var onPlane = point with { Y = record.navPos.triangle!.HeightAt(point.ToGround2D()) };
            ref var corner = ref corners[i];
            corner.Position = Maths.MoveTowards(place.position, onPlane, groundReach);
            corner.Normal = place.normal;
            corner.Tangent = new(matrix.M31, matrix.M32, matrix.M33, groundReach);
            corner.Uv1 = default;
            corner.Colour = colour;
        }
    }

    public void Apply() => mesh.Changed();

    /// <summary>Clears all sprites, so that none is drawn any more.</summary>
    public void ClearQuads()
    {
        foreach (ref var vertex in mesh.Vertices) (vertex.Position, vertex.Uv1) = (default, default);
        Apply();
    }
}
