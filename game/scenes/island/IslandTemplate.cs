namespace Varnhold.Skerrywar;

/// <summary>The template of every island. Its parts do their work in the order in which they stand here.</summary>
static class IslandTemplate
{
    /// <summary>Arrows that stay on the ground: enough to tell where it was hard, and too few to hide who fights there.</summary>
    const int arrows = 40;

    public static Island Build()
    {
        Faction english = new() { side = Faction.Side.English, flow = new() }, viking = new() { side = Faction.Side.Viking, flow = new() };
        (english.enemy, viking.enemy) = (viking, english);
        var island = new Island
        {
            playerFaction = english, enemyFaction = viking, raid = new(), painter = new(), fog = new(), voxelSpace = new(),
            moduleContainer = new(),
            navigationManager = new() { navigationMesh = new(), navMaterial = IslandMaterials.walkable },
            aoBaker = new(), wind = new(), village = new(), beaches = new(),
            navSpotter = new() { spotTemplate = new() },
        };
        _ = new SceneObject("Spot") { island.navSpotter.spotTemplate };
        _ = new SceneObject("Island")
        {
            island,
            new SceneObject("English") { english, english.flow },
            new SceneObject("Vikings") { viking, viking.flow, island.raid },
            Surroundings.Air(island.fog),
            new SceneObject("Paint") { island.painter },
            new SceneObject("Voxels") { island.voxelSpace },
            new SceneObject("Modules") { island.moduleContainer },
            new SceneObject("Surfaces", GameLayers.modules.number)
            {
                new IslandMeshColliders(), new SpriteStamperRoot { loose = false, capacity = arrows },
            },
            new SceneObject("Rock", GameLayers.voxels.number) { new VoxelColliders() },
            new SceneObject("Ground")
            {
                island.navigationManager, island.navigationManager.navigationMesh, new CorpseManager { onIsland = true },
                new SpriteStamperRoot { loose = false, capacity = arrows },
            },
            new SceneObject("Land") { new MeshMerger() },
            new SceneObject("Wind") { island.wind },
            Surroundings.Drift(),
            new SceneObject("Forest") { new ForestPlanter(), new SpriteMerger() },
            new SceneObject("Light") { island.aoBaker, new CliffColorizer(), new LandBaker() },
            new SceneObject("Village") { island.village, new WindowLights(), new Firelight() },
            new SceneObject("Beaches") { island.beaches },
            new SceneObject("Spots") { island.navSpotter },
            Roads(),
            Wildlife.Flock(),
            Wildlife.Ice(),
            SunkenLand.Build(),
            Wildlife.Gulls(new(0, 4.2f, 1), reach: new(6, 0.8f, 4.5f)),
            new SceneObject("Sight from above") { new TopdownCamera() },
            Surroundings.FogBank(),
        };
        island.Object.PrepareClones();
        return island;
    }

    /// <summary>Flat stones in narrow passages, at the foot and the head of stairs.</summary>
    static SceneObject Roads()
    {
        const float radius = 0.06f, thickness = 0.05f;
        const int corners = 6;
        var stone = new Mesh { Name = "Flat stone" };
        var middle = stone.Add(new(new(0, thickness, 0), Vector3.UnitY, default));
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + 0.3f * (i % 2)) / corners);
            stone.Add(new(new(cos * radius, thickness, sin * radius), Vector3.UnitY, default, Colour.Hex("a8a090")));
            stone.Add(new(new(cos * radius * 1.15f, -thickness, sin * radius * 1.15f), new(cos, 0, sin), default, Colour.Hex("6f6960")));
        }
        for (var i = 0; i < corners; i++)
        {
            var (top, next) = (1 + 2 * i, 1 + 2 * ((i + 1) % corners));
            stone.AddTriangle(middle, next, top);
            stone.AddTriangle(top, next, next + 1);
            stone.AddTriangle(top, next + 1, top + 1);
        }
        return new("Roads")
        {
            new NavRoads { segmentLength = 0.2f },
            new SceneObject("Stone", GameLayers.modules.number)
            {
                new MeshRenderer(stone, new Material(Shader.Named("lit"), "Road")),
            },
        };
    }
}
