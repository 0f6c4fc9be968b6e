using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>The weather on its way from one key to the next.</summary>
/// <remarks>
/// The weather always stays possible: it rains and snows from clouds only, thunders only when it rains, and rain and snow together are
/// never more than 1. Setting one of these stops the weather where it is.
/// </remarks>
public record struct WeatherSystem(float time, WeatherKey key0, WeatherKey key1)
{
    public WeatherKey key0 = key0, key1 = key1;

    /// <summary>The present moment, in days.</summary>
    public float time = time;

    /// <summary>How far the weather is from one key to the other, 0 to 1.</summary>
    public readonly float t => VectorUtility.Remap(time, key0.time, key1.time, 0, 1);

    [JsonIgnore]
    public WeatherKey current
    {
        readonly get => WeatherKey.Lerp(key0, key1, t);
        set
        {
            key0 = value;
            key1 = value with { time = value.time + 1 };
            time = value.time;
        }
    }

    [JsonIgnore]
    public float cloudCoverage
    {
        readonly get => current.cloudCoverage;
        set
        {
            var now = current;
            if (now.cloudCoverage == value) return;
            current = now with
            {
                cloudCoverage = value,
                rainfall = Math.Min(now.rainfall, value),
                snowfall = Math.Min(now.snowfall, value),
                thunder = Math.Min(now.thunder, value),
            };
        }
    }

    [JsonIgnore]
    public float rainfall
    {
        readonly get => current.rainfall;
        set
        {
            if (rainfall == value) return;
            current = current with { rainfall = value };
            cloudCoverage = Math.Max(cloudCoverage, value);
            snowfall = Math.Min(snowfall, 1 - value);
            thunder = Math.Min(thunder, value);
        }
    }

    [JsonIgnore]
    public float snowfall
    {
        readonly get => current.snowfall;
        set
        {
            if (snowfall == value) return;
            current = current with { snowfall = value };
            rainfall = Math.Min(rainfall, 1 - value);
            cloudCoverage = Math.Max(cloudCoverage, value);
        }
    }

    [JsonIgnore]
    public float thunder
    {
        readonly get => current.thunder;
        set
        {
            if (thunder == value) return;
            current = current with { thunder = value };
            rainfall = Math.Max(rainfall, value);
        }
    }

    [JsonIgnore]
    public float snowCoverage
    {
        readonly get => current.snowCoverage;
        set => key0.snowCoverage = key1.snowCoverage = value;
    }

    [JsonIgnore]
    public float wind
    {
        readonly get => current.wind;
        set => key0.wind = key1.wind = value;
    }

    [JsonIgnore]
    public float temperature
    {
        readonly get => current.temperature;
        set => key0.temperature = key1.temperature = value;
    }

    /// <summary>Moves the weather in time, together with the way that it has still to go.</summary>
    public void MoveTo(float day)
    {
        var by = day - time;
        (time, key0.time, key1.time) = (day, key0.time + by, key1.time + by);
    }
}
