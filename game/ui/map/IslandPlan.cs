namespace Varnhold.Skerrywar.UI;

/// <summary>What the chart shows of an island: how high its ground stands, and what people have built there.</summary>
public sealed class IslandPlan
{
    /// <param name="place">The middle of the house, on the ground.</param>
    /// <param name="ridge">The direction of its ridge, seen from above.</param>
    /// <param name="size">Length, height and width.</param>
    public readonly record struct Building(Vector3 place, Vector2 ridge, Vector3 size);

    /// <summary>Steps up a cliff. On the chart all of them lead up before it, also those that are cut into it.</summary>
    public readonly record struct Flight(Vector3 foot, Vector3 top);

    readonly int[,] storeys;

    public IslandPlan(SavedWave wave)
    {
        storeys = new int[(int)wave.size.X + 1, (int)wave.size.Z + 1];
        foreach (var domino in wave.dominos)
        {
            foreach (var claim in domino.placement.claims) Raise(claim, claim.pos + domino.offset);
            if (domino.placement.house) houses.Add(HouseOf(domino, wave));
            if (domino.placement.sets.Exists(static set => set.cachedName == "Stairs")) stairs.Add(StairsOf(domino, wave));
        }
        highest = storeys.Cast<int>().Max();
        summit = FindSummit();
    }

    public List<Building> houses { get; } = [];

    public List<Flight> stairs { get; } = [];

    /// <summary>Corners of the grid on each side of the island.</summary>
    public (int x, int z) corners => (storeys.GetLength(0), storeys.GetLength(1));

    /// <summary>Storeys of the highest ground.</summary>
    public int highest { get; }

    /// <summary>A high place for a flag, away from the houses.</summary>
    public Vector3 summit { get; }

    /// <summary>How many storeys of ground there are at a corner of the grid; none in the sea and beyond the grid.</summary>
    public int StoreysAt(int x, int z) => x >= 0 && z >= 0 && x < corners.x && z < corners.z ? storeys[x, z] : 0;

    /// <summary>How many there are at a place seen from above. Each corner rules over the ground around it.</summary>
    public int StoreysAt(Vector2 place)
    {
        var corner = (place - PlaceOf(0, 0)).Round();
        return StoreysAt((int)corner.X, (int)corner.Y);
    }

    /// <summary>Where a corner of the grid lies, seen from above: the island's middle is the origin.</summary>
    public Vector2 PlaceOf(float x, float z) => new(x - (corners.x - 1) / 2f, z - (corners.z - 1) / 2f);

    Vector3 FindSummit()
    {
        var places = from x in Enumerable.Range(0, corners.x) from z in Enumerable.Range(0, corners.z)
                     where StoreysAt(x, z) == highest select PlaceOf(x, z);
        var free = places.MaxBy(place => houses.Sum(house => -1 / Vector2.Distance(house.place.ToGround2D(), place)));
        return new(free.X, highest - 1, free.Y);
    }

    void Raise(Claim claim, Vector3 cell)
    {
        for (var i = 0; i < 8; i++)
        {
            if (!claim.cornersInside[i]) continue;
            var corner = (cell + WorldConstants.cubeCornerCells[i]).RoundToInt();
            ref var ground = ref storeys[corner.x, corner.z];
            ground = Math.Max(ground, corner.y + 1);
        }
    }

    static Building HouseOf(SavedModule domino, SavedWave wave)
    {
        var house = domino.orientedModule.module.GetBelow<House>(inactive: true)!;
        var toIsland = Matrix4x4.CreateFromQuaternion(house.Transform.LocalRotation)
            * Matrix4x4.CreateTranslation(house.Transform.LocalPosition) * domino.ToIsland(wave);
        return new(toIsland.TransformPoint(default), toIsland.TransformVector(Vector3.UnitX).ToGround2D(), house.Get<BoxCollider>()!.Size);
    }

    static Flight StairsOf(SavedModule domino, SavedWave wave)
    {
        var toIsland = domino.ToIsland(wave);
        return new(toIsland.TransformPoint(new(0, 0, -0.9f)), toIsland.TransformPoint(new(0, 1, 0.05f)));
    }
}
