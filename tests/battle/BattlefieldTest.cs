/*
 * Builds by hand what a battle needs, so that tests can put squads on a known piece of ground. The
 * constructor makes the sides and the island, hangs them into a campaign, lays a flat mesh and
 * runs the island's stages to their end, so a derived test finds the island already in play.
 * Agents come from Recruit and Raid, places from At and SpotAt. Battle takes the updater away
 * again and returns a whole battle scene with its own.
 */
using Tests.Islands;
using Varnhold;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.HeroGeneration;

namespace Tests.Battle;

/// <summary>A small flat island in the middle of the world, on which two sides can meet. It has a spot on each whole number.</summary>
public abstract class BattlefieldTest : NavMeshTest
{
    protected readonly Island island;
    protected readonly NavigationMesh ground = new();
    protected readonly Faction english, vikings;

    /// <summary>The updater that moves all agents. Call its <see cref="AgentUpdater.BeginThread"/>, or move the agents by hand.</summary>
    protected readonly AgentUpdater updater = new();

    /// <param name="width">Width of the island; even numbers only.</param>
    protected BattlefieldTest(int width = 8, int depth = 8)
    {
        Billboard.UpdateCameraRotation(Vector3.UnitZ);    // an earlier test may have turned it
        // The two sides point at each other, so one of the links has to be set after both exist.
        vikings = new() { side = Faction.Side.Viking, flow = new(), color = Colour.Black };
        english = new() { flow = new(), enemy = vikings };
        vikings.enemy = english;
        island = new()
        {
            size = new(width, 1, depth), voxelSpace = new(),
            navigationManager = new() { navigationMesh = ground }, village = new(), wind = new(),
            navSpotter = new() { spotTemplate = new() }, playerFaction = english, enemyFaction = vikings,
        };
        _ = new SceneObject("Spot") { island.navSpotter.spotTemplate };
        var level = new LevelNode { difficultySettings = new() };
        var campaign = new Campaign { levels = [level], meshPool = new() };
        SceneObject islands = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = islands.Transform };
        var manager = new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform };
        // The manager and the containers are in the scene before BuildCampaign runs; the campaign
        // is put together outside it and handed over.
        scene.Add(new SceneObject("Campaigns") { manager, generator, islands, map, HeroFigures.Studio() });
        _ = new SceneObject("Campaign")
        {
            campaign, campaign.meshPool,
            new SceneObject("Level")
            {
                level, new IslandProxy { island = island },
                new SceneObject("Island")
                {
                    island, island.voxelSpace, island.navigationManager, island.navSpotter, island.village, island.wind,
                    new SceneObject("English") { english, english.flow }, new SceneObject("Vikings") { vikings, vikings.flow },
                    new SceneObject("Ground") { ground },
                },
            },
        };
        // Go runs each stage to its end before the next begins: campaign, ground, voxels, then
        // entering, the spots and play. The flows come last, when ground and spots are there.
        Go(manager.BuildCampaign(campaign));
        island.levelNode = level;
        BuildGround(width, depth);
        Go(island.voxelSpace.OnIslandProcess(island, new SavedWave(island.size, 0)));
        Go(island.Enter());
        Go(island.navSpotter.OnIslandFirstEnter(island));
        Go(island.navSpotter.OnIslandEnter(island));
        Go(island.Play());
        foreach (var flow in (Varnhold.Skerrywar.TriFlow.TriFlowBehaviour[])[english.flow, vikings.flow])
        {
            flow.OnIslandAwake(island);
            Go(flow.OnIslandFirstEnter(island));
            Go(flow.OnIslandPlay(island));
        }
        scene.Add(new SceneObject("Updater") { new LevelPauser(), updater });
    }

    void BuildGround(int width, int depth)
    {
        var points = new List<Vector3>();
        var triangles = new List<int>();
        for (var z = 0; z < depth; z++)
        {
            for (var x = 0; x < width; x++)
            {
                // Each square has four points of its own, so neighbours share places but not
                // indexes. The first square gives the triangles 0, 1, 2 and 0, 2, 3. With width 8,
                // x runs from -4 to 4; an odd width would lie off centre, as the halving drops the
                // rest.
                var first = points.Count;
                foreach (var (right, up) in (ReadOnlySpan<(int, int)>)[(0, 0), (0, 1), (1, 1), (1, 0)])
                    points.Add(new(x + right - width / 2, -NavigationMesh.VertexDrop, z + up - depth / 2));
                triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            }
        }
        Assert.False(Build(ground, points, triangles, island).isBroken);
    }

    /// <summary>A whole battle without raiders. The test enters the island itself.</summary>
    protected IslandGameplayManager Battle()
    {
        (island.fog, island.painter, island.raid) = (new(), new(), new());
        updater.Object.Destroy();    // the battle has an updater of its own
        var battle = BattleScene.Build();
        // These parts are taken out before the battle enters the scene, so that it starts without
        // them.
        battle.GetBelow<RaidDriver>(inactive: true)!.Destroy();
        battle.GetBelow<IslandWinConditions>(inactive: true)!.Destroy();
        battle.Child("Sight/Hud/Parts/Battle")!.Destroy();    // it needs tables, which are not loaded here
        battle.GetBelow<Varnhold.Skerrywar.UI.EnemyLineupIntro>(inactive: true)!.Destroy();
        // Pools and interface enter the scene ahead of the battle, so they are there when it is
        // added.
        scene.Add(new SceneObject("Pools") { new PooledPrefabManager() });
        scene.Add(new SceneObject("Interface", new RectTransform()) { new GameSetup(), Varnhold.Skerrywar.UI.HeroIconPoolManager.Build() });
        scene.Add(battle);
        return battle.Get<IslandGameplayManager>()!;
    }

    /// <summary>
    /// Runs all steps at once, with no frame in between. Steps that wait for something only a later
    /// frame brings would never end here.
    /// </summary>
    protected static void Go(IEnumerator<GenInfo> steps)
    {
        while (steps.MoveNext()) { }
    }

    protected NavPos At(float x, float z) => On(ground, x, z);

    /// <summary>
    /// Gives the nearest spot even if a squad stands on it. It is not null as long as navSpotter
    /// has spots.
    /// </summary>
    protected NavSpot SpotAt(float x, float z) => island.navSpotter.NearestSpot(new(x, 0, z), includeOccupied: true)!;

    /// <summary>A squad of the player's, all of it in play.</summary>
    /// <param name="size">Number of soldiers, with the hero.</param>
    protected EnglishSquad Recruit(NavSpot spot, int size = 9) => Recruit(english, spot, size);

    internal static EnglishSquad Recruit(Faction side, NavSpot spot, int size = 9)
    {
        var template = Squads.English();
        template.baseSize = size;
        // The first call finds no hero and makes one; later calls take over the record of the one
        // they find.
        var known = HeroGeneratorUI.Instance.GetBelow<MonoHero>(inactive: true)?.heroRecord;    // one hero leads all squads
        return Squads.Enter(template, known ?? Squads.Hero(1, Colour.White), spot, side).Last();
    }

    /// <summary>A raider who attacks nobody.</summary>
    internal static Agent Peaceful()
    {
        // This is a template, to be given to CreateAgent or SpawnAgents. The Follower takes the
        // place of the Brain, so the raider still has one.
        var agent = Raiders.Recruit();
        agent.Get<DisembarkAttack>()!.Destroy();
        agent.Get<Brain>()!.Destroy();
        agent.Get<KillAllEnemies>()!.Destroy();
        agent.Get<Arsonist>()!.Destroy();
        agent.Object.Add(new Follower());
        return agent;
    }

    /// <summary>A squad of peaceful raiders, all in play.</summary>
    protected Squad Raid(NavSpot spot, int size = 4)
    {
        var band = Squads.Raiders().CreateSquad(spot.navPos, vikings);
        // SpawnAgents makes the soldiers from one template; SpawnAgent on each then brings them
        // into play.
        band.SpawnAgents(Peaceful(), size);
        foreach (var agent in band.agents) agent.SpawnAgent();
        return band;
    }
}
