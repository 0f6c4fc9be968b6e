namespace Varnhold.Skerrywar;

/// <summary>An ability that is aimed at an inhabited house. It is for squads that have lost soldiers.</summary>
public abstract class HouseTargetableAbility : TargetableAbility
{
    const string full = "UPGRADES/COMMON/TOOLTIPS/REPLENISH_FULL", noHouse = "UPGRADES/COMMON/TOOLTIPS/REPLENISH_NO_HOUSE",
        underWay = "UPGRADES/COMMON/TOOLTIPS/REPLENISH_ACTIVE";

    /// <summary>The layers that the player points at to choose a house.</summary>
    public int layerMask;

    /// <summary>The places at which squads are helped, one for each house.</summary>
    readonly List<SquadReplenishLocation> replenishLocations = [];

    readonly WeakRef<SquadReplenishLocation> hoveredLocation = new();
    HouseCursor houseCursor = null!;

    /// <summary>The house that helps the squad, or to which it is on its way.</summary>
    protected SquadReplenishLocation? targetLocation { get; set; }

    bool IsSquadFull => squad.agents.Count >= squad.SquadSize;

    bool IsAnyAvailable => replenishLocations.Exists(static location => location.IsAvailable);

    protected override bool HasTargets => IsFocused && replenishLocations.Count > 0;

    /// <summary>The squad can't be sent away while some of its soldiers are inside a house.</summary>
    public override bool BlocksMove => targetLocation is { OccupantCount: > 0, IsExiting: false };

    public override bool CanActivate => base.CanActivate && targetLocation is null && !IsSquadFull && IsAnyAvailable;

    public override CursorManager.IJoystickCursor? GetJoystickCursor() => houseCursor;

    protected override void Initialise()
    {
        base.Initialise();
        houseCursor = new(this);
        foreach (var house in island.village.houses)
            if (house.Get<SquadReplenishLocation>() is { } location) replenishLocations.Add(location);
    }

    public override string GetNotificationTerm()
    {
        if (IsSquadFull) return full;
        if (targetLocation is not null) return underWay;
        return IsAnyAvailable ? base.GetNotificationTerm() : noHouse;
    }

    protected override void RefreshTargets()
    {
        var canActivate = CanActivate;
        foreach (var location in replenishLocations) location.SetHighlight(canActivate && location.IsAvailable);
        if (canActivate) KeepInSight(replenishLocations, static house => house.IsAvailable ? house.Transform.Position : null);
    }

    protected override void ClearTargets()
    {
        SetHover(null);
        foreach (var location in replenishLocations) location.SetHighlight(false);
    }

    protected override void UpdateHover(PointerState state, Vector2 screenPoint) =>
        SetHover(state is PointerState.Hover or PointerState.ButtonDown && CanActivate ? LocationAt(screenPoint) : null);

    void SetHover(SquadReplenishLocation? location)
    {
        var before = hoveredLocation.Target;
        if (before == location) return;
        before?.SetHover(false);
        hoveredLocation.Target = location;
        location?.SetHover(true);
    }

    SquadReplenishLocation? LocationAt(Vector2 screenPoint) =>
        Physics.Raycast(LevelCamera.Instance.Camera.ScreenRay(screenPoint), out var hit, layers: layerMask)
        && hit.Object.GetAbove<SquadReplenishLocation>() is { IsAvailable: true } location ? location : null;

    protected override bool ConfirmAt(Vector2 screenPoint)
    {
        if (!CanActivate || LocationAt(screenPoint) is not { } location) return false;
        UseOnHouse(location);
        return true;
    }

    protected internal abstract void UseOnHouse(SquadReplenishLocation location);

    sealed class HouseCursor(HouseTargetableAbility ability) : PlaceCursor<SquadReplenishLocation>(ability)
    {
        protected override IReadOnlyList<SquadReplenishLocation> Places => ability.replenishLocations;

        protected override AudioEventReference SnapSound { get; } = "UI/InGame/SnapBoat";

        protected override bool IsAvailable(SquadReplenishLocation place) => place.IsAvailable;

        protected override Vector3 IconPoint(SquadReplenishLocation place) => place.PointAbove;

        protected override void SetHover(SquadReplenishLocation? place) => ability.SetHover(place);

        protected override void Choose(SquadReplenishLocation place) => ability.UseOnHouse(place);
    }
}
