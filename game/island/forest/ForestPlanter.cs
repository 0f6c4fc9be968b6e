namespace Varnhold.Skerrywar.Forestry;

/// <summary>Covers an island with grass and trees when somebody comes for the first time.</summary>
public sealed class ForestPlanter : IslandComponent, IIslandFirstEnter
{
    /// <summary>The pads of leaves of all trees, which keep light off the ground.</summary>
    public readonly List<Box> canopies = [];

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var planted = new SceneObject("temp");
        Object.Add(planted);
        var level = island.levelNode.levelState;
        var year = level.sceneSetting?.year ?? island.levelNode.campaign!.save.year2;

        var low = level.Grasses.Where(plants => plants.IsInSeason(year));
        foreach (var _ in Seeded(level.seed1, ForestDef.Generate(island.navigationMesh.vertices, planted.Transform, low)))
            yield return new("Planting grass");
        yield return new("Clearing paths", GenInfo.InterruptMode.forceInterrupt);   // the first clearing takes long
        foreach (var _ in ClearPaths(planted, island)) yield return new("Clearing paths");
        var inSeason = level.Forestes.Where(forest => forest.IsInSeason(year));
        var unreachable = island.navigationManager.unreachableVertices;
        foreach (var _ in Seeded(level.seed1, ForestDef.Generate(unreachable, planted.Transform, inSeason)))
            yield return new("Planting trees");

        foreach (var canopy in planted.AllBelow<TreeCanopy>()) canopies.Add(canopy.GetBounds(island.wind.windDirection));
        GetBelow<SpriteMerger>(inactive: true)!.Merge(planted.Transform, SpriteMerger.CleanupMode.none);
        planted.Destroy();
        yield return new("ForestPlanter");
    }

    /// <summary>Lets chance go the same way whenever the island is made, so that who comes back finds the trees that he knows.</summary>
    static IEnumerable Seeded(int seed, IEnumerable planting)
    {
        const int prettiest = 6;    // of ten that were tried: the first island has trees on both storeys, and one in blossom
        var own = new Chance(seed + prettiest).State;
        for (var steps = planting.GetEnumerator(); ;)
        {
            var others = Chance.Main.State;
            Chance.Main.State = own;
            var goesOn = steps.MoveNext();
            (own, Chance.Main.State) = (Chance.Main.State, others);
            if (!goesOn) yield break;
            yield return null;
        }
    }

    /// <summary>
    /// Removes grass from paths and stairs, and trees that hang over them. Trees also
    /// leave the places free where squads stand: the corners of the grid.
    /// </summary>
    static IEnumerable ClearPaths(SceneObject planted, Island island)
    {
        const float steep = 0.85f, squadRadius = 0.55f;
        List<Vector2>[] paths = [.. FootPaths.On(island)];
        NavTriangle[] stairs = [.. island.navigationMesh.triangles.Where(static triangle => triangle.Normal.Y < steep)];
        Vector3[] gardens = [.. CellsInUse(island.savedWave!)];
        yield return null;
        foreach (var tree in planted.AllBelow<Tree>())
        {
            yield return null;
            var place = tree.Transform.Position.ToGround2D();
            if (tree.Get<TreeSearch>() is not null
                && (ForestDef.FromNearestSquad(place, island).Length() < squadRadius || Array.Exists(gardens, IsIn)))
            {
                tree.Object.Destroy();
                continue;
            }
            var room = GroundMap.pathWidth / 2 + tree.radius * tree.Transform.LocalScale.X * 1.5f;
            if (Array.Exists(paths, path => IsNear(path, place, room))
                || Array.Exists(stairs, step => Vector2.Distance(step.ClosestPoint(place), place) < room))
                tree.Object.Destroy();

            bool IsIn(Vector3 cell) => IsInCell(tree.Transform.Position, cell);
        }
    }

    /// <param name="cell">The middle of the cell.</param>
    public static bool IsInCell(Vector3 place, Vector3 cell) => Vector3.Abs(place - cell) is { X: < 0.5f, Y: < 0.5f, Z: < 0.5f };

    /// <summary>The middles of all cells with something that people have made: gardens, stairs, houses.</summary>
    public static IEnumerable<Vector3> CellsInUse(SavedWave wave) =>
        from domino in wave.dominos
        where domino.placement.forcedNavigability
        from claim in domino.placement.claims
        select wave.module2World.TransformPoint(claim.pos + domino.offset);

    static bool IsNear(List<Vector2> path, Vector2 place, float distance)
    {
        for (var i = 1; i < path.Count; i++)
            if (VectorUtility.DistanceToSegment(path[i - 1], path[i], place) < distance) return true;
        return false;
    }
}
