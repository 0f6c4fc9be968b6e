namespace Varnhold.Skerrywar;

/// <summary>Puts the ground that can be walked on together, from the pieces that lie on an island's modules.</summary>
public sealed class NavigationManager : IslandComponent, IIslandProcessor
{
    /// <summary>The lowest height of a vertex: below it the shore would be too deep under water.</summary>
    const float lowest = 0.027f;

    /// <summary>Squared distance from a corner of the grid up to which a vertex counts as standing on it.</summary>
    public const float gridTolerance = 0.001f;

    public NavigationMesh navigationMesh = null!;

    /// <summary>The material by which the walkable pieces of a module are found.</summary>
    public Material navMaterial = IslandMaterials.walkable;

    /// <summary>Ground that soldiers can't get to, where trees may stand.</summary>
    public List<NavTriangle> unreachableTriangles { get; private set; } = [];

    /// <summary>The corners of the unreachable ground, each once.</summary>
    public List<NavVertex> unreachableVertices { get; private set; } = [];

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        var vertices = ListPool<Vector3>.Get(1024);
        var indices = ListPool<int>.Get(2048);
        try
        {
            navigationMesh.unreachableTrianglesFound += OnUnreachableTriangles;
            foreach (var domino in wave.dominos)
            {
                Merge(domino, wave, vertices, indices);
                yield return new("Merging Meshes");
            }
            Soften(vertices, island);
            using var steps = navigationMesh.Build(vertices, indices, island);
            while (steps.MoveNext()) yield return steps.Current;
        }
        finally
        {
            ListPool<Vector3>.Release(vertices);
            ListPool<int>.Release(indices);
        }

        var beach = 0f;
        foreach (var edge in navigationMesh.edges)
            if (edge.IsSubmergedCliff) beach += edge.length;
        if (beach < island.minimumBeach)
            yield return new($"Not enough potential beach! {beach:0.0} of {island.minimumBeach:0.0}", GenInfo.InterruptMode.broken);
        yield return new("NavMesh", GenInfo.InterruptMode.forceInterrupt);
    }

    void Merge(SavedModule domino, SavedWave wave, List<Vector3> vertices, List<int> indices)
    {
        var matrix = domino.ToIsland(wave);
        foreach (var piece in domino.orientedModule.module.meshes)
        {
            if (piece.Material != navMaterial || piece.Mesh is not { } mesh) continue;
            var first = vertices.Count;
            for (var i = 0; i < mesh.VertexCount; i++) vertices.Add(matrix.TransformPoint(mesh.Vertices[i].Position));
            var (a, b) = domino.orientedModule.settings.mirrored ? (1, 0) : (0, 1);
            for (var i = 0; i < mesh.Indices.Length; i += 3)
            {
                indices.Add(first + mesh.Indices[i + a]);
                indices.Add(first + mesh.Indices[i + b]);
                indices.Add(first + mesh.Indices[i + 2]);
            }
        }
    }

    /// <summary>
    /// Moves the vertices to where the softened land is. Those on the corners of the grid stay there, for squads to stand on.
    /// </summary>
    static void Soften(List<Vector3> vertices, Island island)
    {
        var half = new Vector2(island.size.X, island.size.Z) / 2;
        for (var i = 0; i < vertices.Count; i++)
        {
            var at = vertices[i];
            var soft = at + island.voxelSpace.GetSmoothingOffset(at);
            soft.Y = Math.Max(lowest, soft.Y);
            var onGrid = new Vector2(at.X, at.Z) + half;
            var isCorner = Vector2.DistanceSquared(onGrid, onGrid.Round()) < gridTolerance;
            vertices[i] = isCorner ? at with { Y = soft.Y } : soft;
        }
    }

    /// <summary>Scores a layout of the island: much ground that hangs together is good, and high land.</summary>
    public void ScoreReachability(ref float score, ref bool valid)
    {
        var reach = navigationMesh.reachableFraction;
        if (reach < 0.5f)
        {
            valid = false;
            Log.Error($"Reach ratio too low: {reach}");
        }
        score += VectorUtility.Remap(reach, 0, 0.92f, -10, 10) + navigationMesh.bounds.Size.Y;
    }

    void OnUnreachableTriangles(List<NavTriangle> triangles)
    {
        unreachableTriangles = [.. triangles];
        unreachableVertices =
            [.. triangles.SelectMany(static t => new[] { t.vertices.first, t.vertices.second, t.vertices.third }).Distinct()];
    }

    protected override void OnDestroy()
    {
        unreachableTriangles = [];
        unreachableVertices = [];
    }
}
