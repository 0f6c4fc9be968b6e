/*
 * Holds static methods that developers run by typing a name, from ending a battle to changing the
 * weather, the inventory or the display. DebugConsole finds the public ones that bear the
 * attribute, offers those whose scope fits where the player is, and parses the typed word into the
 * one parameter. A returned string is the answer; null or void becomes "Done". The methods reach
 * the game through shared instances such as Battle, Campaign and Profile, so a scope has to match
 * what its method needs. Several commands refuse with a message unless a voyage is under way.
 */
using Varnhold.Skerrywar.NavDebuggers;
using Varnhold.Skerrywar.RaidPlanning;
using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>What developers can do by name, beside what players can do. A new command is one more method here.</summary>
static class DebugCommands
{
    /// <summary>
    /// The answer when Voyage is null; the commands that give it have changed nothing by then.
    /// </summary>
    const string onlyOnVoyages = "Only on a voyage: the player's own things are the server's";

    static IslandGameplayManager Battle => IslandGameplayManager.Instance;

    /// <summary>
    /// Relies on a campaign being there, so it is for commands with the Campaign scope.
    /// </summary>
    static Campaign Campaign => CampaignManager.Instance.GetCampaign()!;

    /// <summary>
    /// Null without a save, and also with a save that is no voyage, so one test covers both.
    /// </summary>
    static CampaignSave? Voyage => Profile.campaign is { isVoyage: true } save ? save : null;

    // In a battle

    [DebugCommand("Win Level", DebugScope.Level)]
    public static string? WinLevel() => End(Battle.endOfLevel.ReportWon);

    [DebugCommand("Lose Level", DebugScope.Level)]
    public static string? LoseLevel() => End(Battle.endOfLevel.ReportWiped);

    /// <summary>
    /// Takes the report as a method, so that winning and losing share one check: the battle must be
    /// active and have no result yet. Otherwise the report isn't called and the answer says why.
    /// </summary>
    static string? End(Action report)
    {
        if (!Battle.islandStateTree.battleState.IsActive || Battle.endOfLevel.resultReported) return "There is no battle to end";
        report();
        return null;
    }

    /// <summary>
    /// Being void, it answers "Done" whatever comes of the try.
    /// </summary>
    [DebugCommand("Coins : Pay Out", DebugScope.Level)]
    public static void PayOutCoins() => Battle.coinDispenser.TryPayOut();

    [DebugCommand("Coins : Preview", DebugScope.Level)]
    public static void PreviewCoins() => Battle.coinDispenser.Preview();

    [DebugCommand("Film", DebugScope.Level)]
    public static void Film()
    {
        UIManager.Instance.GetBelow<InsideMenu>()?.CloseMenu();
        CinematicCamera.EnterCinematicMode();
    }

    [DebugCommand("Restart Level", DebugScope.Level)]
    public static void RestartLevel() => Battle.levelLeaver.RestartLevel();

    [DebugCommand("Exit Level", DebugScope.Level)]
    public static void ExitLevel() => Battle.levelLeaver.QuitToMap();

    /// <summary>
    /// Handed out by reference, so that an assignment such as Weather.wind = share reaches the
    /// system itself.
    /// </summary>
    static ref WeatherSystem Weather => ref WorldWeather.Instance.weatherSystem;

    /// <summary>
    /// Begins the next day, so that the weather, which was set for the last one, goes on by itself from what is set now.
    /// </summary>
    static ref WeatherSystem ChangedWeather()
    {
        var environment = EnvironmentManager.Instance;
        // The order matters: the current weather is stamped with the old day before the day moves
        // on, which leaves the stamp one day behind. The other way round both would be the same.
        Weather.current = Weather.current with { time = environment.day };
        environment.day += 1;
        return ref Weather;
    }

    [DebugCommand("Weather : Print", DebugScope.Level)]
    public static string PrintWeather() => Weather.current.DebugText().Trim('\n');

    /// <summary>
    /// The left side runs first, so the day has moved on before the rainfall is read and raised.
    /// From 0.4 it goes to 0.5, told as a percentage; from 0.95 it stops at 1, and the next call
    /// starts again at 0.
    /// </summary>
    [DebugCommand("Cycle Rain", DebugScope.Level)]
    public static string CycleRain() => $"{ChangedWeather().rainfall = Next(Weather.rainfall):P0}";

    [DebugCommand("Cycle Snowfall", DebugScope.Level)]
    public static string CycleSnowfall() => $"{ChangedWeather().snowfall = Next(Weather.snowfall):P0}";

    /// <summary>A little more each time, and none after all.</summary>
    static float Next(float amount) => amount < 1 ? Math.Min(amount + 0.1f, 1) : 0;

    [DebugCommand("Rain", DebugScope.Level)]
    public static void SetRain(float share) => ChangedWeather().rainfall = share;

    [DebugCommand("Snowfall", DebugScope.Level)]
    public static void SetSnowfall(float share) => ChangedWeather().snowfall = share;

    [DebugCommand("Clouds", DebugScope.Level)]
    public static void SetClouds(float share) => ChangedWeather().cloudCoverage = share;

    [DebugCommand("Thunder", DebugScope.Level)]
    public static void SetThunder(float share) => ChangedWeather().thunder = share;

    /// <summary>
    /// Wind, lying snow and temperature are set without ChangedWeather, so the day doesn't move on
    /// as it does for rain, snowfall, clouds and thunder.
    /// </summary>
    [DebugCommand("Wind", DebugScope.Level)]
    public static void SetWind(float share) => Weather.wind = share;

    [DebugCommand("Lying Snow", DebugScope.Level)]
    public static void SetSnow(float share) => Weather.snowCoverage = share;

    [DebugCommand("Temperature", DebugScope.Level)]
    public static void SetTemperature(float degrees) => Weather.temperature = degrees;

    /// <summary>Sounds and weather follow at once, the light with the next hour for which there are colours.</summary>
    [DebugCommand("Hour", DebugScope.Level)]
    public static string SetHour(float hour)
    {
        var environment = EnvironmentManager.Instance;
        environment.day.hour = hour;
        // A setting's dayTime is a fraction of a day: 0.5 stands for 12, which is 1 away from hour
        // 13. If two are equally near, the first is taken.
        var nearest = SceneSettings.All.MinBy(setting => Math.Abs(setting.dayTime * 24 - hour))!;
        Daylight.Shine(nearest);
        return $"{hour}:00, in the light of \"{nearest.Name}\". Shadows stay where they were baked";
    }

    /// <summary>
    /// An island that has no style yet gets one with the first colour command.
    /// </summary>
    static IslandStyle Style => Battle.currentIsland.Target!.Object.GetOrAdd<IslandStyle>();

    [DebugCommand("Leaves : Above", DebugScope.Level)]
    public static void SetLeavesAbove(Colour colour) => Style.upColor = colour;

    [DebugCommand("Leaves : Below", DebugScope.Level)]
    public static void SetLeavesBelow(Colour colour) => Style.treeColor = colour;

    [DebugCommand("Show under Pointer", DebugScope.Level)]
    public static string ShowUnderPointer(NavPosDebugger.GizmoMode mode)
    {
        // Replaces the whole list, so modes chosen before no longer show.
        NavPosDebugger.gizmoModes = [mode];
        return "\"What is under the pointer?\" shows it";
    }

    [DebugCommand("Try Hero", DebugScope.Level)]
    public static string? TryHero(HeroPreviewDefinition hero)
    {
        if (Voyage is null) return "Only on a voyage, or after ./play island: the server knows who fights in the chapters";
        Battle.squadSpawner.Join(hero.CreatePreviewHero());
        return null;
    }

    // On the chart

    [DebugCommand("Colour Map by", DebugScope.Campaign)]
    public static string ColourMap(GraphNodeProperty property)
    {
        CampaignGraphDebugger.gizmoType = property;
        return "\"What is the map made of?\" shows it";
    }

    [DebugCommand("Island References", DebugScope.Campaign)]
    public static string TellReferences(LevelNode island)
    {
        var test = island.Object.GetOrAdd<LevelReferencesTest>();
        // The setup is run by hand, because the list that it fills is read right after.
        test.OnLevelSetup(island);
        return test.obects.Count == 0 ? "It refers to nothing" : string.Join('\n', test.obects.Select(LevelObjectRegistry.NameOf));
    }

    [DebugCommand("Sail To", DebugScope.Campaign)]
    public static void SailTo(LevelNode island) => CampaignMapUI.instance.Choose(island);

    [DebugCommand("Paint All Islands", DebugScope.Campaign)]
    public static void PaintAllIslands()
    {
        // Goes over the levels that the spawner has put on the chart, while the two commands below
        // go over the campaign's own list.
        foreach (var level in Campaign.GetBelow<LevelSpawner>()!.spawnedLevels)
            level.Show(new(IslandFate.Won, stars: 3, ruins: ""), instant: false);
    }

    [DebugCommand("Generate All Islands", DebugScope.Campaign)]
    public static void GenerateAllIslands() => Campaign.levels.ForEach(static level => level.PrepareIsland());

    [DebugCommand("Generate All Available Islands", DebugScope.Campaign)]
    public static void GenerateAvailableIslands() =>
        Campaign.levels.FindAll(static level => level.isPlayable).ForEach(static level => level.PrepareIsland());

    /// <summary>
    /// The text stores the factor and tells it in one go. It replaces the last one: 2 and then 3
    /// makes 3, not 6.
    /// </summary>
    [DebugCommand("Modify Raid Multiplier", DebugScope.Campaign)]
    public static string ModifyRaidMultiplier(float factor) =>
        $"Raids are {Raid.bountyScale = factor} times as large, from the next battle on";

    [DebugCommand("Raid by Plan", DebugScope.Campaign)]
    public static string FollowPlan(RaidSketch raid)
    {
        // The sketch goes through table and plan here and now, and only the finished definition is
        // put down for later battles.
        Raid.handmade = RaidTable.Build(raid).ToPlan("").raidDef;
        return "So it comes to each island, from the next one on";
    }

    [DebugCommand("Recruit One", DebugScope.Campaign)]
    public static string? RecruitOne(HeroDefinition hero)
    {
        if (Voyage is null) return onlyOnVoyages;
        // The console takes its heroes from Profile.campaign, the save that Voyage gives as well,
        // so this marks the save's own hero.
        hero.recruited = true;
        return null;
    }

    [DebugCommand("Recruit All", DebugScope.Campaign)]
    public static string? RecruitAll()
    {
        // Without a voyage this does nothing, and the next line says why.
        Voyage?.heroes.ForEach(static hero => hero.recruited = true);
        return Voyage is null ? onlyOnVoyages : null;
    }

    /// <summary>
    /// Adds and tells the new sum at once: 250 becomes "350 coins".
    /// </summary>
    [DebugCommand("Add 100 Coins", DebugScope.Campaign)]
    public static string AddCoins() => Voyage is { } save ? $"{save.coinBank += 100} coins" : onlyOnVoyages;

    /// <summary>
    /// The filters are read by DebugConsole, which offers and accepts only upgrades of one of these
    /// types. Without any filter a parameter would take every upgrade.
    /// </summary>
    [DebugCommand("Add to Inventory", DebugScope.Campaign)]
    public static string? AddToInventory(
        [UpgradeTypeFilter(HeroUpgradeTypeEnum.Item), UpgradeTypeFilter(HeroUpgradeTypeEnum.Consumable)] HeroUpgradeDefinition thing)
    {
        if (Voyage is null) return onlyOnVoyages;
        Profile.AddUpgradeToInventories(thing, starting: false);
        return null;
    }

    [DebugCommand("Add All Items to Inventory", DebugScope.Campaign)]
    public static string? AddAllItems()
    {
        if (Voyage is null) return onlyOnVoyages;
        // No word is typed here, so no filter applies; Things itself keeps to the same two types.
        foreach (var thing in Things) Profile.AddUpgradeToInventories(thing, starting: false);
        return null;
    }

    [DebugCommand("Clear Inventory", DebugScope.Campaign)]
    public static void ClearInventory() => Profile.campaign!.inventory.Clear();

    // Anywhere

    static IEnumerable<HeroUpgradeDefinition> Things =>
        Assets.All<HeroUpgradeDefinition>()
            .Where(static thing => thing.typeEnum is HeroUpgradeTypeEnum.Item or HeroUpgradeTypeEnum.Consumable);

    /// <summary>
    /// Without a scope the attribute takes All, which is -1 and has every bit set, so the command
    /// is offered in a battle, on the chart and in the main menu.
    /// </summary>
    [DebugCommand("Meta Inventory : Print")]
    public static string PrintMetaInventory() => string.Join('\n', Profile.user.inventory.upgrades);

    [DebugCommand("Meta Inventory : Clear")]
    public static void ClearMetaInventory() => Profile.user.inventory = new();

    [DebugCommand("Meta Inventory : Populate")]
    public static void PopulateMetaInventory()
    {
        foreach (var thing in Things) Profile.AddToMetaInventory(thing, 0, starting: false);
    }

    [DebugCommand("Hero : Print", DebugScope.Campaign)]
    public static string DescribeHero(HeroDefinition hero) => ObjectDumper.Dump(hero).Trim('\n');

    [DebugCommand("Island : Print", DebugScope.Campaign)]
    public static string DescribeLevelState(LevelNode island) => $"{island.levelState}\n{ObjectDumper.Dump(island.levelState).Trim('\n')}";

    [DebugCommand("Voyage : Print", DebugScope.Campaign)]
    public static string PrintVoyage() => ObjectDumper.Dump(Profile.campaign).Trim('\n');

    [DebugCommand("User Stats")]
    public static string UserStats() => ObjectDumper.Dump(Profile.user.stats).Trim('\n');

    [DebugCommand("Unlock Very Hard")]
    public static void UnlockVeryHard() => Profile.SetMaxDifficulty(CampaignDifficulty.VeryHard);

    [DebugCommand("Cycle Language")]
    public static string CycleLanguage() => LocalizationHelpers.NextLanguage();

    [DebugCommand("Language")]
    public static void SetLanguage(LanguageName language) => LocalizationHelpers.SetLanguage(language);

    /// <summary>
    /// Parse makes a term of any word that isn't empty, so keys that the game lacks get here, too.
    /// The same goes for the names of sounds below.
    /// </summary>
    [DebugCommand("Text")]
    public static string TellText(LocalizationTermName text) => LocalizationHelpers.Translate(text.term);

    [DebugCommand("Sound")]
    public static void PlaySound(AudioEventName sound) => AudioEventWrapper.PostEvent(sound.eventName);

    /// <summary>Lets a class tell more of what it does, up to all. After that it is quiet again.</summary>
    [DebugCommand("Tell More")]
    public static string TellMore(DebugChannelGroup about)
    {
        // Adds 1 to the enum's number, so the steps must follow each other without gaps and
        // Verbose must be the last. From there it goes back to Quiet.
        about.Verbosity = about.Verbosity == DebugVerbosity.Verbose ? DebugVerbosity.Quiet : about.Verbosity + 1;
        return $"{about.Verbosity}. \"What has just happened?\" shows it";
    }

    // Display

    [DebugCommand("Toggle Debug Display")]
    public static void ToggleDebugDisplay() => DebugDisplay.ToggleShown();

    /// <summary>
    /// Parse gives null for an empty string, so the line isn't whole until a name is typed.
    /// </summary>
    [DebugCommand("Take Picture")]
    public static string TakePicture(string name)
    {
        UIManager.Instance.GetBelow<InsideMenu>()?.CloseMenu();    // or it stands on the picture
        return Scenes.First<Screenshotter>()!.TakeScreenshot(name);
    }

    [DebugCommand("Toggle Safe Area")]
    public static void ToggleSafeArea() => DebugDisplay.ToggleSafeArea();

    [DebugCommand("Display Notch")]
    public static void ShowNotch(NotchSide side) => IPhoneScreenGuide.SetShown(side);

    /// <summary>
    /// The table lists Screen.Sizes under the type (int, int), where the names of the parts don't
    /// count, so this and the picture size offer the same sizes, typed as width, "x" and height.
    /// </summary>
    [DebugCommand("Display Resolution")]
    public static void SetResolution((int width, int height) size) => Screen.SetSize(size.width, size.height);

    /// <summary>
    /// The word is "on" or "off"; the table knows no others for a bool.
    /// </summary>
    [DebugCommand("Display Full Screen")]
    public static void SetFullScreen(bool on) => Screen.FullScreen = on;

    [DebugCommand("Picture Size", DebugScope.Level)]
    public static void SetPictureSize((int width, int height) size) =>
        (CameraScreenshotter.Instance.width, CameraScreenshotter.Instance.height) = size;

    /// <summary>How smooth the edges on F12's pictures are, from 1 to 2. The smoothest take four times as long.</summary>
    [DebugCommand("Picture Smoothness", DebugScope.Level)]
    public static void SetPictureSmoothness(float factor) => CameraScreenshotter.Instance.aaFactor = factor;

    /// <summary>Speed of the camera that a gamepad flies: sideways, up and ahead, in units a second.</summary>
    [DebugCommand("Film Speed", DebugScope.Level)]
    public static string SetFilmSpeed(Vector3 speed)
    {
        // A line ending in "2 1 4" sets 2 sideways, 1 up and 4 ahead. Without a controller in the
        // scenes nothing is set.
        if (Scenes.First<CinematicCameraController>() is not { } pilot) return "Nobody flies the camera";
        pilot.panSpeed = speed;
        // Turning has its own speed, which this command leaves as it is and only tells.
        return $"It turns with a speed of {pilot.yawSpeed}";
    }

    [DebugCommand("Pictures with Interface", DebugScope.Level)]
    public static string ShowInterface(bool on)
    {
        // Takes no picture itself, but sets what F12 goes by.
        CameraScreenshotter.Instance.showUi = on;
        return "F12 takes a picture";
    }
}
