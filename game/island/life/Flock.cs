namespace Varnhold.Skerrywar;

/// <summary>Lets a few sheep graze on a meadow, out of the way of squads.</summary>
public sealed class Flock : IslandComponent, IIslandFirstEnter
{
    const int mostSheep = 4, tries = 200;

    /// <summary>How far the sheep are from each other, at least and at most.</summary>
    const float apart = 0.35f, together = 1.9f;

    const float fromSquad = 0.42f, fromHouse = 0.7f, fromEdge = 0.26f;

    /// <summary>The lowest height of a meadow. Sand lies lower.</summary>
    const float lowestMeadow = 0.5f;

    /// <summary>The template of the sheep.</summary>
    public Sheep sheep = null!;

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var vertices = island.navigationMesh.vertices;
        var flock = new List<Vector3>();
        Vector3[] gardens = [.. ForestPlanter.CellsInUse(island.savedWave!)];
        for (var i = 0; i < tries && flock.Count < mostSheep; i++)
        {
            var place = vertices[Chance.Main.Int(vertices.Length)].PointAround(Chance.Main.Float(), Chance.Main.Float(0.7f, 1));
            if (!IsQuiet(place, island) || Array.Exists(gardens, cell => ForestPlanter.IsInCell(place.worldPosition, cell))) continue;
            if (!flock.TrueForAll(other => Vector3.Distance(other, place.worldPosition) is > apart and < together)) continue;
            flock.Add(place.worldPosition);
            var added = sheep.Clone(Object);
            added.Transform.Position = place.worldPosition;
            added.Object.Active = true;
            yield return new("Sheep");
        }
    }

    static bool IsQuiet(NavPos place, Island island) =>
        place.worldPosition.Y > lowestMeadow && place.edgeDistance > fromEdge && place.triangle!.Normal.Y > 0.98f
        && ForestDef.FromNearestSquad(place.worldPosition.ToGround2D(), island).Length() > fromSquad
        && island.village.DistanceToNearestHouse(place) > fromHouse;
}
