namespace Varnhold.Skerrywar;

/// <summary>Lets a ship that lies on the beach drift home once nobody is left of those who came with it.</summary>
public sealed class Homecoming : Component
{
    /// <summary>Seconds after the last one has died.</summary>
    const float mourning = 4;

    Squad? crew;
    float alone;

    protected override void OnUpdate()
    {
        var ship = Get<Longship>()!;
        crew ??= ship.PassengerSquad;
        if (Get<SquadEvacuationLocation>() is { squad: not null }) return;    // others want to go with it
        var isWanted = crew.Alive() is { hasActiveAgents: true } || Get<SquadEvacuationLocation>() is { squad: not null };
        if (!ship.landed || ship.HasPassengers || isWanted) return;
        alone += Time.Delta;
        if (alone < mourning) return;
        Enabled = false;
        ship.Depart();
    }
}
