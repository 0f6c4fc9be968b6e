namespace Varnhold.Skerrywar;

/// <summary>Keeps the view on the island: not too near, not too far, and no higher or lower than there is something to see.</summary>
/// <remarks>
/// Heights are measured as they appear. A thing away from the island's axis rises and sinks in the picture while the camera turns, so the
/// limits are those that hold for every yaw.
/// </remarks>
public sealed class CameraLimiter : LevelCameraComponent
{
    [ByValue]
    public sealed class Settings
    {
        /// <summary>Width of the view, in units: at least and at most.</summary>
        public float orthoWidthMin = 7.5f, orthoWidthMax = 12;
    }

    /// <summary>Where the view begins, as a share of the island's apparent height.</summary>
    const float firstHeight = 0.6f;

    const float firstYaw = 45;

    public PlatformVariantSettings<Settings> platformSettings = new();

    /// <summary>The least width that the end of a battle shows.</summary>
    public float FitWidth { get; set; }

    /// <summary>The width of the island with all its fog.</summary>
    public float islandMaxWidth { get; private set; }

    /// <summary>
    /// Where the view was before it got so wide that the limits moved it, and where they moved it to. As the view narrows it comes back,
    /// unless the player has moved it meanwhile.
    /// </summary>
    float? heightBefore, limitedHeight;

    float terrainLow, terrainHigh, houseHigh, bottom, top;

    public float MinWidth => platformSettings.CurrentSettings.orthoWidthMin;

    public float MaxWidth => Math.Max(islandMaxWidth, platformSettings.CurrentSettings.orthoWidthMax);

    /// <summary>The way from the island's lowest to its highest apparent height.</summary>
    /// <param name="mode">1 counts the roofs of the houses, too.</param>
    public float GetHeightRange(int mode, out float low, out float high)
    {
        low = terrainLow;
        high = mode == 1 ? Math.Max(terrainHigh, houseHigh) : terrainHigh;
        return high - low;
    }

    protected override void OnIslandSetup()
    {
        var island = CurrentIsland!;
        var fogRadius = island.fog.outerRadius;
        heightBefore = limitedHeight = null;
        MeasureIsland(island, fogRadius);
        islandMaxWidth = 2 * fogRadius;
        FitWidth = MathF.Sqrt(island.size.X * island.size.Z);
        camera.PanPosition = new(0, Maths.Lerp(terrainLow, terrainHigh, firstHeight), 0);
        camera.Yaw = firstYaw;
    }

    void MeasureIsland(Island island, float fogRadius)
    {
        var slope = MathF.Tan(camera.GetPitch() * Maths.DegreesToRadians);
        terrainLow = terrainHigh = houseHigh = 0;
        foreach (var collider in island.GetBelow<VoxelColliders>(inactive: true)?.colliders ?? [])
        {
            var (centre, half) = collider.Bounds;
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 1), (-1, 1), (-1, -1), (1, -1)])
            {
                var corner = centre + half * new Vector3(x, 1, z);
                var sway = corner.GroundLength() * slope;
                terrainLow = Math.Min(terrainLow, corner.Y - sway);
                terrainHigh = Math.Max(terrainHigh, corner.Y + sway);
            }
        }
        foreach (var house in island.village.houses)
        {
            var roof = house.worldBounds.Centre + Vector3.UnitY * house.worldBounds.HalfSize.Y;
            houseHigh = Math.Max(houseHigh, roof.Y + roof.GroundLength() * slope);
        }
        var seaRingHeight = fogRadius * slope;
        bottom = Math.Min(-seaRingHeight, terrainLow);
        top = Math.Max(seaRingHeight, Math.Max(terrainHigh, houseHigh));
    }

    protected override void OnLateUpdate()
    {
        if (!camera.HasPicture) return;
        camera.SetViewWidth(Math.Clamp(camera.GetViewWidth(), MinWidth, MaxWidth));
        if (camera.HeightLocked) return;
        var (lowest, highest) = HeightLimits;
        var place = camera.PanPosition;
        var wanted = place.Y == limitedHeight ? heightBefore!.Value : place.Y;
        var height = Math.Clamp(wanted, lowest, highest);
        camera.PanPosition = place with { Y = height };
        heightBefore = height == wanted ? null : wanted;
        limitedHeight = height == wanted ? null : camera.PanPosition.Y;
    }

    /// <summary>
    /// The lowest and highest place of the view: the ends of the island get as far as those of the frame. An island smaller than the frame
    /// stands on its lower edge.
    /// </summary>
    public (float Lowest, float Highest) HeightLimits
    {
        get
        {
            var seen = camera.ViewHeight * WorldConstants.viewStretch;
            var frame = camera.DefaultScreenRect;
            var beyond = top - bottom - seen * frame.Height;
            var lowest = bottom + seen * (0.5f - frame.Min.Y);
            return (lowest, lowest + Math.Max(0, beyond));
        }
    }
}
