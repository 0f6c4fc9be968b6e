namespace Varnhold.Skerrywar;

/// <summary>Finds the ground that belongs to a spot: a soft square that follows the land and ends where one can't walk on.</summary>
/// <remarks>
/// The middle of the mesh is the spot. The y of a corner's first coordinates is 0 there and grows to 1 at the rim; the
/// second ones are its place, from 0 to 1 over a cell.
/// </remarks>
static class NavSpotFootprint
{
    const int points = 16, passes = 30;

    /// <summary>Length of a side of the box that the footprint stays in.</summary>
    const float size = 0.9f;

    /// <summary>
    /// How far from the spot the outline tries to get, how far each pass moves it, and how much each point is drawn between its neighbours.
    /// </summary>
    const float reach = 0.95f, step = 0.04f, smoothing = 0.15f;

    // The points of the footprint that is being built. One is built after the other, on the main thread.
    static readonly NavPos[] outline = new NavPos[points], inner = new NavPos[points / 2];
    static readonly Vector3[] directions = [.. Enumerable.Range(0, points)
        .Select(static j => Vector3.Transform(Vector3.UnitZ * reach, Maths.Euler(0, (j + 0.5f) * 360 / points, 0)))];

    /// <param name="mesh">An empty mesh. Its corners will be relative to the spot.</param>
    public static void Build(NavPos spot, Mesh mesh)
    {
        var centre = spot.worldPosition;
        var limit = new Box(centre, new(size / 2));
        Array.Fill(outline, spot);
        for (var pass = 0; pass < passes; pass++) Relax(centre, limit);
        for (var k = 0; k < inner.Length; k++)
        {
            inner[k] = spot;
            inner[k].worldPosition = (outline[2 * k + 1].worldPosition + centre) / 2;
        }

        var builder = new MeshBuilder(centre, flipWinding: false);
        for (var e = 0; e < points; e++) Add(builder, (outline[e], 1), (outline[(e + 1) % points], 1), (inner[e / 2], 0.5f));
        for (var e = 0; e < inner.Length; e++)
        {
            var next = inner[(e + 1) % inner.Length];
            Add(builder, (next, 0.5f), (inner[e], 0.5f), (outline[(2 * e + 2) % points], 1));
            Add(builder, (inner[e], 0.5f), (next, 0.5f), (spot, 0));
        }
        builder.WriteTo(mesh);
        foreach (ref var vertex in mesh.Vertices) vertex.Uv1 = vertex.Position.ToGround2D() + new Vector2(0.5f);
    }

    static void Relax(Vector3 centre, Box limit)
    {
        for (var g = 0; g < points; g++)
        {
            ref var moved = ref outline[(g + 1) % points];
            var point = Maths.MoveTowards(moved.worldPosition, centre + directions[g], step);
            var between = (outline[g].worldPosition + outline[(g + 2) % points].worldPosition) / 2;
            moved.worldPosition = limit.ClosestPoint(Maths.Lerp(point, between, smoothing));
        }
    }

    static void Add(MeshBuilder builder, (NavPos place, float weight) a, (NavPos place, float weight) b, (NavPos place, float weight) c)
    {
        builder.AddTriangle(Corner(a), Corner(b), Corner(c));

        static Vertex Corner((NavPos place, float weight) corner) =>
            new(corner.place.worldPosition, corner.place.normal, new(0, corner.weight));
    }
}
