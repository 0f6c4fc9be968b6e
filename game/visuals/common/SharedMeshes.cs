namespace Varnhold.Skerrywar;

/// <summary>Plain shapes of size 1 around the origin, for parts that draw them with a material of their own.</summary>
public static class SharedMeshes
{
    public static readonly Mesh quad = Build("Quad",
        [new(-0.5f, -0.5f), new(0.5f, -0.5f), new(-0.5f, 0.5f), new(0.5f, 0.5f)], [0, 1, 2, 2, 1, 3]);

    /// <summary>A square that stands on its lower corner.</summary>
    public static readonly Mesh diamond = Build("Diamond", [new(0, -0.5f), new(-0.5f, 0), new(0, 0.5f), new(0.5f, 0)], [0, 1, 2, 2, 3, 0]);

    static Mesh Build(string name, ReadOnlySpan<Vector2> corners, ReadOnlySpan<int> triangles)
    {
        var mesh = new Mesh { Name = name };
        foreach (var corner in corners) mesh.Add(new(new(corner, 0), -Vector3.UnitZ, corner + new Vector2(0.5f)));
        triangles.CopyTo(mesh.AddIndices(triangles.Length));
        return mesh;
    }
}
