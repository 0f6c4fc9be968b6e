/*
 * Checks how weather is blended, kept consistent, drawn by chance, carried between islands and
 * turned into light and wind, and when the time of day moves on. The constructor builds one level
 * whose setting starts at day time 0.45 and year 0.5, and adds a battle scene from which the tests
 * take the managers. Tests of a whole island change that shared setting first and then call
 * environment.Begin, which applies it; several others write the weather system directly. Weather
 * times count in days.
 */
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.ProfileInternals;
using Varnhold.Skerrywar.Tutorial;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Islands;

public sealed class WeatherTests : WorldTest
{
    readonly IslandGameplayManager battle;
    readonly EnvironmentManager environment;
    readonly WorldWeather weather;
    readonly Island island = new();
    readonly Campaign campaign = new();
    readonly SceneSetting setting = new() { dayTime = 0.45f, year = 0.5f };

    public WeatherTests()
    {
        var level = island.levelNode = new() { levelState = { levelTopology = new() { levelSetting = new() { sceneSetting = setting } } } };
        campaign.levels.Add(level);
        scene.Add(new SceneObject("Campaign") { campaign, new SceneObject("Level") { level } });
        var root = BattleScene.Build();
        scene.Add(root);
        battle = root.Get<IslandGameplayManager>()!;
        (environment, weather) = (EnvironmentManager.Instance, WorldWeather.Instance);
    }

    static WeatherSystem Between(WeatherKey a, WeatherKey b, float time) => new(time, a, b);

    [Theory]
    [InlineData(10, 12, 11, 0.5f)]
    [InlineData(10, 12, 9, 0)]
    [InlineData(10, 12, 13, 1)]
    [InlineData(7, 7, 7, 1)]
    [InlineData(12, 10, 11.5f, 0.25f)]
    public void Weather_goes_from_key_to_key(float from, float to, float now, float expected)
    {
        // The value of t is (now - from) / (to - from), held between 0 and 1: 11.5 on the way from
        // 12 back to 10 gives 0.25. Two keys at the same time give 1. Wind runs from 0 to 1 here,
        // so it equals t.
        var system = Between(new() { time = from }, new() { time = to, wind = 1 }, now);
        Assert.Equal((expected, expected), (system.t, system.wind));
    }

    /// <summary>Before: cloud, rain, snow, thunder; what is set; after.</summary>
    [Theory]
    [InlineData(0.2f, 0, 0.5f, 0.9f, "rain", 0.8f, 0.8f, 0.8f, 0.2f, 0.8f)]
    [InlineData(0.3f, 0.6f, 0, 0, "snow", 0.7f, 0.7f, 0.3f, 0.7f, 0)]
    [InlineData(0.4f, 0.2f, 0, 0, "thunder", 0.6f, 0.6f, 0.6f, 0, 0.6f)]
    [InlineData(1, 0.5f, 0.2f, 0.4f, "cloud", 0.1f, 0.1f, 0.1f, 0.1f, 0.1f)]
    public void What_is_set_stays_possible(float cloud, float rain, float snow, float thunder,
        string what, float value, float cloudAfter, float rainAfter, float snowAfter, float thunderAfter)
    {
        var system = default(WeatherSystem);
        system.current = new() { cloudCoverage = cloud, rainfall = rain, snowfall = snow, thunder = thunder };
        // The first row shows the limits: rain 0.8 lifts cloud from 0.2 to 0.8, cuts snow from 0.5
        // to the 0.2 that is left of 1, and lowers thunder from 0.9 to 0.8. In the last row cloud
        // 0.1 brings the other three down to 0.1.
        switch (what)
        {
            case "rain": system.rainfall = value; break;
            case "snow": system.snowfall = value; break;
            case "thunder": system.thunder = value; break;
            default: system.cloudCoverage = value; break;
        }
        Assert.Equal(cloudAfter, system.cloudCoverage, 1e-5f);
        Assert.Equal(rainAfter, system.rainfall, 1e-5f);
        Assert.Equal(snowAfter, system.snowfall, 1e-5f);
        Assert.Equal(thunderAfter, system.thunder, 1e-5f);
    }

    [Fact]
    public void Seasons_begin_in_December_March_June_and_September()
    {
        MonthlyProbability table = new Vector4(0.9f, 0.7f, 0.6f, 0.8f);
        // The vector holds winter, spring, summer and autumn, while the table starts in January,
        // so the first value fills entries 0, 1 and 11.
        Assert.Equal([0.9f, 0.9f, 0.7f, 0.7f, 0.7f, 0.6f, 0.6f, 0.6f, 0.8f, 0.8f, 0.8f, 0.9f], table);
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(0.5f, true, false)]
    public void Winters_bring_snow_and_summers_rain(float year, bool rains, bool snows)
    {
        setting.year = year;
        environment.sceneSetting = setting;
        // Year 0 lies in winter and 0.5 in summer. Chances of 2 make clouds and precipitation
        // certain, so what falls hangs on the season.
        foreach (var table in (MonthlyProbability[])[weather.cloudsProbability, weather.precipitationProbability])
            Array.Fill(table.probabilities, 2);
        weather.changeProbability = 2;
        weather.AdvanceWeather(year, 5);
        Assert.InRange(5, weather.weatherSystem.key0.time, weather.weatherSystem.key1.time);
        var key = weather.weatherSystem.key1;
        Assert.Equal((1f, rains, snows), (key.cloudCoverage, key.rainfall > 0, key.snowfall > 0));
        Assert.Equal(snows, key.snowCoverage > 0.5f);
    }

    [Fact]
    public void Nothing_is_drawn_while_the_next_key_lies_ahead()
    {
        weather.weatherSystem = Between(new() { time = 1 }, new() { time = 3, wind = 1 }, 1);
        Chance.Main.Seed(4);
        weather.AdvanceWeather(0, 2);
        // Time 2 still lies between the keys at 1 and 3, so no random number may be used up: the
        // next one must be the first that seed 4 gives.
        Assert.Equal(new Chance(4).Float(), Chance.Main.Float());
        Assert.Equal(0.5f, weather.weatherSystem.wind);
    }

    [Fact]
    public void The_weather_goes_on_from_island_to_island()
    {
        // Its next change would come on a day that no battle gets to.
        campaign.save.weatherSystem = Between(new() { time = 7 }, new() { time = 7.02f, wind = 1 }, 7.01f);
        environment.Begin(island);
        Assert.Equal(0.45f, weather.weatherSystem.time);
        Assert.Equal(0.5f, weather.weatherSystem.wind, 1e-3f);
        // Begin moves the saved keys to the new day time and keeps their distance. From 7.01 there
        // was 0.01 of a day left until 7.02, so the key now lies at 0.45 + 0.01 and the blend
        // stays at one half.
        Assert.Equal(0.46f, weather.weatherSystem.key1.time, 1e-3f);
        environment.End(island);
        Assert.Equal(weather.weatherSystem, campaign.save.weatherSystem);
        Assert.False(environment.Object.Active);
    }

    [Fact]
    public void A_level_begins_in_its_own_weather_which_changes_during_the_battle()
    {
        setting.weather = new() { cloudCoverage = 1, rainfall = 0.8f, wind = 0.4f };
        environment.Begin(island);
        Assert.Equal((0.8f, 0.4f), (MathF.Round(weather.weatherSystem.rainfall, 2), MathF.Round(weather.weatherSystem.wind, 2)));
        // This constant hides the battle field within the method. It puts the latest time for the
        // next key at 0.58.
        const float battle = 0.13f;    // of a day
        Assert.InRange(weather.weatherSystem.key1.time, 0.45f, 0.45f + battle);
    }

    [Fact]
    public void Snow_that_falls_during_a_battle_lies()
    {
        setting.year = 0;
        setting.weather = new() { cloudCoverage = 1, snowfall = 1, temperature = -1 };
        weather.changeProbability = 0;
        environment.Begin(island);
        weather.AdvanceWeather(0, 0.45f + 0.1f);
        // The setting names no snow cover, so what lies here came from a tenth of a day of full
        // snowfall.
        Assert.InRange(weather.weatherSystem.snowCoverage, 0.3f, 1);
    }

    [Theory]
    [InlineData(false, false, false, false)]
    [InlineData(true, false, false, true)]
    [InlineData(true, true, false, false)]
    [InlineData(true, true, true, true)]
    public void Time_goes_on_in_battles_only(bool plays, bool isTaught, bool clock, bool runs)
    {
        environment.Begin(island);
        Assert.Equal(0.45f, environment.day.value);
        var states = battle.islandStateTree;
        battle.GetBelow<StartLevelTutorial>(inactive: true)?.Destroy();    // it would end a lesson that nobody takes
        states.islandState.Activate();
        states.playState.SetActive(plays);
        states.tutorialState.SetActive(isTaught);
        states.clockState.SetActive(clock);
        Frames(100, 0.1);
        // The day runs while the play state is active and either the tutorial state is not or the
        // clock state is too. Then 100 frames of 0.1 seconds add 0.003 days.
        Assert.Equal(runs ? 0.453f : 0.45f, environment.day.value, 1e-4f);
    }

    /// <summary>Between two islands of a voyage, the game may have been closed.</summary>
    [Theory]
    [InlineData(0, 0.7f)]
    [InlineData(0.5f, 0)]
    public void On_a_voyage_the_weather_comes_along_unless_it_rains_on_the_next_island_but_snow_stays_there(float rainThere, float windThen)
    {
        var save = new CampaignSave { prefs = new(CampaignDifficulty.Normal, skipTutorial: false, allowReplays: false) };
        save.weatherSystem.current = new() { time = 0.4f, wind = 0.7f, cloudCoverage = 1, snowCoverage = 1 };
        // Writing and reading the save stands for closing the game, so the weather has to survive
        // in what is serialised.
        var json = System.Text.Json.JsonSerializer.Serialize(save, ProfileFormat.Default.CampaignSave);
        campaign.save = System.Text.Json.JsonSerializer.Deserialize(json, ProfileFormat.Default.CampaignSave)!;
        setting.weather = new() { rainfall = rainThere, cloudCoverage = rainThere };
        environment.Begin(island);
        // Before a dry level the saved wind of 0.7 is kept; rain of 0.5 brings in the level's own
        // weather, whose wind is 0.
        Assert.Equal(windThen, weather.weatherSystem.key0.wind, 1e-4f);
        Assert.Equal(0, weather.weatherSystem.snowCoverage);
    }

    [Fact]
    public void A_level_without_a_setting_keeps_the_last_one()
    {
        environment.Begin(island);
        island.levelNode.levelState.levelTopology = null;
        environment.Begin(island);
        Assert.Equal(0.45f, environment.day.value);
        Assert.True(environment.Object.Active);
    }

    [Theory]
    [InlineData(0.25f, 1, 0)]
    [InlineData(0.5f, 0, 1)]
    [InlineData(0, 0, -1)]
    public void The_sun_goes_round_in_a_day(float hour, float x, float y)
    {
        setting.dayTime = hour;
        environment.GetBelow<TimeOfDay>(inactive: true)!.ApplyLighting(setting);
        // The rows lie on a circle, with X as the sine and Y as minus the cosine of the hour taken
        // as a full turn: 0.25 gives 1 and 0.
        Assert.Equal(x, Shader.Globals.GetVector("_SunDir").X, 1e-5f);
        Assert.Equal(y, Shader.Globals.GetVector("_SunDir").Y, 1e-5f);
    }

    [Fact]
    public void Clouds_take_the_sun_away()
    {
        environment.Begin(island);
        // Replacing the current values gives a clear sky whatever Begin has set, so the comparison
        // starts from the full sun.
        weather.weatherSystem.current = new() { time = 0.45f };
        Frames(2);
        var clear = Shader.Globals.GetColour("_SunColour").R;
        weather.weatherSystem.cloudCoverage = 1;
        Frames(2);
        Assert.InRange(Shader.Globals.GetColour("_SunColour").R, 0, clear * 0.3f);
    }

    [Fact]
    public void The_clocks_of_the_wind_run_faster_in_a_storm()
    {
        environment.Begin(island);
        var wind = WorldWind.Instance;
        weather.weatherSystem.current = new() { time = 0.45f, wind = 1 };
        Assert.Equal(4, wind.speedFactor);
        // Reset starts the clocks anew. After 20 frames of 0.05 seconds, one second at factor 4
        // makes windTime 4 and sqrtWindTime its root, 2.
        wind.Reset();
        Frames(20, 0.05);
        Assert.Equal(4, wind.windTime, 1e-3f);
        Assert.Equal(2, wind.sqrtWindTime, 1e-3f);
    }
}
