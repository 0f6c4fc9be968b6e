namespace Varnhold.Skerrywar;

/// <summary>
/// All that exists for as long as the program runs: the services, the states that lead from screen to screen, the campaign, and the menus
/// that any screen may open.
/// </summary>
static class Root
{
    public static SceneObject Build()
    {
        State start = Screen(), menu = Screen(), map = Screen(), island = Screen(), noCampaign = new();
        var stack = new Stack
        {
            startState = start, menuState = menu, campaignState = map, islandState = island, noCampaignState = noCampaign,
        };
        var game = new SceneObject("Game")
        {
            new GameSetup(),
            new SceneObject("Services")
            {
                new GameMaster(), new SleepWatch(), new TimeManager(), new InputHelpers(),
                new PooledPrefabManager(), new LoadingManager(), new UserAudioMixer(),
                ServerServices.Build(),
                new SceneObject("Ears") { new SoundListener(), new ClaimableAudioListener() },
                new SceneObject("Pointer") { new PointerPicture() },
            },
            new SceneObject("States")
            {
                stack,
                Off("Start", start), Off("Menu", menu), Off("Campaign map", map, ChartRoad.Build()),
                Off("Island", island), Off("No campaign", noCampaign),
            },
            Campaigns(),
            new SceneObject("Fog") { new FogVeil() },
            Interface.Build(),
            DemoAttractMode.Build(),
        };
        if (CommandLine.Has("raids")) game.Child("Interface/Screens/Menus")!.Add(RaidPlanning.RaidsMenu.Build());
        return game;
    }

    /// <summary>A state for a screen. Only one of them is active at a time.</summary>
    static State Screen() => new() { exclusive = true };

    static SceneObject Off(string name, State state, params ReadOnlySpan<SceneObject> parts)
    {
        var place = new SceneObject(name) { state };
        foreach (var part in parts) place.Add(part);
        place.Active = false;
        return place;
    }

    static SceneObject Campaigns()
    {
        SceneObject islands = new("Islands"), map = new("Map"), heroes = HeroFigures.Studio();
        heroes.Add(map);    // so that the colours of all their people are on one sheet
        var generator = new IslandGenerator { islandContainer = islands.Transform };
        return new("Campaigns")
        {
            new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform },
            generator, islands, heroes,
            new AudioStateListener(),
        };
    }
}
