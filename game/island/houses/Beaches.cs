namespace Varnhold.Skerrywar;

/// <summary>Finds where ships can land. An island with too little room for its raids is of no use.</summary>
public sealed class Beaches : IslandComponent, IIslandProcessor
{
    /// <summary>The distance between the places that are tried out.</summary>
    const float testSpacing = 0.5f;

    /// <summary>All shores, those of ponds too.</summary>
    public readonly List<Beach> beaches = [];

    /// <summary>How much shore there is, and how much of it can be reached from the sea.</summary>
    public float potentialBeach { get; private set; }
    public float validBeach { get; private set; }

    public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
    {
        var shore = new List<NavVertex>();
        foreach (var vertex in island.navigationMesh.vertices)
        {
            if (!vertex.isBorder) continue;
            if (vertex.halfEdges.Exists(static h => h.edge.IsSubmergedCliff)) shore.Add(vertex);
            yield return new("Constructing beach");
        }
        var candidates = shore.ToHashSet();
        foreach (var vertex in shore)
        {
            if (!candidates.Contains(vertex)) continue;
            var beach = new Beach(vertex, candidates, island.village);
            potentialBeach += beach.length;
            beaches.Add(beach);
            yield return new("Constructing beach");
        }
        if (potentialBeach < island.minimumBeach) yield return new("Not enough potential beach!", GenInfo.InterruptMode.broken);

        foreach (var spot in LandingSpots(testSpacing))
        {
            if (HasClearApproach(spot.position, spot.seaDirection, 0.1f)) validBeach += testSpacing;
            yield return new("Validating beach");
        }
        if (validBeach < island.minimumBeach) yield return new("Not enough beach!", GenInfo.InterruptMode.broken);
    }

    public List<LandingSpot> LandingSpots(float spacing) =>
        [.. beaches.Where(static beach => !beach.puddle).SelectMany(beach => beach.SampleSpots(spacing))];

    /// <summary>Whether something of this width gets in straight from the open sea.</summary>
    public static bool HasClearApproach(NavPos place, Vector3 direction, float radius)
    {
        const float open = 100, ashore = 0.2f;
        var outwards = direction.Flatten().Normalised();
        return !Physics.SphereCast(place.worldPosition + outwards * open, radius,
            -outwards, out _, open - radius - ashore, GameLayers.modules.mask);
    }
}
