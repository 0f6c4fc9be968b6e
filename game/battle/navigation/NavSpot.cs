namespace Varnhold.Skerrywar;

/// <summary>A place of the island on which one squad can stand.</summary>
/// <remarks>
/// Its neighbours stand around it, numbered clockwise as seen from above. Number d holds the one from which this spot
/// lies in direction d, and 0 is north (+z): so number 0 is the neighbour to the south.
/// </remarks>
public sealed class NavSpot : Component, IPathTarget
{
    /// <summary>Colours the spot on the ground.</summary>
    public interface IHighlight
    {
        /// <summary>The colour; its opacity is the highlight's strength.</summary>
        Colour highlightColor { get; }
    }

    const int directions = 8;

    /// <summary>The most that neighbours are apart, on each side and in height.</summary>
    const float furthest = 1.2f, steepest = 0.7f;

    readonly WeakRef<NavSpotController> controller = new();
    readonly List<IHighlight> highlights = [];
    readonly NavSpot?[] neighbours = new NavSpot?[directions];
    Mesh? footprint;

    /// <summary>The renderers that draw the spot's footprint, where the template has any.</summary>
    public MeshRenderer[] meshFilters = [];

    public NavSpotter navSpotter { get; private set; } = null!;

    /// <summary>The spot's place among those of the island.</summary>
    public int index { get; private set; }

    /// <summary>Its pixel in the texture by which the spots are coloured.</summary>
    [NotCloned] public int highlightTexel;

    /// <summary>The colour that the ground shows. It follows <see cref="GetHighlightColor"/> softly.</summary>
    [NotCloned] public Colour shownColour;

    public NavVertex vertex { get; private set; } = null!;

    public NavPos navPos { get; private set; }

    /// <summary>Where soldiers who stand here look: level, out to the sea.</summary>
    public Vector3 facing { get; private set; }

    public DistanceField distanceField { get; private set; } = null!;

    /// <summary>The ground that belongs to the spot, whose middle is the spot itself.</summary>
    public Mesh? footprintMesh => footprint;

    /// <summary>The box around the footprint, in the world.</summary>
    public Box footprintBounds { get; private set; }

    public Box endPointBounds => footprintBounds;

    public Vector3 endPointPosition => Transform.Position;

    public Mesh? endPointMesh => footprint;

    public float GetDistanceFrom(NavPos place) => distanceField.SampleDistance(place);

    public void SampleDistanceDir(NavPos place, out Vector3 direction, out float distance) =>
        distanceField.Sample(place, out direction, out distance);

    /// <summary>Which of the eight directions a way on the ground is nearest to.</summary>
    public static int DirectionIndex(Vector3 way) => (Maths.Round(MathF.Atan2(way.X, way.Z) * 4 / MathF.PI) + directions) % directions;

    public NavSpot? GetNeighbour(int direction) => neighbours[direction];

    public bool IsBeside(NavSpot other) => Array.IndexOf(neighbours, other) >= 0;

    /// <summary>Gets the spot ready on its vertex. Called by the spotter, once.</summary>
    public void Setup(NavVertex vertex, NavSpotter spotter, int index)
    {
        (this.vertex, navSpotter, this.index) = (vertex, spotter, index);
        var place = new NavPos(vertex);
        navPos = place;
        var ground = vertex.Mesh!;
        distanceField = new(ground, vertex.index, "NavSpot");
        Transform.Position = place.worldPosition;
        facing = FindFacing(ground.island!);
        Enabled = false;
        BuildFootprint(ground.island!);
    }

    /// <summary>Where soldiers look: down the slope, out from the middle of the island, and away from rocks.</summary>
    Vector3 FindFacing(Island island)
    {
        var open = island.voxelSpace.GetNormalLinear(vertex.position);
        var way = (vertex.normal.Flatten() + Transform.Position / island.size.X + new Vector3(open.X, open.Y, open.Z))
            .Flatten().Normalised();
        return way.Equals(Vector3.Zero) ? Vector3.UnitZ : way;
    }

    void BuildFootprint(Island island)
    {
        var mesh = island.meshPool.Get();
        mesh.Name = "Footprint";
        NavSpotFootprint.Build(navPos, mesh);
        footprint = mesh;
        footprintBounds = mesh.Bounds with { Centre = mesh.Bounds.Centre + Transform.Position };
        foreach (var renderer in meshFilters) renderer.Mesh = mesh;
        Object.Add(new BoxCollider { Centre = mesh.Bounds.Centre, Size = mesh.Bounds.Size + new Vector3(0.1f) });
    }

    /// <summary>Makes two spots neighbours if they stand side by side and one can walk straight from one to the other.</summary>
    public static void TryLink(NavSpot a, NavSpot b)
    {
        var way = a.vertex.position - b.vertex.position;
        if (Math.Abs(way.Y) > steepest || Math.Abs(way.X) > furthest || Math.Abs(way.Z) > furthest || !a.navPos.TriCast(b.navPos)) return;
        var direction = DirectionIndex(way);
        a.neighbours[direction] = b;
        b.neighbours[(direction + directions / 2) % directions] = a;
    }

    /// <summary>Whether one comes from one spot to the other by always going on in the same direction.</summary>
    public static bool IsInLine(NavSpot a, NavSpot b)
    {
        var direction = DirectionIndex(a.vertex.position - b.vertex.position);
        for (var at = a.neighbours[direction]; at is not null; at = at.neighbours[direction])
            if (at == b) return true;
        return false;
    }

    public void AddHighlight(IHighlight source)
    {
        if (!highlights.Contains(source)) highlights.Add(source);
    }

    public bool RemoveHighlight(IHighlight source) => highlights.Remove(source);

    /// <summary>All highlights of the spot, one laid over the other.</summary>
    public Colour GetHighlightColor()
    {
        var blend = Colour.Clear;
        foreach (var source in highlights)
        {
            var colour = source.highlightColor;
            blend = Colour.Lerp(blend, colour.WithAlpha(1), colour.A);
        }
        return blend;
    }

    /// <summary>The controller of the squad that holds the spot.</summary>
    public NavSpotController? GetController() => controller.Target;

    public bool HasController() => controller.IsAlive;

    public void SetController(NavSpotController? value) => controller.Target = value;

    /// <summary>The spot that is nearest to a point, on the island where the player is. Null if there is none, or none is free.</summary>
    public static NavSpot? FindNearest(Vector3 point, bool includeOccupied) => CurrentSpotter?.NearestSpot(point, includeOccupied);

    /// <summary>The spot below a point of the screen.</summary>
    public static NavSpot? FindAtScreenPoint(Vector2 screenPoint) => CurrentSpotter?.SpotAtScreenPoint(screenPoint, out _);

    static NavSpotter? CurrentSpotter => NavigationMesh.Current?.island?.navSpotter;

    /// <summary>Lets go of everything that the spot holds, before its island goes.</summary>
    public void Teardown()
    {
        navSpotter.island!.meshPool.Return(ref footprint);
        highlights.Clear();
        Array.Clear(neighbours);
        Object.Destroy();
    }
}
