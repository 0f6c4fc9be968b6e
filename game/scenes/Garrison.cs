namespace Varnhold.Skerrywar;

/// <summary>Brings three squads onto an island, and some raiders who only stand at its shore.</summary>
sealed class Garrison : Component
{
    const int bandSize = 5;

    /// <summary>Who stands nearer to each other than this looks like one crowd.</summary>
    const float farApart = 3.5f;

    /// <summary>Squads stand before a house, not in its door.</summary>
    const float fromHouse = 1.5f;

    /// <summary>A squad that hides is of no use, however good its place may be.</summary>
    const float sightWeight = 8;

    /// <summary>The heads and sides of a squad, from its spot.</summary>
    static readonly Vector3[] outline = [new(0, 0.4f, 0), new(0.3f, 0.1f, 0.3f), new(-0.3f, 0.1f, 0.3f), new(0.3f, 0.1f, -0.3f), new(-0.3f, 0.1f, -0.3f)];

    /// <summary>Draws up all that copies are made of. Takes too long for a frame.</summary>
    static (EnglishSquad Squad, HeroDefinition[] Heroes, Squad Raiders, Agent Raider) Muster()
    {
        var squad = Squads.English();
        HeroDefinition[] heroes =
        [
            Squads.Hero(1, Colour.Hex("fbbf35"), Colour.Hex("dc9428"), SoldierKind.swordsman),
            Squads.Hero(2, Colour.Hex("4f9ade"), Colour.Hex("2f6fb4"), SoldierKind.archer),
            Squads.Hero(3, Colour.Hex("5ed3c4"), Colour.Hex("2f9c95"), SoldierKind.spearman),
        ];
        var (raiders, raider) = (Squads.Raiders(), Soldiers.Raider());

        // The first copy of each kind takes longest.
        foreach (var kind in (Component[])[squad, squad.template.heroAgent, heroes[^1].monoHero!.agent, raiders, raider]) kind.Object.Clone();
        return (squad, heroes, raiders, raider);
    }

    /// <summary>One soldier a step.</summary>
    /// <param name="yaw">From where the island is seen first.</param>
    public IEnumerator Arrive(Island island, float yaw)
    {
        var mustering = Task.Run(Muster);
        while (!mustering.IsCompleted) yield return null;
        var (template, heroes, raiders, raider) = mustering.Result;

        var towardsViewer = -Vector3.Transform(Vector3.UnitZ, Maths.Euler(LevelCamera.Instance.GetPitch(), yaw, 0));
        var sights = island.navSpotter.spots.ToDictionary(static spot => spot, spot => Visibility(spot, towardsViewer));
        var taken = new List<NavSpot>();
        yield return null;
        foreach (var hero in heroes)
        {
            if (Best(DefencePlace) is not { } spot) break;
            var squad = (EnglishSquad)template.CreateSquad(spot.navPos, island.playerFaction);
            squad.hero = hero;
            squad.SpawnHero(spot.navPos).SpawnAgent();
            for (var steps = squad.SpawnSoldiers(spot); steps.MoveNext();)
            {
                squad.agents[^1].SpawnAgent();
                yield return null;
            }
            squad.RaiseSquadSpawnComplete();
            yield return null;
        }

        if (Best(LandingPlace) is not { } shore) yield break;
        yield return null;
        var band = raiders.CreateSquad(shore.navPos, island.enemyFaction);
        for (var i = 0; i < bandSize; i++)
        {
            yield return null;
            band.CreateAgent(raider, shore.navPos + Vector3.Transform(Vector3.UnitZ * 0.26f, Maths.Euler(0, i * 360f / bandSize, 0))).SpawnAgent();
        }

        NavSpot? Best(Func<NavSpot, float> score)
        {
            var best = sights.Keys.Except(taken).MaxBy(spot => score(spot) + sightWeight * sights[spot] - 2 * Crowding(spot));
            if (best is not null) taken.Add(best);
            return best;
        }

        float Crowding(NavSpot spot) => taken.Sum(other => Math.Max(0, farApart - Vector3.Distance(spot.Transform.Position, other.Transform.Position)));

        float DefencePlace(NavSpot spot) =>
            Math.Min(spot.navPos.edgeDistance, 1) + 0.3f * spot.Transform.Position.Y - 0.5f * Math.Abs(island.village.DistanceToNearestHouse(spot.navPos) - fromHouse);

        static float LandingPlace(NavSpot spot) => -4 * spot.Transform.Position.Y;
    }

    /// <summary>How much of a squad there is seen, 0 to 1.</summary>
    static float Visibility(NavSpot spot, Vector3 towardsViewer) =>
        outline.Count(point => !Physics.Raycast(new(spot.Transform.Position + point, towardsViewer), out _, layers: GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask)) / (float)outline.Length;
}
