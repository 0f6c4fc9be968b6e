/*
 * Sends the player's English squads after raiders who stand on land. Lead may be called at every
 * step but thinks once in 1.5 seconds at most: it finds the raider nearest to each squad's hero
 * and picks the spot closest to him.
 */
namespace Varnhold.Skerrywar;

/// <summary>Leads the squads while nobody plays: each goes to the raiders nearest to it, as soon as they are ashore.</summary>
sealed class Lieutenant(Island island)
{
    const float secondsToThink = 1.5f;

    double nextThought;

    public void Lead()
    {
        if (Time.Now < nextThought) return;
        nextThought = Time.Now + secondsToThink;
        var raiders = island.enemyFaction.agents.FindAll(static raider => raider.navPos.hasIsland);
        if (raiders.Count == 0) return;
        foreach (var squad in island.playerFaction.squads.OfType<EnglishSquad>())
        {
            if (!squad.CanTakeOrders || squad.HeroAgent is not { navPos.hasIsland: true } hero) continue;
            var goal = raiders.MinBy(raider => Vector3.Distance(raider.worldPosition, hero.worldPosition))!.worldPosition;
            // A squad's own spot stays in the choice although it is taken; if it is the closest,
            // no order is given.
            var own = squad.navSpotController.NavSpot;
            var spot = island.navSpotter.spots.Where(spot => spot == own || !spot.HasController())
                .MinBy(spot => Vector3.Distance(spot.Transform.Position, goal));
            if (spot is not null && spot != own) squad.navSpotController.MoveTo(spot, drawRoute: false);
        }
    }
}
