using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>What is saved of a campaign.</summary>
public sealed class CampaignSave
{
    /// <summary>How far the raiders have come. They start off the map.</summary>
    public int vikingFrontierPosition = -2;

    /// <summary>Goes on from island to island.</summary>
    public WorldWeather.WeatherSystem weatherSystem;

    /// <summary>The time of year. A whole number is the middle of a winter.</summary>
    public float year2 = 0.3f;
}
