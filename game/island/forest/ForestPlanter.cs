namespace Varnhold.Skerrywar.Forestry;

/// <summary>Covers an island with grass and trees when somebody comes for the first time.</summary>
public sealed class ForestPlanter : IslandComponent, IIslandFirstEnter
{
    /// <summary>What trees spread out above the ground.</summary>
    public readonly List<Box> canopies = [];

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var planted = new SceneObject("temp");
        Object.Add(planted);
        var level = island.levelNode.levelState;
        var year = level.levelTopology?.levelSetting.sceneSetting?.year ?? island.levelNode.campaign!.save.year2;

        foreach (var _ in ForestDef.Generate(island.navigationMesh.vertices, planted.Transform, level.Grasses)) yield return new("Planting grass");
        yield return new("Clearing paths", GenInfo.InterruptMode.forceInterrupt);   // which takes long the first time
        foreach (var _ in ClearPaths(planted, island)) yield return new("Clearing paths");
        var inSeason = level.Forestes.Where(forest => forest.IsInSeason(year));
        foreach (var _ in ForestDef.Generate(island.navigationManager.unreachableVertices, planted.Transform, inSeason)) yield return new("Planting trees");

        foreach (var canopy in planted.AllBelow<TreeCanopy>()) canopies.Add(canopy.GetBounds(island.wind.windDirection));
        GetBelow<SpriteMerger>(inactive: true)!.Merge(planted.Transform, SpriteMerger.CleanupMode.none);
        planted.Destroy();
        yield return new("ForestPlanter");
    }

    /// <summary>Nobody lets grass grow on paths and stairs, or a tree over them.</summary>
    static IEnumerable ClearPaths(SceneObject planted, Island island)
    {
        const float pathWidth = 0.17f, steep = 0.85f;
        List<Vector2>[] paths = [.. FootPaths.On(island)];
        NavTriangle[] stairs = [.. island.navigationMesh.triangles.Where(static triangle => triangle.Normal.Y < steep)];
        yield return null;
        foreach (var tree in planted.AllBelow<Tree>())
        {
            yield return null;
            var place = tree.Transform.Position.ToGround2D();
            var room = pathWidth / 2 + tree.radius * tree.Transform.LocalScale.X * 1.5f;
            if (Array.Exists(paths, path => IsNear(path, place, room)) || Array.Exists(stairs, step => Vector2.Distance(step.ClosestPoint(place), place) < room))
                tree.Object.Destroy();
        }
    }

    static bool IsNear(List<Vector2> path, Vector2 place, float distance)
    {
        for (var i = 1; i < path.Count; i++)
            if (VectorUtility.DistanceToSegment(path[i - 1], path[i], place) < distance) return true;
        return false;
    }
}
