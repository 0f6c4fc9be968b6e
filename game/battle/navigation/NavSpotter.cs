namespace Varnhold.Skerrywar;

/// <summary>
/// Puts a spot for a squad on every corner of the island's grid that can be walked on, and colours the ground around them.
/// </summary>
public sealed class NavSpotter : IslandComponent, IIslandFirstEnter, IIslandEnter, IIslandWipe, IIslandDestroyEntered
{
    /// <summary>Lets shaders look for lit spots. It is on while there is one.</summary>
    public const string litKeyword = "_SPOTS_ON";

    /// <summary>How high above the ground the cell lies that a spot colours: the one in which its soldiers stand.</summary>
    static readonly Vector3 breastHeight = new(0, 0.4f, 0);

    /// <summary>How far from a spot the player may point and still mean it.</summary>
    const float pickRadius = 1;

    /// <summary>How quickly the ground takes its colours, a second.</summary>
    const float easing = 20;

    public NavSpot spotTemplate = null!;

    Fake3dTex highlightTexture = null!;
    SceneObject spotContainer = null!;

    /// <summary>The spotter is off until there are spots.</summary>
    public NavSpotter() => Enabled = false;

    /// <summary>The spots of the island, in the order of their index.</summary>
    public List<NavSpot> spots { get; } = [];

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var step = new GenInfo("NavSpotter");
        Enabled = true;
        spotContainer = new("SpotContainer");
        Object.Add(spotContainer);
        var voxelSpace = island.voxelSpace;
        highlightTexture = new((Int3)voxelSpace.voxelGridSize, Colour.Clear, island.texturePool);
        var half = island.size.ToGround2D() / 2;
        foreach (var vertex in island.navigationMesh.vertices)
        {
            var onGrid = vertex.Position2D + half;
            if (Vector2.DistanceSquared(onGrid, onGrid.Round()) > NavigationManager.gridTolerance) continue;
            var spot = spotTemplate.Clone(spotContainer);
            spot.Setup(vertex, this, spots.Count);
            spots.Add(spot);
            spot.highlightTexel =
                highlightTexture.PixelIndex((spot.Transform.Position + breastHeight - voxelSpace.voxelOffset).RoundToInt());
            yield return step;
        }
        for (var i = 0; i < spots.Count; i++)
        {
            for (var j = i + 1; j < spots.Count; j++) NavSpot.TryLink(spots[i], spots[j]);
            yield return step;
        }
        spotContainer.Active = false;
        yield return step;
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        highlightTexture.PublishGlobals("_HighlightTex", "", "");
        yield return new("NavSpotter");
    }

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        highlightTexture.Fill(Colour.Clear);
        Shader.Globals.Switch(litKeyword, false);
        foreach (var spot in spots) spot.shownColour = Colour.Clear;
        yield return default;
    }

    public void OnIslandDestroyEntered(Island island)
    {
        foreach (var spot in spots) spot.Teardown();
        spots.Clear();
        highlightTexture.Release();
        Enabled = false;
    }

    protected override void OnLateUpdate()
    {
        var pixels = highlightTexture.pixels;
        var (changed, isLit) = (false, false);
        var ease = Time.RealDelta * easing;
        foreach (var spot in spots)
        {
            Colour32 colour = spot.shownColour = Colour.Lerp(spot.shownColour, spot.GetHighlightColor(), ease);
            ref var pixel = ref pixels[spot.highlightTexel];
            changed |= pixel != colour;
            isLit |= colour.A > 0;
            pixel = colour;
        }
        if (!changed) return;
        highlightTexture.Upload();
        Shader.Globals.Switch(litKeyword, isLit);
    }

    /// <param name="includeOccupied">Whether spots that another squad holds count too.</param>
    public NavSpot? NearestSpot(Vector3 point, bool includeOccupied)
    {
        NavSpot? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var spot in spots)
        {
            if (!includeOccupied && spot.HasController()) continue;
            var distance = Vector3.DistanceSquared(spot.vertex.position, point);
            if (distance < best) (nearest, best) = (spot, distance);
        }
        return nearest;
    }

    /// <summary>The spot that the player points at. He may mean the ground, or the rock that juts out before it.</summary>
    public NavSpot? SpotAtScreenPoint(Vector2 screenPoint, out RayHit hit)
    {
        var onRock = SpotBelow(screenPoint, GameLayers.voxels.mask, out var rockHit);
        var onGround = SpotBelow(screenPoint, GameLayers.modules.mask, out var groundHit);
        var isRock = onRock is not null
            && (onGround is null || ScreenDistance(onRock, screenPoint) < ScreenDistance(onGround, screenPoint));
        var spot = isRock ? onRock : onGround;
        hit = isRock || onGround is null ? rockHit : groundHit;
        return spot is not null && Vector3.DistanceSquared(spot.Transform.Position, hit.Point) <= pickRadius * pickRadius ? spot : null;
    }

    NavSpot? SpotBelow(Vector2 screenPoint, int layers, out RayHit hit) =>
        Physics.Raycast(LevelCamera.Instance.Camera.ScreenRay(screenPoint), out hit, layers: layers)
            ? NearestSpot(hit.Point, includeOccupied: true)
            : null;

    static float ScreenDistance(NavSpot spot, Vector2 screenPoint) =>
        Vector2.DistanceSquared(LevelCamera.Instance.Camera.WorldToScreen(spot.Transform.Position).XY(), screenPoint);
}
