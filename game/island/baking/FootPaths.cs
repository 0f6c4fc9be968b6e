namespace Varnhold.Skerrywar;

/// <summary>Where people have walked on an island: from house to house, up the stairs and down to a beach.</summary>
/// <remarks>
/// Paths run between the cells, where no house stands in the way: from corner to corner of the grid, while the ground stays
/// level.
/// </remarks>
sealed class FootPaths
{
    const int water = -1;

    readonly record struct Place(Vector2 point, int storey);

    readonly List<Place> places = [];
    readonly List<(int to, float length)>[] ways;

    public FootPaths(VoxelSpace space, SavedWave wave)
    {
        var (width, depth) = ((int)space.voxelGridSize.X, (int)space.voxelGridSize.Z);
        for (var z = 0; z < depth; z++)
            for (var x = 0; x < width; x++) places.Add(new(new(x + space.voxelOffset.X, z + space.voxelOffset.Z), Storey(space, x, z)));
        var corners = places.Count;
        AddStairs(wave);

        ways = new List<(int, float)>[places.Count];
        for (var i = 0; i < ways.Length; i++) ways[i] = [];
        for (var i = 0; i < corners; i++)
        {
            if (i % width < width - 1) Link(i, i + 1);
            if (i + width < corners) Link(i, i + width);
        }
        for (var i = corners; i < places.Count; i += 2)
        {
            Join(i, i + 1);
            for (var j = 0; j < corners; j++)
                for (var end = i; end <= i + 1; end++)
                    if (Vector2.Distance(places[j].point, places[end].point) < 0.8f) Link(j, end);
        }

        void Link(int a, int b)
        {
            if (places[a].storey == places[b].storey && places[a].storey != water) Join(a, b);
        }

        void Join(int a, int b)
        {
            var length = Vector2.Distance(places[a].point, places[b].point);
            ways[a].Add((b, length));
            ways[b].Add((a, length));
        }
    }

    /// <summary>How high the ground stands at a corner of the grid.</summary>
    static int Storey(VoxelSpace space, int x, int z)
    {
        var storey = water;
        while (storey + 1 < space.voxelGridSize.Y && space.GetVoxel(new(x, storey + 1, z)).IsFull) storey++;
        return storey;
    }

    /// <summary>Adds both ends of each module that one can walk through on two storeys.</summary>
    void AddStairs(SavedWave wave)
    {
        foreach (var domino in wave.dominos)
        {
            Claim? low = null, high = null;
            foreach (var claim in domino.placement.claims)
            {
                if (!claim.anyNavigable) continue;
                if (low is null || claim.pos.y < low.pos.y) low = claim;
                if (high is null || claim.pos.y > high.pos.y) high = claim;
            }
            if (low is null || low.pos.y == high!.pos.y) continue;
            Add(low);
            Add(high);

            void Add(Claim claim)
            {
                var middle = wave.module2World.TransformPoint(claim.pos + domino.offset);
                places.Add(new(new(middle.X, middle.Z), (int)middle.Y));
            }
        }
    }

    public static IEnumerable<List<Vector2>> On(Island island) => new FootPaths(island.voxelSpace, island.savedWave!)
        .Join([.. island.Object.AllBelow<House>().Select(static house => house.Transform.TransformPoint(house.doorPoint))])
        .Select(Wander);

    /// <summary>Bends a way as people walk it: in curves round the corners, and straying a little.</summary>
    static List<Vector2> Wander(List<Vector2> way)
    {
        for (var i = 0; i < way.Count; i++)
            way[i] += new Vector2(Noise.At(way[i].X * 1.3f + 0.4f, way[i].Y * 1.3f) - 0.5f,
                Noise.At(way[i].Y * 1.3f + 0.4f, way[i].X * 1.3f + 9) - 0.5f) * 0.5f;
        for (var round = 0; round < 3; round++)
        {
            var soft = new List<Vector2> { way[0] };
            for (var i = 1; i < way.Count; i++)
            {
                soft.Add(Maths.Lerp(way[i - 1], way[i], 0.25f));
                soft.Add(Maths.Lerp(way[i - 1], way[i], 0.75f));
            }
            soft.Add(way[^1]);
            way = soft;
        }
        return way;
    }

    /// <summary>Finds the way from each door to the nearest path that is there already, or to a beach.</summary>
    public IEnumerable<List<Vector2>> Join(IReadOnlyList<Vector3> doors)
    {
        var known = new HashSet<int>();
        foreach (var door in doors)
        {
            var start = Nearest(door);
            if (start < 0) continue;
            var way = Route(start, place => known.Contains(place) || IsBeach(place));
            if (way.Count == 0) continue;
            known.UnionWith(way);
            yield return [new(door.X, door.Z), .. way.Select(place => places[place].point)];
        }
    }

    /// <summary>Whether a place lies next to the water, on the lowest storey.</summary>
    bool IsBeach(int place)
    {
        if (places[place].storey != 0) return false;
        return places.Exists(other => other.storey == water && Vector2.DistanceSquared(other.point, places[place].point) < 1.1f);
    }

    int Nearest(Vector3 door)
    {
        var (best, nearest) = (-1, 1.2f);
        for (var i = 0; i < places.Count; i++)
        {
            var way = Vector2.Distance(places[i].point, new(door.X, door.Z));
            if (places[i].storey == Maths.Round(door.Y) && way < nearest) (best, nearest) = (i, way);
        }
        return best;
    }

    /// <summary>The shortest way to any place that is wanted; empty if there is none.</summary>
    List<int> Route(int start, Predicate<int> isWanted)
    {
        var from = new Dictionary<int, int> { [start] = start };
        var lengths = new Dictionary<int, float> { [start] = 0 };
        var next = new PriorityQueue<int, float>([(start, 0)]);
        while (next.TryDequeue(out var at, out var length))
        {
            if (isWanted(at))
            {
                List<int> route = [at];
                while (at != start) route.Add(at = from[at]);
                route.Reverse();
                return route;
            }
            if (length > lengths[at]) continue;
            foreach (var (to, step) in ways[at])
            {
                if (lengths.TryGetValue(to, out var known) && known <= length + step) continue;
                lengths[to] = length + step;
                from[to] = at;
                next.Enqueue(to, length + step);
            }
        }
        return [];
    }
}
