namespace Varnhold.Skerrywar.Flag;

/// <summary>Lets the pole of a flag sway behind whoever carries it. The pole can be planted somewhere, and taken up again.</summary>
public sealed class FlagPole : AgentComponent
{
    const float length = 0.4f;

    /// <summary>How high the pole is with its flag, and how far the turf rises above the ground that people walk on.</summary>
    const float height = 1.2f, turf = 0.1f;

    /// <summary>How high a pole floats above the water.</summary>
    const float afloat = 0.06f;

    /// <summary>The spring at the pole's tip: how hard it pulls, and how much speed it takes, a second.</summary>
    const float stiffness = 130, damping = 12;

    /// <summary>How much the carrier's pace drags the tip along.</summary>
    const float drag = 4;

    const float subStep = 1 / 120f, shortestStep = 0.001f;

    /// <summary>The <see cref="NavigationMesh.surfaceShade"/> of an island.</summary>
    const float land = 0.5f;

    /// <summary>A movement that is this near to its end is over.</summary>
    const float arrival = 0.01f;

    SceneObject? homeParent;
    Vector3 homeLocalPosition, lastBasePosition, tip, tipVelocity;
    Vector3 restDirection = Vector3.UnitY;
    bool carried = true, hasAppeared;

    /// <summary>The pole itself and what is tied to it.</summary>
    List<BatchedSprite> sprites = [];

    protected override void Setup()
    {
        sprites = AllBelow<BatchedSprite>(inactive: true);
        homeParent = Object.Parent;
        homeLocalPosition = Transform.LocalPosition;
    }

    protected override void OnEnable() => hasAppeared = false;

    /// <summary>Puts the pole at rest where it appears.</summary>
    void Appear()
    {
        hasAppeared = true;
        lastBasePosition = Transform.Position;
        tip = lastBasePosition + restDirection * length;
        tipVelocity = default;
    }

    /// <summary>
    /// The pole moves after all updates. By then everybody has turned, and what turns to the camera does so in this phase, too.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (homeParent is null) return;
        if (homeParent.IsDestroyed)
        {
            Object.Destroy();   // the pole was planted, and nobody will come back for it
            return;
        }
        var time = Time.Delta;
        if (time <= 0) return;
        if (!hasAppeared) Appear();
        var now = Transform.Position;
        var left = time;
        do
        {
            restDirection = RestDirection();
            var step = left >= subStep + shortestStep ? subStep : left;
            left -= step;
            Swing(Maths.Lerp(lastBasePosition, now, 1 - left / time), step);
        }
        while (left > shortestStep);
        Transform.Rotation = Maths.LookRotation(tip - now) * Maths.Euler(90, 0, 0);
        lastBasePosition = now;
        ShowGround();
    }

    /// <summary>Tells the shader whether the pole is aboard a ship, with which it fades into the fog.</summary>
    void ShowGround()
    {
        var shade = carried && GetAgent() is { navPos: { isValid: true } place } ? place.surfaceShade : land;
        foreach (var sprite in sprites) sprite.color = sprite.color.WithAlpha(shade);
    }

    /// <summary>The direction in which the pole rests. A walking soldier holds it away from walls.</summary>
    Vector3 RestDirection()
    {
        if (!carried) return restDirection;
        if (GetAgent() is not { body.moving: true } agent || agent.faction.island is not { } island) return Vector3.UnitY;
        var open = island.voxelSpace.GetNormalLinear(tip);
        return (new Vector3(open.X, open.Y, open.Z) * (1 - open.W) + Vector3.UnitY).Normalised();
    }

    void Swing(Vector3 pole, float time)
    {
        tipVelocity += (pole + restDirection * length - tip) * (time * stiffness);
        tip += tipVelocity * time;
        tipVelocity -= tipVelocity * (time * damping);
        if (carried && GetAgent() is { } agent) tipVelocity += agent.body.velocity * (time * drag);
    }

    public void PlantAt(Transform spot) => PlantAt(spot.Position, spot.Rotation);

    public void PlantAt(Vector3 position, Quaternion rotation)
    {
        StopRoutines();
        StartRoutine(Plant(position, Vector3.Transform(Vector3.UnitY, rotation)));
    }

    public void ReturnToCarrier()
    {
        StopRoutines();
        StartRoutine(Return());
    }

    /// <summary>Lets the pole fall to the ground, or into the sea. There it lies until the battle is left.</summary>
    public void Fall()
    {
        var island = GetAgent()!.faction.island!;
        homeParent = island.runContainer!.Object;    // the carrier will soon be gone
        Object.SetParent(homeParent);
        carried = false;
        GetBelow<Selectable>(inactive: true)?.Object.Active = false;
        var (place, isAfloat) = (Transform.Position, GetAgent()!.Transform.Position.Y < WorldConstants.waterLevel);
        var foot = new NavPos(island.navigationMesh!, Transform.Position, isWorldPoint: true, heightWeight: 0.2f);
        // Across the wind, so that the cloth is spread out on the ground: towards the viewer, if there is ground enough.
        var wind = GetBelow<FlagMesh>(inactive: true) is { } cloth ? cloth.lowerEnd - cloth.Transform.Position : Vector3.UnitX;
        var across = Vector3.Cross(wind, Vector3.UnitY).Flatten().Normalised();
        if (LevelCamera.HasInstance && Vector3.Dot(across, LevelCamera.Instance.Transform.Forward) > 0) across = -across;
        StopRoutines();
        if (isAfloat) StartRoutine(Topple(place with { Y = WorldConstants.waterLevel + afloat }, across));
        else
            StartRoutine(Topple(foot.worldPosition + Vector3.UnitY * turf,
                RoomTowards(foot, across) + 0.1f >= RoomTowards(foot, -across) ? across : -across));

        static float RoomTowards(NavPos from, Vector3 way) => Vector3.Dot((from + way * height).worldPosition - from.worldPosition, way);
    }

    /// <summary>The pole tips over like a felled tree: slowly at first.</summary>
    IEnumerator Topple(Vector3 ground, Vector3 way)
    {
        const float seconds = 0.6f, lying = 0.97f;
        var from = Transform.Position;
        for (var time = 0f; time < seconds;)
        {
            time = Math.Min(time + Time.Delta, seconds);
            var part = time / seconds;
            Transform.Position = Maths.Lerp(from, ground, part);
            restDirection = Maths.Lerp(Vector3.UnitY, way, lying * part * part).Normalised();
            yield return null;
        }
    }

    IEnumerator Plant(Vector3 position, Vector3 up)
    {
        Object.SetParent(GetAgent()!.faction.island!.Object);
        carried = false;
        float left;
        do
        {
            var before = Transform.Position;
            Transform.Position = Maths.Lerp(before, position, Time.Delta * 15);
            restDirection = Maths.Lerp(restDirection, up, Time.Delta * 10).Normalised();
            tip += (Transform.Position - before) / 2;
            left = Math.Max(Vector3.Distance(restDirection, up), Vector3.Distance(Transform.Position, position));
            yield return null;
        }
        while (left > arrival);
        Transform.Position = position;
        restDirection = up;
    }

    IEnumerator Return()
    {
        Object.SetParent(homeParent);
        carried = true;
        float left;
        do
        {
            Transform.LocalPosition = Maths.Lerp(Transform.LocalPosition, homeLocalPosition, Time.Delta * 10);
            restDirection = Maths.Lerp(restDirection, Vector3.UnitY, Time.Delta * 10).Normalised();
            left = Math.Max(Vector3.Distance(restDirection, Vector3.UnitY), Vector3.Distance(Transform.LocalPosition, homeLocalPosition));
            yield return null;
        }
        while (left > arrival);
        Transform.LocalPosition = homeLocalPosition;
        restDirection = Vector3.UnitY;
    }
}
