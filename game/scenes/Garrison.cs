namespace Varnhold.Skerrywar;

/// <summary>Brings three squads onto an island, and some raiders who only stand at its shore.</summary>
sealed class Garrison : Component, IslandGameplayManager.IAwake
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
    static ((EnglishSquad Squad, HeroDefinition Hero)[] Defenders, Squad Raiders, Agent Raider) Muster()
    {
        (EnglishSquad Squad, HeroDefinition Hero)[] defenders =
        [
            Defender(1, "b28ae8", "8660bf", SoldierKind.swordsman),
            Defender(2, "4f9ade", "2f6fb4", SoldierKind.archer),
            Defender(3, "5ed3c4", "2f9c95", SoldierKind.spearman),
        ];
        var (raiders, raider) = (Squads.Raiders(), Raiders.Recruit());

        // The first copy of each kind takes longest.
        var (squad, hero) = defenders[^1];
        foreach (var kind in (Component[])[squad, squad.template.heroAgent, hero.monoHero!.agent, raiders, raider]) kind.Object.Clone();
        return (defenders, raiders, raider);

        static (EnglishSquad, HeroDefinition) Defender(int id, string cloth, string shade, SoldierKind kind) =>
            (Squads.English(kind), Squads.Hero(id, Colour.Hex(cloth), Colour.Hex(shade), kind));
    }

    public void OnAwake(IslandGameplayManager manager) =>
        manager.islandStateTree.deployState.Activated += () => StartRoutine(Arrive(manager));

    /// <summary>One soldier a step.</summary>
    IEnumerator Arrive(IslandGameplayManager manager)
    {
        var island = manager.currentIsland.Target!;
        var yaw = island.levelNode.levelState.levelTopology!.levelSetting.sceneSetting!.mood.FirstYaw;    // from where the island is seen first
        var mustering = Workers.Run(Muster);
        while (!mustering.IsCompleted) yield return null;
        var (defenders, raiders, raider) = mustering.Result;

        var towardsViewer = -Vector3.Transform(Vector3.UnitZ, Maths.Euler(LevelCamera.Instance.GetPitch(), yaw, 0));
        var sights = island.navSpotter.spots.ToDictionary(static spot => spot, spot => Visibility(spot, towardsViewer));
        var taken = new List<NavSpot>();
        yield return null;
        foreach (var (squad, hero) in defenders)
        {
            if (Best(DefencePlace) is not { } spot) break;
            foreach (var _ in Squads.Enter(squad, hero, spot, island.playerFaction)) yield return null;
        }
        AudioEventWrapper.PostEvent("UI/InGame/SquadSpawn");    // once: all of them come within a second

        if (Best(LandingPlace) is { } shore)
        {
            yield return null;
            var band = raiders.CreateSquad(shore.navPos, island.enemyFaction);
            for (var i = 0; i < bandSize; i++)
            {
                yield return null;
                band.CreateAgent(raider, shore.navPos + Vector3.Transform(Vector3.UnitZ * 0.26f, Maths.Euler(0, i * 360f / bandSize, 0))).SpawnAgent();
            }
        }
        manager.EnterAfterDeployState();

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
