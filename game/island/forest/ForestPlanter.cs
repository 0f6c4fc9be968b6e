namespace Varnhold.Skerrywar.Forestry;

/// <summary>Covers an island with grass and trees when somebody comes for the first time.</summary>
public sealed class ForestPlanter : IslandComponent, IIslandFirstEnter
{
    /// <summary>What trees spread out above the ground: it keeps the sun off.</summary>
    public readonly List<Box> canopies = [];

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var planted = new SceneObject("temp");
        Object.Add(planted);
        var level = island.levelNode.levelState;
        var year = island.levelNode.campaign!.save.year2;

        foreach (var _ in ForestDef.Generate(island.navigationMesh.vertices, planted.Transform, level.Grasses)) yield return new("Planting grass");
        var inSeason = level.Forestes.Where(forest => forest.IsInSeason(year));
        foreach (var _ in ForestDef.Generate(island.navigationManager.unreachableVertices, planted.Transform, inSeason)) yield return new("Planting trees");

        GetBelow<SpriteMerger>(inactive: true)!.Merge(planted.Transform, SpriteMerger.CleanupMode.none);
        planted.Destroy();
        yield return new("ForestPlanter");
    }
}
