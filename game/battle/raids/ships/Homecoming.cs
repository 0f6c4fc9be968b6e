namespace Varnhold.Skerrywar;

/// <summary>Lets a ship on the beach drift home once all who came with it are dead.</summary>
public sealed class Homecoming : Component
{
    /// <summary>Seconds between the death of the last raider and the ship's departure.</summary>
    const float mourning = 4;

    Squad? crew;
    float alone;

    protected override void OnUpdate()
    {
        var ship = Get<Longship>()!;
        crew ??= ship.PassengerSquad;
        if (Get<SquadEvacuationLocation>() is { squad: not null }) return;    // a squad wants to leave with the ship
        var isWanted = crew.Alive() is { hasActiveAgents: true } || Get<SquadEvacuationLocation>() is { squad: not null };
        if (!ship.landed || ship.HasPassengers || isWanted) return;
        alone += Time.Delta;
        if (alone < mourning) return;
        Enabled = false;
        ship.Depart();
    }
}
