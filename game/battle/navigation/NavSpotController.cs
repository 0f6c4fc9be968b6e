namespace Varnhold.Skerrywar;

/// <summary>
/// Holds the spot on which a squad of the player's stands, and sends the squad to another one. A spot belongs to one squad at a time.
/// </summary>
public sealed class NavSpotController : Component, ISquadSetup
{
    readonly WeakRef<EnglishSquad> squad = new();
    NavSpotFormationSquad formation = null!;
    EnglishPatherSquad pather = null!;

    /// <summary>The spot that the squad holds.</summary>
    public NavSpot? NavSpot { get; private set; }

    public EnglishSquad? Squad => squad.Target;

    /// <summary>Whether the squad can be sent elsewhere. It can't while it is busy with an ability.</summary>
    public bool CanMove => Squad is not { upgradeManager.IsMoveBlocked: true };

    public void SquadSetup(Squad squad)
    {
        if (squad is not EnglishSquad player) return;
        this.squad.Target = player;
        formation = squad.GetCoordinator<NavSpotFormationSquad>();
        pather = squad.GetCoordinator<EnglishPatherSquad>();
        pather.targetChanged += OnDestinationChanged;
        squad.onWipedOut += ReleaseSpot;
        MoveTo(Skerrywar.NavSpot.FindNearest(squad.GetNavPos().worldPosition, includeOccupied: false), drawRoute: false);
    }

    /// <param name="spot">The new spot. Null: the squad gives up its spot and goes nowhere.</param>
    /// <param name="drawRoute">Whether the player is shown the way.</param>
    /// <returns>False if the squad is there or on its way already.</returns>
    public bool MoveTo(NavSpot? spot, bool drawRoute)
    {
        if (spot == NavSpot) return false;
        ReleaseSpot();
        spot?.SetController(this);
        NavSpot = spot;
        pather.SetTarget(spot, drawRoute);
        formation.SetNavSpot(spot);
        return true;
    }

    public void ReleaseSpot()
    {
        if (NavSpot?.GetController() == this) NavSpot.SetController(null);
        NavSpot = null;
    }

    void OnDestinationChanged(IPathTarget? destination)
    {
        if (destination != NavSpot) ReleaseSpot();
    }

    protected override void OnDestroy() => ReleaseSpot();
}
