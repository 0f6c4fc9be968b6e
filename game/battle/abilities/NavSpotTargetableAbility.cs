namespace Varnhold.Skerrywar;

/// <summary>
/// An ability that is aimed at a spot of the island. The <see cref="ITargeter"/> on its object knows which ones are possible.
/// </summary>
/// <example>All that a new one has to say:
/// <code>
/// public sealed class Volley : NavSpotTargetableAbility
/// {
///     protected override void ApplyToTarget(NavSpot from, NavSpot to) { … }
/// }
/// </code>
/// Right after that the ability counts as used. It has to call <see cref="ActiveAbility.Finish"/> when it is over,
/// or set its _effectDuration.
/// </example>
public abstract class NavSpotTargetableAbility : TargetableAbility
{
    /// <summary>Template of the marks on possible target spots.</summary>
    public TargetNavSpot targetNavspotPrefab = null!;

    /// <summary>Template of the cursor by which a player with a gamepad chooses a spot.</summary>
    public WorldSpaceNavSpotCursor navSpotCursorPrefab = null!;

    /// <summary>The marks by the index of their spots; null where there is none.</summary>
    TargetNavSpot?[] markers = [];

    readonly List<NavSpot> targets = new(64);
    readonly WeakRef<NavSpot> hoveredSpot = new();
    WorldSpaceNavSpotCursor navSpotCursor = null!;
    ElementPool<TargetNavSpot>? markerPool;
    TargetRecordBuffer? targetTable;
    AimMark? aimMark;

    /// <summary>Whether all possible targets are known and have their marks.</summary>
    bool allMarked;

    /// <summary>Why the spot that the player has clicked on can't be a target, until he points elsewhere.</summary>
    string refusalTerm = "";

    NavSpot? refusedSpot;

    public ITargeter targeter { get; private set; } = null!;

    /// <summary>The spot on which the squad stands, as of the last look.</summary>
    protected NavSpot? sourceSpot { get; private set; }

    protected override bool HasTargets => targets.Count > 0;

    /// <summary>The target that the player would choose now.</summary>
    public NavSpot? HoveredTarget => hoveredSpot.Target;

    /// <summary>The targets that are possible from where the squad stands.</summary>
    TargetRecordBuffer.Record Record =>
        targetTable is { } table && sourceSpot.Alive() is { } from
            ? islandManager.Target!.navSpotTargetManager.RecordFor(this, from, table)
            : default;

    public override bool CanActivate => base.CanActivate && Record.targets.Any;

    protected override bool ShouldRefreshTargets
    {
        get
        {
            if (!IsIdle) return false;
            var before = sourceSpot;
            sourceSpot = squad.HeroNavSpot;
            return IsFocused && (sourceSpot != before || !HasTargets || IsUnavailable || !allMarked);
        }
    }

    public override CursorManager.IJoystickCursor? GetJoystickCursor() => navSpotCursor;

    protected override void Initialise()
    {
        base.Initialise();
        targeter = Get<ITargeter>() ?? throw new InvalidOperationException($"{Object.Path} needs a targeter");
        aimMark = GetBelow<AimMark>(inactive: true);
        markers = new TargetNavSpot?[island.navSpotter.spots.Count];
        navSpotCursor = navSpotCursorPrefab.Clone(Object);
        navSpotCursor.Init(squad, island, Fire, SetHoveredSpot);
    }

    public override void BindIsland(IslandGameplayManager manager)
    {
        base.BindIsland(manager);
        markerPool = manager.navSpotPoolManager.GetPool(targetNavspotPrefab);
        targetTable = manager.navSpotTargetManager.Register(this);
        sourceSpot = squad.HeroNavSpot;
    }

    protected override void RefreshTargets()
    {
        if (IsUnavailable || Record is not { targets: { Any: true } possible } record)
        {
            ClearTargets();
            return;
        }
        allMarked = record.IsComplete;
        var isFirst = !HasTargets;
        targets.Clear();
        foreach (var spot in island.navSpotter.spots)
        {
            ref var marker = ref markers[spot.index];
            if (spot.index < BitSet192.Capacity && possible.Get(spot.index))
            {
                targets.Add(spot);
                if (marker is null) marker = Mark(spot, isFirst);
            }
            else Unmark(ref marker);
        }
        navSpotCursor.SetCandidates(targets);
        KeepInSight(targets, static spot => spot.Transform.Position);
    }

    TargetNavSpot? Mark(NavSpot spot, bool flash)
    {
        if (markerPool?.Get() is not { } marker) return null;
        marker.Setup(spot);
        marker.SetVisible(true);
        if (flash) marker.FlashOn();
        return marker;
    }

    static void Unmark(ref TargetNavSpot? marker)
    {
        marker?.SetHover(false);
        marker?.SetVisible(false);
        marker = null;
    }

    protected override void ClearTargets()
    {
        SetHoveredSpot(null);
        (refusedSpot, refusalTerm) = (null, "");
        foreach (ref var marker in markers.AsSpan()) Unmark(ref marker);
        targets.Clear();
    }

    void SetHoveredSpot(NavSpot? spot)
    {
        if (HoveredTarget == spot) return;
        if (HoveredTarget is { } before) markers[before.index]?.SetHover(false);
        hoveredSpot.Target = spot is not null && markers[spot.index] is not null ? spot : null;
        if (HoveredTarget is { } now)
        {
            markers[now.index]?.SetHover(true);
            aimMark?.Show(sourceSpot!, PlaceOfEffect(sourceSpot!, now));
        }
        else aimMark?.Hide();
    }

    protected override void UpdateHover(PointerState state, Vector2 screenPoint)
    {
        var spot = state is PointerState.Hover or PointerState.ButtonDown && CanActivate ? NavSpot.FindAtScreenPoint(screenPoint) : null;
        SetHoveredSpot(spot);
        if (spot != refusedSpot) (refusedSpot, refusalTerm) = (null, "");
    }

    protected override bool Refuse(Vector2 screenPoint)
    {
        if (!CanActivate || NavSpot.FindAtScreenPoint(screenPoint) is not { } spot || spot == sourceSpot) return false;
        (refusedSpot, refusalTerm) = (spot, WhyNot(spot));
        if (refusalTerm.Length > 0) AudioEventWrapper.PostEvent("UI/InGame/Error");
        return refusalTerm.Length > 0;
    }

    string WhyNot(NavSpot spot)
    {
        var reason = ITargeter.noReason;
        return targeter.IsTargetable(sourceSpot!, spot, ref reason) ? "" : targeter.GetRefusalTerm(reason);
    }

    protected override bool ConfirmAt(Vector2 screenPoint)
    {
        UpdateHover(PointerState.ButtonDown, screenPoint);    // a short tap is over before the pointer's spot was looked up
        if (HoveredTarget is not { } target) return false;
        Fire(target);
        return true;
    }

    internal void Fire(NavSpot target)
    {
        aimMark?.Strike(() => IsOnItsWay);
        ApplyToTarget(sourceSpot ??= squad.HeroNavSpot!, target);
        Use();
    }

    /// <summary>Whether something was thrown or shot at the target that has not come down yet.</summary>
    protected virtual bool IsOnItsWay => false;

    /// <summary>Where the ability will take effect. The player sees it while he aims.</summary>
    protected virtual NavPos PlaceOfEffect(NavSpot from, NavSpot to) => to.navPos;

    /// <summary>Sets how far around that place the ability reaches.</summary>
    protected void SetReach(float radius) => aimMark?.targetRadius = radius;

    /// <summary>Begins what the ability does.</summary>
    protected abstract void ApplyToTarget(NavSpot from, NavSpot to);

    public override string GetNotificationTerm()
    {
        if (IsUnavailable) return base.GetNotificationTerm();
        if (refusalTerm.Length > 0) return refusalTerm;
        return Record.errorTerm switch
        {
            null => "",
            { Length: > 0 } term => term,
            _ => base.GetNotificationTerm(),
        };
    }
}
