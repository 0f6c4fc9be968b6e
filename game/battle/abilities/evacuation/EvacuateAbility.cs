using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

public enum EvacuationState { None = 0, Requested = 1, Departed = 2, Confirmed = 3, Completed = 4 }

/// <summary>Lets the squad board a longship that lies empty on the beach, and leave the island.</summary>
public sealed class EvacuateAbility : TargetableAbility
{
    public const string noShips = "UPGRADES/COMMON/TOOLTIPS/FLEE_NO_SHIPS";

    const string noFleeHome = "UPGRADES/COMMON/TOOLTIPS/NO_FLEE_HOME", noLargeShips = "UPGRADES/COMMON/TOOLTIPS/FLEE_NO_LARGE_SHIPS";

    /// <summary>Real seconds between two looks for ships at the shore.</summary>
    const float refreshPause = 0.1f;

    /// <summary>
    /// Seconds between two soldiers who go aboard, and for which the ship waits for the next one after a soldier, and after the hero.
    /// </summary>
    const float boardingPause = 0.3f, patience = 2, heroPatience = 4;

    /// <summary>A soldier nearer to the ship than this has arrived; nobody waits for one farther away than that.</summary>
    const float arrival = 0.1f, tooFar = 2;

    static readonly DebugChannelGroup debugChannel = new("Evac", firstAutoChannel: 1000);
    static readonly AudioEventReference pingSound = "UI/InGame/UpgradePing", possibleSound = "UI/InGame/FleePossible";

    /// <summary>The layers that the player points at to choose a ship.</summary>
    public int layerMask;

    /// <summary>How much closer squads stand on a deck than raiders do.</summary>
    public float shipCapacityScale = 1.6f;

    /// <summary>The ships that could be boarded now.</summary>
    readonly List<SquadEvacuationLocation> locations = [];

    readonly WeakRef<SquadEvacuationLocation> hoveredLocation = new();
    List<Landing> landings = [];
    ShipCursor evacCursor = null!;
    SquadEvacuationLocation? targetLocation;
    Routine? boarding;
    string reasonTerm = "";
    double lastRefreshTime = double.MinValue;
    bool refreshedSinceSelect;

    public EvacuationState evacuationState
    {
        get;
        private set
        {
            if (field == value) return;
            OnScreenDebug.Show(debugChannel, debugChannel.AutoChannel, 8, DebugVerbosity.Quiet, $"{squad.Name}: {field} → {value}");
            field = value;
        }
    }

    /// <summary>Whether the squad is at sea, so that the player can't do anything with it any more.</summary>
    public bool HasLeft => evacuationState > EvacuationState.Requested;

    public override bool BlocksMove => targetLocation is { BoardedCount: > 0 };

    /// <summary>The button is there while a ship lies empty on the beach, even if it is too small for the squad.</summary>
    public override bool IsButtonShown =>
        IsActive || landings.Exists(static landing => landing.ship.Alive()?.Get<SquadEvacuationLocation>()?.IsAvailable(0) == true);

    protected override bool HasTargets => IsFocused && locations.Count > 0;

    public override bool CanActivate => !IsBlocked && base.CanActivate && locations.Count > 0;

    protected override bool ShouldRefreshTargets => base.ShouldRefreshTargets || Time.RealNow - lastRefreshTime > refreshPause;

    /// <summary>Whether the battle is won. Its end may still wait for the last coins, or for the server.</summary>
    bool IsIslandSaved => islandManager.Target is { endOfLevel.resultReported: true } && island.enemyFaction.agents.Count == 0;

    float BoardingSize => squad.agents.Sum(static soldier => soldier.Area) / shipCapacityScale;

    public override CursorManager.IJoystickCursor? GetJoystickCursor() => evacCursor;

    protected override void Initialise()
    {
        evacCursor = new(this);
        base.Initialise();
        if (island.levelNode is { isHome: true, hasBeenPlayed: false } || squad.hero?.id == island.levelNode.Hero?.id)
            Block(noFleeHome, "NAME", squad.hero!.GetLocalizedName());
        landings = island.AllBelow<Landing>(inactive: true);
        squad.selectedState.onEnter += () =>
        {
            ClearTargets();
            refreshedSinceSelect = false;
        };
        squad.onAgentRemoved += OnMemberLost;
    }

    public override string GetNotificationTerm() =>
        !IsBlocked && !IsActive && locations.Count == 0 && reasonTerm.Length > 0 ? reasonTerm : base.GetNotificationTerm();

    protected override void RefreshTargets()
    {
        var before = locations.Count;
        ClearTargets();
        if (IsBlocked) return;
        var (size, isAnyEmpty) = (BoardingSize, false);
        foreach (var landing in landings)
        {
            if (landing.ship.Alive() is not { landed: true } ship || ship.Get<SquadEvacuationLocation>() is not { } place) continue;
            isAnyEmpty |= place.IsAvailable(0);
            if (place.IsAvailable(size)) locations.Add(place);
        }
        reasonTerm = locations.Count > 0 ? "" : isAnyEmpty ? noLargeShips : noShips;
        if (IsFocused)
            foreach (var place in locations) place.SetHighlight(true);
        KeepInSight(locations, static place => place.IconPoint);
        if (before == 0 && locations.Count > 0 && refreshedSinceSelect) AudioEventWrapper.PostEvent(possibleSound);
        (refreshedSinceSelect, lastRefreshTime) = (true, Time.RealNow);
    }

    protected override void ClearTargets()
    {
        foreach (var place in locations)
            if (place.IsAlive()) place.SetHighlight(false);
        locations.Clear();
    }

    protected override void UpdateHover(PointerState state, Vector2 screenPoint) =>
        SetHover(state is PointerState.Hover or PointerState.ButtonDown ? LocationAt(screenPoint) : null);

    void SetHover(SquadEvacuationLocation? place)
    {
        var before = hoveredLocation.Target;
        if (before == place) return;
        before?.SetHover(false);
        hoveredLocation.Target = place;
        place?.SetHover(true);
    }

    SquadEvacuationLocation? LocationAt(Vector2 screenPoint)
    {
        RefreshTargets();
        return CanActivate && Physics.Raycast(LevelCamera.Instance.Camera.ScreenRay(screenPoint), out var hit, layers: layerMask)
            && hit.Object.Get<SquadEvacuationLocation>() is { } place && locations.Contains(place) ? place : null;
    }

    protected override bool ConfirmAt(Vector2 screenPoint)
    {
        if (LocationAt(screenPoint) is not { } place) return false;
        Evacuate(place);
        return true;
    }

    internal void Evacuate(SquadEvacuationLocation place)
    {
        targetLocation = place;
        squad.patherSquad.SetTarget(place, drawRoute: true);
        place.AssignSquad(squad);
        place.onDeparted += OnShipDeparted;
        place.onHalfway += OnShipHalfway;
        place.onGone += OnEvacuationDone;
        evacuationState = EvacuationState.Requested;
        boarding = StartRoutine(Board(place));
        Use();
    }

    /// <summary>Lets one soldier after the other go aboard, until all are there or nobody waits any longer.</summary>
    IEnumerator Board(SquadEvacuationLocation place)
    {
        var (deadline, isHeroAboard) = (0d, false);
        while (true)
        {
            var (isOnlyHeroLeft, nearest) = (true, float.MaxValue);
            foreach (var soldier in squad.agents.ToArray())    // copied, because some may fall during the pauses
            {
                if (!soldier.IsAlive() || soldier.squad != squad || place.IsBoarded(soldier)) continue;
                var isHero = soldier == squad.HeroAgent;
                isOnlyHeroLeft &= isHero;
                nearest = Math.Min(nearest, soldier.orderDistance);
                if (soldier.orderDistance >= arrival || !soldier.moveAnimate.isActive) continue;
                soldier.navPos = place.deckNavPos;
                place.AddBoarded(soldier);
                if (isHero)
                {
                    squad.standard!.SetMode(Standard.StandardMode.Default);
                    isHeroAboard = true;
                }
                deadline = Math.Max(deadline, Time.Now + (isHero ? heroPatience : patience));
                for (var next = Time.Now + boardingPause; Time.Now < next;) yield return null;
            }
            if (squad.agents.Count == 0)
            {
                place.AssignSquad(null);
                yield break;
            }
            if (isHeroAboard && !IsIslandSaved && (isOnlyHeroLeft || Time.Now > deadline || nearest > tooFar))
            {
                place.Depart();
                yield break;
            }
            // A hero who is left alone on the beach can be killed, as his soldiers could.
            if (isOnlyHeroLeft && !isHeroAboard && Time.Now > deadline + patience) squad.standard?.SetMode(Standard.StandardMode.ForceOff);
            yield return null;
        }
    }

    void OnShipDeparted()
    {
        boarding?.Stop();
        evacuationState = EvacuationState.Departed;
    }

    void OnShipHalfway()
    {
        if (evacuationState > EvacuationState.Departed) return;
        evacuationState = EvacuationState.Confirmed;
        squad.standard.Alive()?.SetMode(Standard.StandardMode.ForceOn);
        if (squad.HeroAgent is { } hero) AudioEventWrapper.PostEvent(pingSound, hero);
    }

    void OnEvacuationDone() => evacuationState = EvacuationState.Completed;

    public override void Cancel()
    {
        StopEvacuation();
        base.Cancel();
    }

    void StopEvacuation()
    {
        if (targetLocation is { } place)
        {
            place.onDeparted -= OnShipDeparted;
            place.onHalfway -= OnShipHalfway;
            place.onGone -= OnEvacuationDone;
            place.AssignSquad(null);
            if (!HasLeft) place.LetOff();
        }
        targetLocation = null;
        boarding?.Stop();
        squad.standard.Alive()?.SetMode(Standard.StandardMode.Default);
        evacuationState = EvacuationState.None;
    }

    /// <summary>Calls off who is not at sea yet: nobody has to flee from an island that is saved.</summary>
    public override void OnLevelEnd()
    {
        base.OnLevelEnd();
        if (evacuationState == EvacuationState.Requested && islandManager.Target?.endOfLevel.Result == LevelResult.Won)
            SquadOrders.Stop(squad);
    }

    void OnMemberLost(Agent soldier)
    {
        if (squad.IsSelected && !IsActive) RefreshTargets();
        if (targetLocation is null) return;
        targetLocation.RemoveBoarded(soldier);
        if (!squad.hasActiveAgents) Cancel();    // without a hero nobody leaves, and the ship is there for others
    }

    sealed class ShipCursor(EvacuateAbility ability) : PlaceCursor<SquadEvacuationLocation>(ability)
    {
        protected override IReadOnlyList<SquadEvacuationLocation> Places => ability.locations;

        protected override AudioEventReference SnapSound { get; } = "UI/InGame/SnapHouse";

        protected override bool IsAvailable(SquadEvacuationLocation place) => place.IsAvailable(ability.BoardingSize);

        protected override Vector3 IconPoint(SquadEvacuationLocation place) => place.IconPoint;

        protected override void SetHover(SquadEvacuationLocation? place) => ability.SetHover(place);

        protected override void Choose(SquadEvacuationLocation place) => ability.Evacuate(place);
    }
}
