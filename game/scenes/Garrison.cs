namespace Varnhold.Skerrywar;

/// <summary>Brings three squads onto an island, and some raiders who only stand at its shore.</summary>
sealed class Garrison : Component
{
    const int raiders = 5;

    public IEnumerator Arrive(Island island)
    {
        HeroDefinition[] heroes = [Squads.Hero(1, Colour.Hex("fbbf35"), Colour.Hex("dc9428")), Squads.Hero(2, Colour.Hex("4f9ade"), Colour.Hex("2f6fb4")), Squads.Hero(3, Colour.Hex("5ed3c4"), Colour.Hex("2f9c95"))];
        var template = Squads.English();
        var spots = island.navSpotter.spots.OrderByDescending(static s => s.navPos.edgeDistance + s.navPos.position.Y).Take(heroes.Length).ToArray();
        for (var i = 0; i < Math.Min(heroes.Length, spots.Length); i++)
        {
            var squad = (EnglishSquad)template.CreateSquad(spots[i].navPos, island.playerFaction);
            squad.hero = heroes[i];
            squad.SpawnHero(spots[i].navPos);
            for (var steps = squad.SpawnSoldiers(spots[i]); steps.MoveNext();) yield return null;
            foreach (var agent in squad.agents) agent.SpawnAgent();
            squad.RaiseSquadSpawnComplete();
            yield return null;
        }
        var shore = island.navSpotter.spots.MinBy(static s => s.navPos.position.Y);
        if (shore is null) yield break;
        var band = Squads.Raiders().CreateSquad(shore.navPos, island.enemyFaction);
        band.SpawnAgents(Soldiers.Raider(), raiders);
        foreach (var agent in band.agents) agent.SpawnAgent();
    }
}
