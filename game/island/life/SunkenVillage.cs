namespace Varnhold.Skerrywar;

/// <summary>
/// What is left of a village that the sea has taken: roofs, a steeple and fence posts stand out of the water around an island.
/// </summary>
public sealed class SunkenVillage : IslandComponent, IIslandFirstEnter
{
    /// <summary>Number of the chapter whose land has sunk.</summary>
    const int drownedShore = 8;

    const int most = 6, attempts = 150;

    /// <summary>
    /// How far the village keeps from the shore and from its own parts, and how far out it is seen before the fog takes it.
    /// </summary>
    const float fromShore = 0.55f, apart = 0.9f, farthest = 1.5f;

    /// <summary>Half the width of the water that ships need on their way to a beach.</summary>
    const float fairway = 0.65f;

    /// <summary>How far a building leans, in degrees.</summary>
    const float lean = 9;

    /// <summary>The pieces, the most important first. They stand in water at the height 0. Set by the scene.</summary>
    public Mesh[] pieces = [];

    public MeshRenderer village = null!;

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        Object.Active = island.levelNode.levelState.chapter == drownedShore;
        if (!Object.Active) yield break;
        var (mesh, chance) = (new Mesh { Name = "Sunken village" }, new Chance(island.levelNode.levelState.seed1));
        var (half, shore, taken) = (island.size.ToGround2D() / 2, island.beaches.LandingSpots(0.5f), new List<Vector2>());
        for (var i = 0; i < attempts && taken.Count < most; i++)
        {
            var place = chance.OnUnitCircle() * (half + new Vector2(farthest)) * chance.Float(0.7f, 1);
            yield return new("Sunken village");
            if (taken.Exists(other => Vector2.Distance(other, place) < apart) || !IceFloes.IsOpenWater(place, island.voxelSpace, fromShore)
                || shore.Exists(spot => IsInTheWay(place, spot))) continue;
            var turn = Maths.Euler(chance.Float(-lean, lean), chance.Float(0, 360), chance.Float(-lean, lean));
            mesh.Append(pieces[taken.Count % pieces.Length],
                Matrix4x4.CreateFromQuaternion(turn)
                    * Matrix4x4.CreateTranslation(place.FromGround2D() with { Y = WorldConstants.waterLevel }));
            taken.Add(place);
        }
        village.Mesh = mesh;
    }

    /// <summary>Whether ships would sail through a place on their way to a landing.</summary>
    static bool IsInTheWay(Vector2 place, in LandingSpot spot)
    {
        var landing = spot.position.worldPosition;
        var seaward = (spot.seaDirection + 0.3f * landing.Normalised()).ToGround2D().Normalised();
        var way = place - landing.ToGround2D();
        var along = Vector2.Dot(way, seaward);
        return along > 0 && (way - seaward * along).Length() < fairway;
    }
}
