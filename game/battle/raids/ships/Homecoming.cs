namespace Varnhold.Skerrywar;

/// <summary>Lets an empty ship leave the beach, so that others can land there. Nobody stays aboard for ever.</summary>
public sealed class Homecoming : Component
{
    /// <summary>Seconds that a ship lies on the beach at most.</summary>
    public const float longestStay = 30;

    /// <summary>Seconds after which those go ashore who would rather shoot from aboard, or can't get to the bow.</summary>
    public const float longestSiege = 60;

    /// <summary>Seconds between the death of the last raider and the ship's departure.</summary>
    const float mourning = 4;

    Squad? crew;
    float ashore, alone;

    protected override void OnUpdate()
    {
        var ship = Get<Longship>()!;
        crew ??= ship.PassengerSquad;
        if (!ship.landed || Get<SquadEvacuationLocation>() is { squad: not null }) return;    // a squad wants to leave with the ship
        ashore += Time.Delta;
        if (ship.HasPassengers)
        {
            if (ashore >= longestSiege) ship.SendAshore();
            return;
        }
        if (crew.Alive() is not { hasActiveAgents: true }) alone += Time.Delta;
        if (alone < mourning && ashore < longestStay) return;
        Enabled = false;
        ship.Depart();
    }
}
