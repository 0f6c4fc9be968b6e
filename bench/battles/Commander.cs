using System.Numerics;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>
/// Leads the squads as a player does who has just learnt the game. Each goes to where the nearest raiders land, one squad to a place first.
/// Squads that have lost half of their soldiers fill up in a house while no raiders are near. It uses no other ability.
/// </summary>
sealed class Commander(Island island)
{
    const double secondsToThink = 0.7;

    /// <summary>Raiders within this distance of each other are one band. A squad this near to raiders has no time to rest.</summary>
    const float together = 2;

    /// <summary>How far from a landing squads wait: swordsmen at the shore, archers behind them.</summary>
    const float atTheShore = 0.9f, bowshot = 2.2f;

    double nextThought;

    public void Lead()
    {
        if (Engine.Time.Now < nextThought) return;
        nextThought = Engine.Time.Now + secondsToThink;
        var places = Threats();
        var free = island.playerFaction.squads.OfType<EnglishSquad>()
            .Where(static squad => squad.CanTakeOrders && !squad.upgradeManager.IsMoveBlocked
                && squad.HeroAgent is { navPos.hasIsland: true }).ToList();
        free.RemoveAll(squad => Rest(squad, places));
        foreach (var place in places.Where(static place => place.Strength > 0))
            if (free.MinBy(squad => Distance(squad, place.Point)) is { } nearest)
            {
                Send(nearest, place.Point);
                free.Remove(nearest);
            }
        foreach (var squad in free)
            if (places.Count > 0) Send(squad, places.MinBy(place => Distance(squad, place.Point)).Point);
    }

    /// <summary>Places where raiders are ashore or will land soon, the most urgent first.</summary>
    List<(Vector3 Point, float Strength)> Threats()
    {
        var places = new List<(Vector3 Point, float Strength)>();
        foreach (var raider in island.enemyFaction.agents)
            if (raider.navPos.hasIsland) Add(raider.worldPosition);
        foreach (var ship in island.raid.waves.Where(static wave => wave.hasStarted)
            .SelectMany(static wave => wave.landings).Select(static landing => landing.ship))
            if (ship is { HasPassengers: true } && ship.GetLanding() is { } landing) Add(landing.spot.worldPosition);
        return places;

        void Add(Vector3 point)
        {
            var known = places.FindIndex(place => Vector3.Distance(place.Point, point) < together);
            if (known < 0) places.Add((point, 1));
            else places[known] = places[known] with { Strength = places[known].Strength + 1 };
        }
    }

    static float Distance(EnglishSquad squad, Vector3 point) => Vector3.Distance(squad.HeroAgent!.worldPosition, point);

    bool Rest(EnglishSquad squad, List<(Vector3 Point, float Strength)> places)
    {
        if (squad.upgradeManager.FindUpgrade<ReplenishAbility>() is not { } refill) return false;
        if (refill.IsActive) return true;
        if (squad.agents.Count > squad.SquadSize / 2 || !refill.IsIdle
            || places.Exists(place => Distance(squad, place.Point) < 2 * together)) return false;
        var house = island.village.houses.Select(static house => house.Get<SquadReplenishLocation>()!)
            .Where(static house => house.IsAvailable)
            .MinBy(house => house.GetDistanceFrom(squad.HeroAgent!.navPos));
        if (house is null) return false;
        refill.UseOnHouse(house);
        return true;
    }

    void Send(EnglishSquad squad, Vector3 point)
    {
        var distance = squad.template.Name == "Archer" ? bowshot : atTheShore;
        var own = squad.navSpotController.NavSpot;
        var spot = island.navSpotter.spots.Where(spot => spot == own || !spot.HasController())
            .MinBy(spot => Math.Abs(Vector3.Distance(spot.Transform.Position, point) - distance) + (spot == own ? -0.3f : 0));
        if (spot is not null) squad.navSpotController.MoveTo(spot, drawRoute: false);
    }
}
