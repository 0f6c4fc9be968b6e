using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>How a level's island looks: its hour, its season and its colours. All light in the world comes from here.</summary>
public sealed class SceneSetting : DataAsset
{
    public int index;

    /// <summary>The finer tones that go with the colours below, such as the damp and the dry patches of a meadow.</summary>
    public Mood mood = Mood.Morning;

    /// <summary>The weather when the player comes. Null: as it happens to be.</summary>
    public WeatherKey? weather;

    /// <summary>Time of year, 0 to 1, from one winter to the next.</summary>
    public float year;

    /// <summary>Time of day, 0 to 1, from midnight to midnight.</summary>
    public float dayTime;

    /// <summary>Degrees by which the sun's way over the sky is turned. At 0 the sun rises where x grows.</summary>
    public float sunPath;

    /// <summary>Factor on the colours of the sun.</summary>
    public float sunIntensity = 10;

    /// <summary>Factor on both colours of the air.</summary>
    public float ambientIntensity = 1;

    public Colour seaColor, fogColor, minAmbientColor, maxAmbientColor, cloudColor;

    public Colour LandColor, EdgeColor, ShadowColor, RoadColor, CliffTop;

    public Colour RoofColor = new(0, 1, 1);
    public Colour WallColor = new(0.9f, 0.9f, 0.85f);
    public Colour BrickColor = new(0.9f, 0.9f, 0.85f);
}
