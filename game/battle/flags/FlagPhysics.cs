using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar.Flag;

/// <summary>Lets the wind carry points away from a flag's pole, along which <see cref="FlagMesh"/> lays the cloth.</summary>
/// <remarks>The wind is asked for one point in each frame. All points move in every frame, and stay level.</remarks>
public sealed class FlagPhysics : AgentComponent
{
    /// <summary>A point of the cloth, in the world.</summary>
    public struct FlagPoint(Transform pole)
    {
        /// <summary>The upward direction of the pole when the point left it.</summary>
        public Vector3 up = pole.Up;

        public Vector3 position = pole.Position;
        public Vector3 velocity;

        /// <summary>A number from −1 to 1 by which the points flutter differently.</summary>
        public float phase = Chance.Main.Float(-1, 1);

        public double birthTime = Time.Now;
    }

    /// <summary>Squared distance from the pole at which the next point leaves it.</summary>
    const float gap = 0.04f;

    /// <summary>
    /// Shares of the wind's strength: how much it turns the cloth to the camera, how much the cloth flutters, and how much it goes around a
    /// house.
    /// </summary>
    const float towardsCamera = 0.4f, flutter = 0.5f, sidestep = 0.3f;

    /// <summary>Added to a point's phase, so that most points pass a house on the side where they are.</summary>
    const float nearSide = 0.5f;

    static readonly Vector3 roomAroundHouses = new(0.2f, 0.3f, 0.2f);

    /// <summary>Length of the cloth, in units.</summary>
    public float length = 1;

    /// <summary>The least wind that moves the cloth, so that it never hangs quite still.</summary>
    public float minWind = 0.5f;

    Island? island;
    Vector3 cameraRight;
    Box? houseBox;

    /// <summary>The point that asks for the wind in this frame.</summary>
    int index;

    /// <summary>The points of the cloth, from the pole on. There is room for as many as a flag in a strong wind has.</summary>
    public List<FlagPoint> points { get; } = new(16);

    protected override void Setup() => island = GetAgent()!.faction.island;

    /// <summary>The flag may come back somewhere else, so it starts anew.</summary>
    protected override void OnDisable() => points.Clear();

    protected override void OnLateUpdate()
    {
        if (island is null) return;
        if (++index >= points.Count) BeginRound();
        var all = CollectionsMarshal.AsSpan(points);
        all[index].velocity = VelocityOf(all[index], island);
        foreach (ref var point in all) point.position += point.velocity * Time.Delta;
    }

    void BeginRound()
    {
        index = 0;
        if (points.Count == 0) points.Add(new(Transform));
        if (LevelCamera.HasInstance) cameraRight = LevelCamera.Instance.Transform.Right;
        if (Vector3.DistanceSquared(points[0].position, Transform.Position) > gap) EmitPoint();
        houseBox = NearestHouse();
    }

    void EmitPoint()
    {
        points.Insert(0, new(Transform));
        var sum = 0f;
        for (var i = 1; i < points.Count; i++)
        {
            sum += Vector3.Distance(points[i - 1].position, points[i].position);
            if (sum <= length) continue;
            points.RemoveRange(i + 1, points.Count - i - 1);
            return;
        }
    }

    Box? NearestHouse()
    {
        House? nearest = null;
        var best = float.MaxValue;
        foreach (var house in island!.village.houses)
        {
            var distance = Vector3.DistanceSquared(house.Transform.Position, Transform.Position);
            if (distance < best) (nearest, best) = (house, distance);
        }
        return nearest is null ? null : nearest.worldBounds with { HalfSize = nearest.worldBounds.HalfSize + roomAroundHouses };
    }

    Vector3 VelocityOf(in FlagPoint point, Island island)
    {
        var blowing = island.wind.SampleWind(point.position);
        var wind = blowing.MinMagnitude(minWind);
        var strength = wind.Length();
        var side = Vector3.Dot(wind, cameraRight) >= 0 ? 1 : -1;
        var way = wind + cameraRight * (side * strength * towardsCamera) + new Vector3(wind.Z, 0, -wind.X) * (point.phase * flutter);
        var open = island.voxelSpace.GetNormalLinear(point.position);
        way = way.ClipAgainst(new Vector3(open.X, open.Y, open.Z), 1 - open.W).Flatten();
        return houseBox is { } house ? AroundHouse(house, point, blowing, wind, strength, way) : way;
    }

    static Vector3 AroundHouse(Box house, in FlagPoint point, Vector3 blowing, Vector3 wind, float strength, Vector3 way)
    {
        var upwind = new Box(house.Centre - blowing * 0.1f, house.HalfSize + blowing * 0.05f);
        var inward = (upwind.Centre - point.position).Flatten();
        if (!upwind.Contains(point.position) || Vector3.Dot(inward, way) <= 0) return way;
        var depth = Math.Clamp((1 - Math.Max(Math.Abs(inward.X / house.HalfSize.X), Math.Abs(inward.Z / house.HalfSize.Z))) * 2, 0, 1);
        var past = Math.Abs(wind.X) < Math.Abs(wind.Z)
            ? new Vector3(Sign(way.X), 0, (point.phase + nearSide) * Sign(-inward.Z) * sidestep)
            : new Vector3((point.phase + nearSide) * Sign(-inward.X) * sidestep, 0, Sign(way.Z));
        return Maths.Lerp(way, past * strength, depth);

        static int Sign(float value) => value < 0 ? -1 : 1;
    }
}
