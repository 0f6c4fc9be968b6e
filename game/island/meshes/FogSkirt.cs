namespace Varnhold.Skerrywar;

/// <summary>A level band around an island, from its border to far beyond its fog.</summary>
static class FogSkirt
{
    /// <summary>How far the mesh of the island reaches below the band, so that no gap is left between them.</summary>
    const float overlap = 0.04f;

    /// <summary>How far the band reaches, in widths of the island.</summary>
    const float reach = 30;

    /// <param name="mesh">The mesh to add to. The band lies at the height of its first vertex.</param>
    /// <param name="island">Size of the island, in units.</param>
    public static void AddTo(Mesh mesh, Vector3 island)
    {
        var height = mesh.Vertices[0].Position.Y;
        Vector3 near = new(island.X / 2 - overlap, height, island.Z / 2 - overlap), far = new(0, height, island.X * reach);
        var bounds = mesh.Bounds;
        var first = mesh.VertexCount;
        for (var corner = 0; corner < 8; corner += 2)
        {
            mesh.Add(new(near));
            mesh.Add(new(far));
            var next = (corner + 2) % 8;
            mesh.AddTriangle(first + corner, first + corner + 1, first + next + 1);
            mesh.AddTriangle(first + corner, first + next + 1, first + next);
            bounds = bounds.Including(near).Including(far);
            (near, far) = (QuarterTurn(near), QuarterTurn(far));
        }
        mesh.Changed();
        mesh.Bounds = bounds;

        static Vector3 QuarterTurn(Vector3 point) => new(point.Z, point.Y, -point.X);
    }
}
