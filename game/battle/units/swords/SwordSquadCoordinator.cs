namespace Varnhold.Skerrywar;

/// <summary>Knows the swordsmen of a squad.</summary>
public sealed class SwordSquadCoordinator : SquadCoordinatorAgentTracker<Swordsman>
{
    public IReadOnlyList<Swordsman> TrackedSwordsmen => tracked;
}
