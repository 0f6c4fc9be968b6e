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
            aoBaker = new() { hasTextures = false }, wind = new(), village = new(), beaches = new(),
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
}
