namespace Varnhold.Skerrywar;

/// <summary>Brings three squads onto an island, and another one for each that is lost.</summary>
sealed class Garrison : Component, IslandGameplayManager.IAwake
{
    /// <summary>Who stands nearer to each other than this looks like one crowd.</summary>
    const float farApart = 3.5f;

    /// <summary>Squads stand before a house, not in its door.</summary>
    const float fromHouse = 1.5f;

    /// <summary>A squad that hides is of no use, however good its place may be.</summary>
    const float sightWeight = 8;

    /// <summary>Seconds that an island does without a squad that was lost.</summary>
    const float mourning = 12;

    /// <summary>The heads and sides of a squad, from its spot.</summary>
    static readonly Vector3[] outline = [new(0, 0.4f, 0), new(0.3f, 0.1f, 0.3f), new(-0.3f, 0.1f, 0.3f), new(0.3f, 0.1f, -0.3f), new(-0.3f, 0.1f, -0.3f)];

    /// <summary>Draws up all that copies are made of. Takes too long for a frame.</summary>
    static (EnglishSquad Squad, HeroDefinition Hero)[] Muster()
    {
        (EnglishSquad Squad, HeroDefinition Hero)[] defenders =
        [
            Defender(1, "b28ae8", "8660bf", SoldierKind.swordsman),
            Defender(2, "4f9ade", "2f6fb4", SoldierKind.archer),
            Defender(3, "5ed3c4", "2f9c95", SoldierKind.spearman),
        ];

        // The first copy of each kind takes longest.
        var (squad, hero) = defenders[^1];
        foreach (var kind in (Component[])[squad, squad.template.heroAgent, hero.monoHero!.agent]) kind.Object.Clone();
        return defenders;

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
        var defenders = mustering.Result;

        var towardsViewer = -Vector3.Transform(Vector3.UnitZ, Maths.Euler(LevelCamera.Instance.GetPitch(), yaw, 0));
        var sights = island.navSpotter.spots.ToDictionary(static spot => spot, spot => Visibility(spot, towardsViewer));
        yield return null;
        var squads = new EnglishSquad?[defenders.Length];
        for (var i = 0; i < squads.Length; i++)
            for (var steps = Enter(i); steps.MoveNext();) yield return null;
        AudioEventWrapper.PostEvent("UI/InGame/SquadSpawn");    // once: all of them come within a second
        manager.EnterAfterDeployState();

        var playState = manager.islandStateTree.playState;
        while (playState.IsActive)
        {
            yield return Wait.Seconds(1);
            for (var i = 0; i < squads.Length && playState.IsActive; i++)
            {
                if (squads[i] is not { isWipedOut: true } lost) continue;
                yield return Wait.Seconds(mourning);
                if (!playState.IsActive) yield break;
                lost.Object.Destroy();
                for (var steps = Enter(i); steps.MoveNext();) yield return null;
                AudioEventWrapper.PostEvent("UI/InGame/SquadSpawn");
            }
        }

        IEnumerator Enter(int i)
        {
            if (BestPlace(i) is not { } spot) yield break;
            foreach (var squad in Squads.Enter(defenders[i].Squad, defenders[i].Hero, spot, island.playerFaction))
            {
                squads[i] = squad;
                yield return null;
            }
        }

        NavSpot? BestPlace(int newcomer)
        {
            var others = squads.Where((squad, i) => i != newcomer && squad.IsAlive()).Select(static squad => squad!.GetNavPos().worldPosition).ToArray();
            return sights.Keys.Where(static spot => !spot.HasController()).MaxBy(spot => Merit(spot) + sightWeight * sights[spot]
                - 2 * others.Sum(other => Math.Max(0, farApart - Vector3.Distance(spot.Transform.Position, other))));
        }

        float Merit(NavSpot spot) =>
            Math.Min(spot.navPos.edgeDistance, 1) + 0.3f * spot.Transform.Position.Y - 0.5f * Math.Abs(island.village.DistanceToNearestHouse(spot.navPos) - fromHouse);
    }

    /// <summary>How much of a squad there is seen, 0 to 1.</summary>
    static float Visibility(NavSpot spot, Vector3 towardsViewer) =>
        outline.Count(point => !Physics.Raycast(new(spot.Transform.Position + point, towardsViewer), out _, layers: GameLayers.sightBlockersMask | GameLayers.moduleSurfacesMask)) / (float)outline.Length;
}
