using System.Globalization;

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

    IslandPlan(int[,] storeys, IEnumerable<Building> houses, IEnumerable<Flight> stairs)
    {
        (this.storeys, this.houses, this.stairs) = (storeys, [.. houses], [.. stairs]);
        highest = storeys.Cast<int>().Max();
        summit = FindSummit();
    }

    /// <summary>A round island without anything on it.</summary>
    public static IslandPlan Flat(int width)
    {
        var storeys = new int[width + 1, width + 1];
        for (var x = 0; x <= width; x++)
            for (var z = 0; z <= width; z++)
                storeys[x, z] = new Vector2(x - width / 2f, z - width / 2f).Length() < Math.Max(width / 2f, 1) ? 1 : 0;
        return new(storeys, [], []);
    }

    /// <summary>The plan as text: the ground row by row, a digit for each corner; the houses; the stairs.</summary>
    public string[] Cells =>
    [
        string.Join('/', Enumerable.Range(0, corners.x).Select(x =>
            string.Concat(Enumerable.Range(0, corners.z).Select(z => storeys[x, z])))),
        string.Join(';', houses.Select(static house => Write(house.place, house.ridge.WithZ(), house.size))),
        string.Join(';', stairs.Select(static flight => Write(flight.foot, flight.top))),
    ];

    /// <summary>Reads what <see cref="Cells"/> has given.</summary>
    public static IslandPlan Parse(string[] cells)
    {
        var rows = cells[0].Split('/');
        var storeys = new int[rows.Length, rows[0].Length];
        for (var x = 0; x < rows.Length; x++)
            for (var z = 0; z < rows[0].Length; z++) storeys[x, z] = rows[x][z] - '0';
        return new(storeys, Read(cells[1]).Select(static points => new Building(points[0], points[1].XY(), points[2])),
            Read(cells[2]).Select(static points => new Flight(points[0], points[1])));
    }

    static string Write(params ReadOnlySpan<Vector3> points)
    {
        var text = new List<string>();
        foreach (var point in points)
            text.Add(string.Create(CultureInfo.InvariantCulture, $"{point.X:0.##},{point.Y:0.##},{point.Z:0.##}"));
        return string.Join(' ', text);
    }

    static IEnumerable<Vector3[]> Read(string cell) => cell.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(static thing =>
        Array.ConvertAll(thing.Split(' '), static point =>
            Array.ConvertAll(point.Split(','), static number => float.Parse(number, CultureInfo.InvariantCulture)) is [var x, var y, var z]
                ? new Vector3(x, y, z) : throw new FormatException($"\"{point}\" is no point")));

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
        var places = from x in Enumerable.Range(0, corners.x)
                     from z in Enumerable.Range(0, corners.z)
                     where StoreysAt(x, z) == highest
                     select PlaceOf(x, z);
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
