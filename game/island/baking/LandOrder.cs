namespace Varnhold.Skerrywar;

/// <summary>Puts the triangles of an island's land in the order in which they cost the least to draw.</summary>
/// <remarks>
/// Most of the land is either grass or bare rock, and each of them has a shader that knows nothing else. Whoever looks down on an
/// island sees high places before low ones from all sides; so the upper storeys are drawn first, and what they hide is never worked out.
/// Within a storey neighbours stay together, as they share vertices. What lies below the water isn't drawn at all.
/// </remarks>
static class LandOrder
{
    enum Kind { Turf, Bare, Mixed, Sunken }

    public static void Sort(MeshRenderer land)
    {
        const long kindStep = 1L << 48, storeyStep = 1L << 32;
        var (mesh, material) = (land.Mesh!, land.Material!);
        var water = WorldConstants.waterLevel - land.Transform.Position.Y;
        var triangles = new (int A, int B, int C)[mesh.IndexCount / 3];
        var order = new long[triangles.Length];
        for (var i = 0; i < triangles.Length; i++)
        {
            var (a, b, c) = triangles[i] = (mesh.Indices[3 * i], mesh.Indices[3 * i + 1], mesh.Indices[3 * i + 2]);
            var kind = KindOf(mesh.Vertices[a], mesh.Vertices[b], mesh.Vertices[c], water);
            var height = (mesh.Vertices[a].Position.Y + mesh.Vertices[b].Position.Y + mesh.Vertices[c].Position.Y) / 3;
            order[i] = (long)kind * kindStep - (long)MathF.Floor(height) * storeyStep + i;
        }
        Array.Sort(order, triangles);
        var parts = new (int First, int Count)[(int)Kind.Sunken + 1];
        for (var i = 0; i < triangles.Length; i++)
        {
            var triangle = triangles[i];
            (mesh.Indices[3 * i], mesh.Indices[3 * i + 1], mesh.Indices[3 * i + 2]) = (triangle.A, triangle.B, triangle.C);
            ref var part = ref parts[(order[i] + kindStep / 2) / kindStep];
            if (part.Count == 0) part.First = 3 * i;
            part.Count += 3;
        }
        mesh.Parts = parts;
        mesh.Changed();
        // There is none for what is sunken
        land.Materials = [MeshMerger.GetMaterialVariant(material, "_TURF", "_Turf"),
            MeshMerger.GetMaterialVariant(material, "_BARE", "_Bare"), material];
    }

    static Kind KindOf(in Vertex a, in Vertex b, in Vertex c, float water)
    {
        if (a.Position.Y < water && b.Position.Y < water && c.Position.Y < water) return Kind.Sunken;
        if (IsBare(a) && IsBare(b) && IsBare(c)) return Kind.Bare;
        return IsRockOrWater(a) || IsRockOrWater(b) || IsRockOrWater(c) ? Kind.Mixed : Kind.Turf;
    }

    static Swatch SwatchOf(in Vertex vertex) => (Swatch)(int)(vertex.Uv0.X + 0.5f);

    /// <summary>Whether a vertex shows no grass.</summary>
    static bool IsBare(in Vertex vertex) => SwatchOf(vertex) is not (Swatch.Grass or Swatch.Water) && vertex.Uv0.Y >= 1;

    static bool IsRockOrWater(in Vertex vertex) => SwatchOf(vertex) is >= Swatch.LightCliff and <= Swatch.WetCliff or Swatch.Water;
}
