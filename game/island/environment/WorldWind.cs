namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>How hard the wind blows, for all that moves in it. Its clocks run faster in a storm.</summary>
public sealed class WorldWind : Singleton<WorldWind>
{
    const float minWindSpeed = 1, maxWindSpeed = 4;

    /// <summary>The value at which the clocks begin anew: much larger numbers would move in steps.</summary>
    const float clockRound = 1_000_000;

    static readonly ShaderId maxWindTimeId = "_MaxWindTime", windTimeId = "_WindTime",
        sqrtWindTimeId = "_SqrtWindTime", windInterpolatorId = "_WindInterpolator",
        maxWindSpeedId = "_MaxWindSpeed", minWindSpeedId = "_MinWindSpeed", windSpeedId = "_WindSpeed";

    float maxWindTime;

    /// <summary>Seconds that pass as fast as the wind blows, and as fast as the root of that.</summary>
    [NotCloned] public float windTime, sqrtWindTime;

    /// <summary>How hard the wind blows: 0 in a calm, 1 in a storm.</summary>
    public float windiness => WorldWeather.Instance.weatherSystem.wind;

    /// <summary>Factor on the wind of an island.</summary>
    public float speedFactor => Maths.Lerp(minWindSpeed, maxWindSpeed, windiness);

    public void Reset() => maxWindTime = windTime = sqrtWindTime = 0;

    protected override void OnUpdate()
    {
        float wind = windiness, speed = speedFactor;
        maxWindTime = (maxWindTime + Time.Delta * maxWindSpeed * wind) % clockRound;
        windTime = (windTime + Time.Delta * speed) % clockRound;
        sqrtWindTime = (sqrtWindTime + Time.Delta * MathF.Sqrt(speed)) % clockRound;
        var values = Shader.Globals;
        values.Set(maxWindTimeId, maxWindTime);
        values.Set(windTimeId, windTime);
        values.Set(sqrtWindTimeId, sqrtWindTime);
        values.Set(windInterpolatorId, wind);
        values.Set(maxWindSpeedId, maxWindSpeed);
        values.Set(minWindSpeedId, minWindSpeed);
        values.Set(windSpeedId, speed);
    }
}
