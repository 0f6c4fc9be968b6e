using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Brings the player's heroes and their squads onto an island, and a squad anew when it is lost.</summary>
sealed class Garrison : Component, IslandGameplayManager.IAwake
{
    const int mostSquads = 4;

    /// <summary>Seconds after which the island is shown without anybody, if the server hasn't said yet who plays.</summary>
    const double patience = 10;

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
    static EnglishSquad[] Muster(List<HeroDefinition> heroes)
    {
        var squads = heroes.ConvertAll(Defenders).ToArray();

        // The first copy of each kind takes longest.
        foreach (var kind in (Component[])[squads[^1], squads[^1].template.heroAgent, heroes[^1].monoHero!.agent]) kind.Object.Clone();
        return squads;
    }

    static EnglishSquad Defenders(HeroDefinition hero)
    {
        var kind = hero.harbinger!.classJob switch
        {
            HeroClass.ARCHERY => SoldierKind.archer,
            HeroClass.INFANTRY => SoldierKind.swordsman,
            HeroClass.PIKEMEN => SoldierKind.spearman,
            _ => SoldierKind.militia,
        };
        hero.monoHero = Squads.Figure(hero, kind);
        return Squads.English(kind, hero);
    }

    public void OnAwake(IslandGameplayManager manager) =>
        manager.islandStateTree.deployState.Activated += () => StartRoutine(Arrive(manager));

    /// <summary>One soldier a step.</summary>
    IEnumerator Arrive(IslandGameplayManager manager)
    {
        if (manager.currentIsland.Target is not { } island) yield break;
        var yaw = island.levelNode.levelState.levelTopology!.levelSetting.sceneSetting!.mood.FirstYaw;    // from where the island is seen first
        for (var end = Time.RealNow + patience; DataManager.Player is null && Time.RealNow < end;) yield return null;
        if (DataManager.Player is null) manager.EnterAfterDeployState();
        while (DataManager.Player is null) yield return null;
        var heroes = island.levelNode.campaign!.save.heroes.Where(static hero => hero.CanFight).Take(mostSquads).ToList();
        foreach (var hero in heroes) hero.harbinger!.Strengthen(hero);
        var mustering = Workers.Run(() => Muster(heroes));
        while (!mustering.IsCompleted) yield return null;
        var templates = mustering.Result;

        var towardsViewer = -Vector3.Transform(Vector3.UnitZ, Maths.Euler(LevelCamera.Instance.GetPitch(), yaw, 0));
        var sights = island.navSpotter.spots.ToDictionary(static spot => spot, spot => Visibility(spot, towardsViewer));
        yield return null;
        var squads = new EnglishSquad?[templates.Length];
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
            foreach (var squad in Squads.Enter(templates[i], heroes[i], spot, island.playerFaction))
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
