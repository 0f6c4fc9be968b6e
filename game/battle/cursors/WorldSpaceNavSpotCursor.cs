namespace Varnhold.Skerrywar;

/// <summary>Lets a player with a gamepad choose a spot of the island with the stick, starting from a squad.</summary>
/// <remarks>A short push hops to the next spot in its direction; a long one rolls the cursor over the island until it is let go.</remarks>
public sealed class WorldSpaceNavSpotCursor : Component, CursorManager.IJoystickCursor
{
    /// <summary>What the stick did in the last frames.</summary>
    struct StickState
    {
        public Vector3 lastInput, previousInput;
        public float heldTime, releaseTime;

        /// <summary>Whether the cursor has come to another spot since the push began.</summary>
        public bool spotTaken;
    }

    /// <summary>
    /// Dead zones of the stick. The more it is pushed along one axis of the grid, the more it has to be pushed along the other to count.
    /// </summary>
    const float deadZone = 0.025f, crossDeadZone = 0.35f;

    const float speedGain = 1.1f;

    /// <summary>
    /// Seconds. A push shorter than the first value is a hop. After a longer one the cursor settles when the stick has been let go for the
    /// second value.
    /// </summary>
    const float tapTime = 0.175f, settleTime = 0.125f;

    /// <summary>Seconds for which the cursor stays on the spot that it hops to from the squad.</summary>
    const float firstPause = 0.0667f;

    /// <summary>A squad that is nearer to its spot than this has arrived.</summary>
    const float arrival = 0.33f;

    const float shadowProbeRadius = 0.075f, shadowProbeLength = 10;

    static readonly Box pickBox = new(default, new(0.6f, 0.5f, 0.6f));

    static readonly AudioEventReference tileDistance = "UI/InGame/TileDistance",
        tileHover = "UI/InGame/TileHover", error = "UI/InGame/Error";

    public WorldSpaceCursorMover mover = null!;

    /// <summary>Whether the cursor begins above the hero, even while the squad is on its way.</summary>
    public bool startAtLeader = true;

    /// <summary>Whether the spot on which the hero stands can't be chosen.</summary>
    public bool skipLeaderSpot = true;

    readonly TopDownWeighter weighter = new(maxAngle: 50, maxDistance: 2.3f);
    readonly WeakRef<EnglishSquad> squad = new();
    readonly List<NavSpot> candidates = new(64);
    Action<NavSpot>? onChosen;
    Action<NavSpot?>? onHoverChanged;
    WorldSpaceCursorIcon? cursorIcon;
    StickState stick;
    float islandDiagonal;

    /// <summary>Whether the stick has led the cursor away from the squad.</summary>
    bool freeMoving;

    public NavSpot? HoveredSpot { get; private set; }

    public EnglishSquad? Squad => squad.Target;

    /// <param name="onChosen">Called with the spot that the player has chosen.</param>
    /// <param name="onHoverChanged">Called with the spot that the player would choose now.</param>
    public void Init(EnglishSquad squad, Island island, Action<NavSpot> onChosen, Action<NavSpot?>? onHoverChanged)
    {
        this.squad.Target = squad;
        this.onChosen = onChosen;
        this.onHoverChanged = onHoverChanged + PlayDistanceSound + KeepInSight;
        mover.Init(island);
        mover.moved += RefreshHover;
        islandDiagonal = (island.size - Vector3.One).GroundLength();
        Object.Active = false;
    }

    public void SetCandidates(IReadOnlyList<NavSpot> spots)
    {
        candidates.Clear();
        candidates.AddRange(spots);
        if (HoveredSpot is not null && !candidates.Contains(HoveredSpot)) SetHoveredSpot(null);
    }

    public void SetActive(bool active)
    {
        freeMoving = false;
        SetHoveredSpot(null);
        var leader = Squad?.HeroAgent;
        active &= leader is not null;
        if (active) ShowIcon(leader!);
        else
        {
            cursorIcon.Alive()?.Hide();
            cursorIcon = null;
        }
        stick = default;
        Object.Active = active;
    }

    void ShowIcon(Agent leader)
    {
        cursorIcon = cursorIcon.Alive() ?? IslandGameplayManager.Instance.worldSpaceCursorIconPool.GetIconFor(Squad!);
        cursorIcon.SetTargetAbove(leader.worldPosition);
        mover.TeleportAbove(leader.worldPosition);
        if (!startAtLeader && Squad!.navSpotController.NavSpot is { } destination && destination.GetDistanceFrom(leader.navPos) > arrival)
        {
            cursorIcon.SetTargetAbove(destination.Transform.Position);
            SetHoveredSpot(destination);
            freeMoving = true;
        }
        if (cursorIcon.WasShownThisFrame) cursorIcon.SnapTo((HoveredSpot?.Transform.Position ?? leader.worldPosition) - Vector3.UnitY / 2);
    }

    public void SetMoveInput(Vector2 input)
    {
        if (!Object.Active || Squad?.HeroAgent is not { } leader) return;
        var right = LevelCamera.Instance.Transform.Right;
        var push = AlongTheGrid(right * input.X + new Vector3(-right.Z, 0, right.X) * input.Y);
        if (push.Equals(Vector3.Zero)) LetGo();
        else
        {
            if (!freeMoving)
            {
                freeMoving = true;
                if (HoveredSpot is null)
                {
                    SetHoveredSpot(PickInDirection(leader.worldPosition, push.Normalised()));
                    mover.BlockInput(firstPause);
                    stick.spotTaken = true;
                }
            }
            // a stick that springs back shows no wish of the player
            stick.lastInput = stick.previousInput.Equals(Vector3.Zero) ? push : stick.previousInput;
            stick.releaseTime = 0;
            stick.heldTime += Time.RealDelta;
        }
        stick.previousInput = push;
        mover.velocity = push;
    }

    static Vector3 AlongTheGrid(Vector3 push)
    {
        var direction = new Vector3(WithDeadZone(push.X, CrossZone(push.Z)), 0, WithDeadZone(push.Z, CrossZone(push.X)));
        return (direction.Normalised() * (push.Length() * speedGain)).ClampMagnitude(1);

        static float CrossZone(float other) => Maths.Lerp(deadZone, crossDeadZone, Math.Abs(WithDeadZone(other, deadZone)));

        static float WithDeadZone(float value, float zone) =>
            Math.Abs(value) < zone ? 0 : Math.Sign(value) * Math.Min((Math.Abs(value) - zone) / (1 - zone), 1);
    }

    void LetGo()
    {
        if (stick.heldTime == 0) return;
        if (stick.heldTime < tapTime || stick.releaseTime > settleTime) SnapToSpot();
        else stick.releaseTime += Time.RealDelta;
    }

    void SnapToSpot()
    {
        var spot = HoveredSpot;
        if (!stick.spotTaken || spot is null)
            spot = PickInDirection(spot?.Transform.Position ?? mover.BottomPoint, stick.lastInput.Normalised()) ?? spot;
        // the cursor stopped on a roof, or at the end of the land
        spot ??= candidates.MinBy(c => Vector3.DistanceSquared(c.Transform.Position, mover.GroundPoint));
        if (spot is not null) AudioEventWrapper.PostEvent(tileHover, spot);
        SetHoveredSpot(spot);
        stick = default;
    }

    void SetHoveredSpot(NavSpot? spot)
    {
        var changed = spot != HoveredSpot;
        HoveredSpot = spot;
        if (spot is not null) mover.TeleportAbove(spot.Transform.Position);
        if (changed) onHoverChanged?.Invoke(spot);
    }

    void RefreshHover()
    {
        if (freeMoving)
        {
            var spot = SpotAt(mover.GroundPoint);
            if (spot == HoveredSpot) return;
            HoveredSpot = spot;
            stick.spotTaken = true;
            onHoverChanged?.Invoke(spot);
        }
        else if (!skipLeaderSpot && Squad?.HeroAgent is { } leader) SetHoveredSpot(SpotAt(leader.worldPosition));
    }

    NavSpot? SpotAt(Vector3 point)
    {
        var around = pickBox with { Centre = point };
        NavSpot? nearest = null;
        var best = float.MaxValue;
        foreach (var candidate in candidates)
        {
            var bounds = candidate.endPointBounds;
            var distance = Vector3.DistanceSquared(bounds.Centre, point);
            if (distance < best && bounds.Intersects(around)) (nearest, best) = (candidate, distance);
        }
        return nearest;
    }

    NavSpot? PickInDirection(Vector3 origin, Vector3 direction) => weighter.FindBest(origin, candidates, direction);

    public void OnSelectButtonDown()
    {
        if (onChosen is null || HoveredSpot is not { } spot)
        {
            AudioEventWrapper.PostEvent(error);
            return;
        }
        cursorIcon.Alive()?.SetTarget(spot.Transform.Position - Vector3.UnitY / 2);
        Object.Active = false;
        onChosen(spot);
    }

    public void OnSelectButtonUp() { }

    protected override void OnUpdate()
    {
        if (Squad?.HeroAgent is not { } leader)
        {
            SetActive(false);
            return;
        }
        if (!freeMoving) RefreshHover();
        var point = freeMoving ? mover.GroundPoint : leader.worldPosition;
        if (Physics.SphereCast(mover.Transform.Position, shadowProbeRadius,
            -Vector3.UnitY, out var hit, shadowProbeLength, GameLayers.cursorMask))
            point.Y = Math.Max(point.Y, hit.Point.Y);
        cursorIcon.Alive()?.SetTargetAbove(point);
    }

    static void KeepInSight(NavSpot? spot)
    {
        if (spot is not null) LevelCamera.Instance.KeepInSight(spot.Transform.Position);
    }

    void PlayDistanceSound(NavSpot? spot)
    {
        if (spot is null) return;
        var distance = Squad?.HeroNavSpot is { } from ? (spot.Transform.Position - from.Transform.Position).GroundLength() : 0;
        AudioEventWrapper.PostEvent(tileDistance, spot);
        Sounds.SetParameter(tileDistance, "Distance", distance / islandDiagonal, spot.Object);
    }

    protected override void OnDestroy()
    {
        cursorIcon.Alive()?.Hide();
        candidates.Clear();
        (onChosen, onHoverChanged) = (null, null);
    }
}
