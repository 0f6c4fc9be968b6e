namespace Varnhold.Skerrywar;

// How the wind is worked out. The air is a net of voxels with room in them. Where it can't get on, pressure grows and leads it around.
public sealed partial class Wind
{
    /// <summary>
    /// After so many iterations the air counts as at rest. On some islands it never quite is, but nobody sees the difference.
    /// </summary>
    const int mostIterations = 1000;

    const float restingChange = 0.02f;

    static readonly Vector3[] candidateDirections = [Vector3.UnitZ, Vector3.UnitX, -Vector3.UnitZ, -Vector3.UnitX];

    /// <summary>Half of a voxel's neighbours on the same level. The others are joined to it from their side.</summary>
    static readonly Int3[] neighbours = [new(0, 0, 1), new(1, 0, -1), new(1, 0, 0), new(1, 0, 1)];

    sealed class WindNode(Voxel voxel)
    {
        public readonly Int3 cell = voxel.pos;
        public readonly float fill = voxel.fill;
        public float pressure = 1 - voxel.fill;
        public float pendingChange;
        public Vector3 velocity;
    }

    sealed class WindEdge(WindNode from, WindNode to, Int3 offset)
    {
        public readonly WindNode from = from, to = to;
        public readonly float length = ((Vector3)offset).Length();
        public readonly Vector3 direction = ((Vector3)offset).Normalised();

        /// <summary>The air that flows from one end to the other; below zero it flows back.</summary>
        public float flow;

        public float openness = 1;

        /// <summary>
        /// Whether the edge leads from one border of the grid to the opposite one. The wind comes in there, always as strong.
        /// </summary>
        public bool wraps;
    }

    WindNode?[] nodeGrid = [];
    List<WindNode> nodes = [];
    List<WindEdge> edges = [];

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        windDirection = ChooseWindDirection(island.village);
        foreach (var _ in BuildGraph(island)) yield return new("Creating wind space");
        foreach (var _ in Simulate()) yield return new("Simulating Wind");
        WriteVelocityField();
        (nodeGrid, nodes, edges) = ([], [], []);
        yield return new("Wind");
    }

    /// <summary>The direction of the wind in which the houses are best sheltered.</summary>
    static Vector3 ChooseWindDirection(Village village)
    {
        const float reach = 10, width = 0.2f;
        var (best, result) = (float.MinValue, Vector3.Zero);
        foreach (var direction in candidateDirections)
        {
            var score = 0f;
            foreach (var house in village.houses)
                if (Physics.SphereCast(house.smokePoint, width, direction, out var hit, reach, GameLayers.voxels.mask))
                    score += Math.Max(0, reach - hit.Distance);
            if (score > best) (best, result) = (score, direction);
        }
        return result;
    }

    IEnumerable<GenInfo> BuildGraph(Island island)
    {
        var space = island.voxelSpace;
        gridSize = space.voxelGridSize;
        origin = space.voxelOffset;
        windTexture = new((Int3)gridSize, new(0.5f, 0.5f, 0.5f), island.texturePool);
        var radius = island.fog.outerRadius;
        tex2World = Matrix4x4.CreateScale(2 * radius, gridSize.Y + 2, 2 * radius) * Matrix4x4.CreateTranslation(-radius, -0.5f, -radius);
        Matrix4x4.Invert(tex2World, out var inverse);
        world2Tex = inverse;

        nodeGrid = Array.ConvertAll(space.voxels, voxel => voxel.fill < 1 ? new WindNode(voxel) : null);
        foreach (var node in nodeGrid)
        {
            if (node is null) continue;
            nodes.Add(node);
            foreach (var offset in neighbours) Join(node, offset, space);
            yield return default;
        }
    }

    void Join(WindNode node, Int3 offset, VoxelSpace space)
    {
        var size = (Int3)gridSize;
        var place = node.cell + offset;
        var wrapped = new Int3((place.x + size.x) % size.x, place.y, (place.z + size.z) % size.z);
        if (nodeGrid[VectorUtility.FlatIndex(wrapped, size)] is not { } other) return;
        Vector3 start = node.cell + origin, way = offset;
        // Between two voxels that are both partly filled, only a house can close the way.
        if (node.fill > 0 && other.fill > 0 && Physics.Raycast(start, way, out _, way.Length() / 2, GameLayers.houses.mask)) return;
        var edge = new WindEdge(node, other, offset) { wraps = wrapped != place };
        if (!edge.wraps) edge.openness = 1 - space.GetFillLinear(start + way / 2);
        edges.Add(edge);
    }

    IEnumerable<GenInfo> Simulate()
    {
        foreach (var edge in edges)
            edge.flow = Maths.Lerp(0.5f, 1.5f, edge.from.cell.y / gridSize.Y) * Vector3.Dot(edge.direction, windDirection) * 0.5f;
        var change = 1f;
        for (var iteration = 0; change > restingChange && iteration < mostIterations; iteration++)
        {
            var rate = VectorUtility.Remap(iteration, 0, 500, 0.5f, 0.2f);
            foreach (var edge in edges)
            {
                if (edge.wraps) continue;
                var push = edge.from.fill + edge.from.pressure - edge.to.fill - edge.to.pressure;
                edge.flow = edge.flow * 0.99f + push * edge.openness / edge.length * rate;
            }
            yield return default;
            foreach (var edge in edges)
            {
                edge.from.pendingChange -= edge.flow;
                edge.to.pendingChange += edge.flow;
            }
            yield return default;
            change = 0;
            foreach (var node in nodes)
            {
                change = Math.Max(change, node.pendingChange);
                node.pressure += node.pendingChange * rate;
                node.pendingChange = 0;
            }
            yield return default;
        }
        // Each voxel gets the wind that leaves it.
        foreach (var edge in edges) (edge.flow > 0 ? edge.from : edge.to).velocity += edge.direction * edge.flow * edge.openness;
        yield return default;
    }
}
