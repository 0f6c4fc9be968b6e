using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>The hours and seasons that islands are seen in.</summary>
static class SceneSettings
{
    public static readonly SceneSetting springMorning = Of("Spring morning", Mood.Morning, year: 0.25f, new()
    {
        cloudCoverage = 0.1f, wind = 0.1f, temperature = 0.3f,
    });
    public static readonly SceneSetting springNoon = Of("Spring noon", Mood.Noon, year: 0.3f, new()
    {
        cloudCoverage = 0.05f, wind = 0.08f, temperature = 0.6f,
    });
    public static readonly SceneSetting springEvening = Of("Spring evening", Mood.Dusk, year: 0.3f, new()
    {
        wind = 0.08f, temperature = 0.5f,
    });
    public static readonly SceneSetting summerNoon = Of("Summer noon", Mood.Noon, year: 0.5f, new() { wind = 0.05f, temperature = 2 });
    public static readonly SceneSetting autumnDusk = Of("Autumn dusk", Mood.Dusk, year: 0.75f, new()
    {
        cloudCoverage = 0.05f, wind = 0.25f, temperature = 0.6f,
    });

    public static readonly SceneSetting winter = Of("Winter", Mood.Winter, year: 0.02f,
        new() { cloudCoverage = 0.3f, snowfall = 0.3f, snowCoverage = 1, wind = 0.1f, temperature = -0.5f });

    public static readonly SceneSetting night = Of("Night", Mood.Night, year: 0.45f, new() { wind = 0.1f, temperature = 0.8f });

    public static readonly SceneSetting rain = Of("Rain", Mood.Rain, year: 0.62f,
        new() { cloudCoverage = 1, rainfall = 0.8f, thunder = 0.7f, wind = 0.45f, temperature = 0.5f });

    public static readonly SceneSetting springShower = Of("Spring shower", Mood.Rain, year: 0.28f,
        new() { cloudCoverage = 0.7f, rainfall = 0.35f, wind = 0.2f, temperature = 0.4f });

    public static readonly SceneSetting summerEvening = Of("Summer evening", Mood.Dusk, year: 0.52f, new()
    {
        wind = 0.05f, temperature = 1.4f,
    });

    /// <summary>Hours that only later chapters have.</summary>
    static readonly SceneSetting[] ofLaterChapters =
    [
        Of("Autumn mist", Mood.Morning, year: 0.78f, new() { cloudCoverage = 0.5f, temperature = 0.2f }),
        Of("Storm", Mood.Rain, year: 0.8f, new() { cloudCoverage = 1, rainfall = 1, thunder = 1, wind = 0.9f, temperature = 0.3f }),
        Of("Winter morning", Mood.Winter, year: 0.06f, new() { cloudCoverage = 0.1f, snowCoverage = 1, wind = 0.05f, temperature = -0.3f }),
        Of("Winter dusk", Mood.Winter, year: 0.98f,
            new() { cloudCoverage = 0.6f, snowfall = 0.6f, snowCoverage = 1, wind = 0.3f, temperature = -0.8f }),
        Of("Ember dusk", Mood.Ember, year: 0.7f, new() { cloudCoverage = 0.2f, wind = 0.5f, temperature = 1 }),
    ];

    public static IReadOnlyList<SceneSetting> All { get; } =
    [
        springMorning, springNoon, springEvening, summerNoon, autumnDusk, winter, night, rain, springShower, summerEvening,
        .. ofLaterChapters,
    ];

    /// <summary>The setting with a name from the table of levels.</summary>
    public static SceneSetting Named(string name) =>
        All.FirstOrDefault(setting => setting.Name == name) ?? throw new InvalidDataException($"There is no scene \"{name}\"");

    /// <summary>What is played on an island before the fight. Null where it is the usual tune for bright days.</summary>
    public static string? MusicOf(SceneSetting setting) =>
        setting.mood == Mood.Dusk || setting.mood == Mood.Night || setting.mood == Mood.Ember ? "Mus/LongEvenings"
        : setting.mood == Mood.Rain || setting.mood == Mood.Winter ? "Mus/WetAndCold" : null;

    static SceneSetting Of(string name, Mood mood, float year, WeatherKey weather) => new()
    {
        Name = name, mood = mood, year = year, dayTime = mood.Hour / 24,
        sunPath = mood.SunPath, weather = weather, sunIntensity = mood.SunStrength,
        seaColor = mood.Sea, fogColor = mood.FogBottom, minAmbientColor = mood.AmbientDown,
        maxAmbientColor = mood.AmbientUp, cloudColor = mood.Cloud,
        LandColor = mood.Grass, EdgeColor = mood.GrassRim,
        ShadowColor = mood.AmbientCorner, RoadColor = mood.Path, CliffTop = mood.Cliff[0],
        RoofColor = mood.Roof, WallColor = mood.Wall, BrickColor = mood.Stone,
    };
}
