using System.Globalization;

namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>The weather at one moment. All but time and temperature go from 0 to 1.</summary>
public record struct WeatherKey
{
    /// <summary>The moment, in days.</summary>
    public float time;

    public float cloudCoverage, rainfall, snowfall;

    /// <summary>Snow that lies on the ground.</summary>
    public float snowCoverage;

    public float wind, thunder;

    /// <summary>Below 0 it snows instead of raining.</summary>
    public float temperature;

    public readonly float frost => Math.Clamp(0.5f - temperature, 0, 1);

    public readonly float precipitation => rainfall + snowfall;

    /// <summary>The weather for developers, one thing a line.</summary>
    public readonly string DebugText() => string.Create(CultureInfo.InvariantCulture, $"""

        time {time:F2}
        cloudCoverage {cloudCoverage:F2}
        rainFall {rainfall:F2}
        snowfall {snowfall:F2}
        snowCoverage {snowCoverage:F2}
        wind {wind:F2}
        thunder {thunder:F2}
        """);

    public static WeatherKey Lerp(in WeatherKey a, in WeatherKey b, float t) => new()
    {
        time = Maths.Lerp(a.time, b.time, t),
        cloudCoverage = Maths.Lerp(a.cloudCoverage, b.cloudCoverage, t),
        rainfall = Maths.Lerp(a.rainfall, b.rainfall, t),
        snowfall = Maths.Lerp(a.snowfall, b.snowfall, t),
        snowCoverage = Maths.Lerp(a.snowCoverage, b.snowCoverage, t),
        wind = Maths.Lerp(a.wind, b.wind, t),
        thunder = Maths.Lerp(a.thunder, b.thunder, t),
        temperature = Maths.Lerp(a.temperature, b.temperature, t),
    };
}
