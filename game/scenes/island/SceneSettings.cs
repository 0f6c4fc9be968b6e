using Proto;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>The hours and seasons that islands are seen in, from <c>content/levels/scenes.tsv</c>.</summary>
static class SceneSettings
{
    const string file = "levels/scenes.tsv";

    /// <summary>The colours and the light that the table names.</summary>
    static readonly Dictionary<string, Mood> moods = new()
    {
        [nameof(Mood.Morning)] = Mood.Morning, [nameof(Mood.Noon)] = Mood.Noon, [nameof(Mood.Dusk)] = Mood.Dusk,
        [nameof(Mood.Night)] = Mood.Night, [nameof(Mood.Rain)] = Mood.Rain, [nameof(Mood.Winter)] = Mood.Winter,
        [nameof(Mood.Ember)] = Mood.Ember,
    };

    static readonly Lazy<List<SceneSetting>> all = new(Read);

    public static IReadOnlyList<SceneSetting> All => all.Value;

    public static SceneSetting springMorning => Named("Spring morning");

    /// <summary>The setting with a name from the table of levels; null if there is none.</summary>
    public static SceneSetting? Find(string name) => All.FirstOrDefault(setting => setting.Name == name);

    public static SceneSetting Named(string name) => Find(name) ?? throw new InvalidDataException($"There is no scene \"{name}\"");

    /// <summary>What is played on an island before the fight. Null where it is the usual tune for bright days.</summary>
    public static string? MusicOf(SceneSetting setting) =>
        setting.mood == Mood.Dusk || setting.mood == Mood.Night || setting.mood == Mood.Ember ? "Mus/LongEvenings"
        : setting.mood == Mood.Rain || setting.mood == Mood.Winter ? "Mus/WetAndCold" : null;

    /// <exception cref="InvalidDataException">The table can't be used.</exception>
    internal static List<SceneSetting> Read() => TableLine.Use(file, static () => TableLine.Read(file, Content.Text).ConvertAll(Of));

    static SceneSetting Of(TableLine line)
    {
        var mood = moods[line["mood"]];
        return new()
        {
            Name = line["scene"], mood = mood, year = line.Number<float>("year"), dayTime = mood.Hour / 24,
            weather = new WeatherKey
            {
                cloudCoverage = line.Number<float>("cloudCoverage"), rainfall = line.Number<float>("rainfall"),
                thunder = line.Number<float>("thunder"), snowfall = line.Number<float>("snowfall"),
                snowCoverage = line.Number<float>("snowCoverage"), wind = line.Number<float>("wind"),
                temperature = line.Number<float>("temperature"),
            },
            sunPath = mood.SunPath, sunIntensity = mood.SunStrength,
            seaColor = mood.Sea, fogColor = mood.FogBottom, minAmbientColor = mood.AmbientDown,
            maxAmbientColor = mood.AmbientUp, cloudColor = mood.Cloud,
            LandColor = mood.Grass, EdgeColor = mood.GrassRim,
            ShadowColor = mood.AmbientCorner, RoadColor = mood.Path, CliffTop = mood.Cliff[0],
            RoofColor = mood.Roof, WallColor = mood.Wall, BrickColor = mood.Stone,
        };
    }
}
