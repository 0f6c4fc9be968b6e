namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>Makes the weather: a chain of keys, each drawn from the one before it and from the month.</summary>
public sealed partial class WorldWeather : Singleton<WorldWeather>, EnvironmentManager.IStartLevel, EnvironmentManager.IEndLevel
{
    static readonly DebugChannelGroup debugChannel = new("Environment Debug", DebugVerbosity.Normal);
    static readonly ShaderId cloudCoverageId = "_CloudCoverage", snowAmountId = "_SnowAmount",
        yearId = "_Year", frostId = "_Frost", saturationId = "_Saturation";

    // Likelihoods for winter, spring, summer and autumn

    public MonthlyProbability cloudsProbability = new Vector4(0.7f, 0.2f, 0.1f, 0.7f);
    public MonthlyProbability windProbability = new Vector4(0.3f, 0.1f, 0.1f, 0.5f);
    public MonthlyProbability precipitationProbability = new Vector4(0.9f, 0.7f, 0.7f, 0.8f);
    public MonthlyProbability thunderProbability = new Vector4(0, 0, 0.8f, 0.4f);

    /// <summary>The temperature under a closed sky. A clear one makes winters colder and summers warmer.</summary>
    public MonthlyProbability temperature = new Vector4(0, 0, 0.8f, 0.4f);

    /// <summary>Days between two keys: at least and at most.</summary>
    public Vector2 timeBetweenChanges = new(1, 4);

    /// <summary>How quickly snow comes to lie and melts. Where keys follow each other in minutes, that has to be quicker, too.</summary>
    public float groundPace = 1;

    /// <summary>How likely a new key changes the wind, the clouds, and the rain; each is decided by itself.</summary>
    public float changeProbability = 0.4f;

    public WindParticleSystem snowParticles = null!, rainParticles = null!;

    [NotCloned] public WeatherSystem weatherSystem;

    bool stepRainNext;

    public void StartLevel(EnvironmentManager manager, LevelNode level)
    {
        var save = level.campaign?.save;
        weatherSystem = save?.weatherSystem ?? default;
        var comesAlong = save is { isVoyage: true } && weatherSystem.key1.time > 0;
        // The weather is that of the last island, where it may have been a later day.
        if (weatherSystem.time > manager.day) weatherSystem.MoveTo(manager.day);
        // A level may begin in weather of its own, which goes on its way after a while. On a voyage only rain and snow do so, and what lies
        // on the ground.
        if (manager.sceneSetting?.weather is { } weather)
        {
            weatherSystem.snowCoverage = weather.snowCoverage;    // as its season and colours have it
            if (!comesAlong || weather.precipitation > 0)
            {
                weatherSystem.key0 = weather with { time = manager.day - 1e-4f };
                weatherSystem.key1 = weather with { time = manager.day + timeBetweenChanges.X };
            }
        }
        AdvanceWeather(manager.year, manager.day);
        var now = weatherSystem.current;
        Prepare(snowParticles, now.snowfall);
        Prepare(rainParticles, now.rainfall);
        foreach (var style in AllBelow<IslandStyle2>()) style.Apply(manager.year);
        foreach (var own in LevelObjectRegistry.AllReferenced<IslandStyle2>(level.levelState)) own.Apply(manager.year);
    }

    static void Prepare(WindParticleSystem particles, float amount)
    {
        particles.Object.Active = amount > 0;
        particles.amount = amount;
        if (amount > 0) particles.Prewarm(200, 4);
    }

    public void EndLevel(EnvironmentManager manager, LevelNode level)
    {
        if (level.campaign is { } campaign) campaign.save.weatherSystem = weatherSystem;
    }

    protected override void OnUpdate()
    {
        var manager = EnvironmentManager.Instance;
        AdvanceWeather(manager.year, manager.day);
        ApplyWeather();

        // Rain and snow take turns: each moves on in every second frame, and is drawn halfway in the other.
        var (moving, waiting) = stepRainNext ? (rainParticles, snowParticles) : (snowParticles, rainParticles);
        if (moving.Object.Active)
        {
            moving.Step(Time.Delta * 2);
            moving.SetInterpolator(0);
        }
        if (waiting.Object.Active) waiting.SetInterpolator(0.5f);
        stepRainNext = !stepRainNext;
    }

    /// <summary>Takes the weather on to a moment, with as many new keys as that needs.</summary>
    public void AdvanceWeather(Year year, float day)
    {
        weatherSystem.time = day;
        Shader.Globals.Set(yearId, (float)year);
        while (weatherSystem.key1.time < day)
        {
            var (before, last) = (weatherSystem.key0, weatherSystem.key1);
            var next = NextKey(last, year);
            OnScreenDebug.Show(debugChannel, 0, 10, DebugVerbosity.Normal,
                $"in {next.time - day:0.0} days clouds {next.cloudCoverage:P0}, rain {next.rainfall:P0}, snow {next.snowfall:P0}");
            rainParticles.Object.Active = before.rainfall > 0 || last.rainfall > 0 || next.rainfall > 0;
            snowParticles.Object.Active = before.snowfall > 0 || last.snowfall > 0 || next.snowfall > 0;
            (weatherSystem.key0, weatherSystem.key1) = (last, next);
        }
    }

    WeatherKey NextKey(in WeatherKey last, Year year)
    {
        var chance = Chance.Main;
        var month = year.month;
        var next = last;
        var days = chance.Float(timeBetweenChanges.X, timeBetweenChanges.Y);
        next.time += days;
        if (IsLikely(changeProbability)) next.wind = Math.Clamp(chance.Float() + windProbability[month] - 1, 0, 1);
        if (IsLikely(changeProbability)) next.cloudCoverage = IsLikely(cloudsProbability[month]) ? 1 : 0;

        var precipitation = 0f;
        if (next.cloudCoverage == 1)
        {
            var isNew = last.cloudCoverage < 0.5f || IsLikely(changeProbability);
            precipitation = isNew ? Math.Clamp(chance.Float() + 2 * precipitationProbability[month] - 1, 0, 1) : last.precipitation;
        }
        next.temperature = temperature[month] - 2 * year.winterSummerWave * (1 - next.cloudCoverage);
        (next.snowfall, next.rainfall) = next.temperature < 0 ? (precipitation, 0f) : (0f, precipitation);
        next.thunder = next.rainfall > 0.2f && IsLikely(thunderProbability[month]) ? 1 : 0;

        days *= groundPace;
        var cover = Maths.MoveTowards(last.snowCoverage, 1, days * (next.snowfall + last.snowfall) * 0.2f);
        cover = Maths.MoveTowards(cover, 0, days * next.rainfall * 2);
        next.snowCoverage = Maths.MoveTowards(cover, 0, days * Math.Max(0, next.temperature) * 0.5f);
        return next;

        bool IsLikely(float probability) => chance.Float() < probability;
    }

    /// <summary>Tells shaders and particles the present weather.</summary>
    public void ApplyWeather()
    {
        var now = weatherSystem.current;
        Publish(now);
        Fall(snowParticles, now.snowfall);
        Fall(rainParticles, now.rainfall);
    }

    public static void Publish(in WeatherKey now)
    {
        var values = Shader.Globals;
        var clouds = now.cloudCoverage;
        var cloudCoverageVector =
            new Vector4(clouds, Maths.Lerp(1.05f, 0.7f, clouds) * values.GetFloat(saturationId), Maths.Lerp(1, 0.4f, clouds), 0);
        values.Set(cloudCoverageId, cloudCoverageVector);
        values.Set(snowAmountId, now.snowCoverage);
        values.Set(frostId, now.frost);
        values.Switch("_FROST_ON", now.frost > 0);
        values.Switch("_SNOW_ON", now.snowCoverage > 0);
    }

    static void Fall(WindParticleSystem particles, float amount)
    {
        if (amount > 0) particles.Object.Active = true;
        particles.amount = amount;
    }
}
