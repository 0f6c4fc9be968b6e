namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>The sounds of the weather: one loop for each of its parts, as loud as that is strong.</summary>
public sealed class WeatherAudio : ChildComponent<WorldWeather>
{
    /// <summary>A sound that goes on as long as its part of the weather is strong enough to be heard.</summary>
    [ByValue]
    public sealed class WeatherLoop(string loopString, string intensityString)
    {
        public string loopString = loopString, intensityString = intensityString;

        /// <summary>The component from which the sound is heard; null for everywhere.</summary>
        [NotCloned] public Component? source;

        public bool playing { get; private set; }

        public float intensity
        {
            get;
            set
            {
                if (field == value) return;
                field = value;
                if (playing != value > 0)
                {
                    playing = value > 0;
                    AudioEventWrapper.PostEvent(loopString, source, playing ? AudioAction.Play : AudioAction.Stop);
                }
                if (playing) Sounds.SetParameter(loopString, intensityString, value, source?.Object);
            }
        }

        public WeatherLoop() : this("", "") { }
    }

    const string intensity = "Intensity", nightBus = "Night";

    public WeatherLoop wind = new("Amb/WeatherWind", intensity), rain = new("Amb/Rain", intensity), snow = new("Amb/Snow", intensity);
    public WeatherLoop thunder = new("Amb/Thunder", intensity), night = new("Amb/Night", intensity);

    /// <summary>The snow cover from which on it is heard.</summary>
    public float minSnowCoverage = 0.3f;

    protected override void OnCreate() => wind.source = rain.source = snow.source = thunder.source = this;

    protected override void OnUpdate()
    {
        if (GetParent() is not { } weather) return;
        var now = weather.weatherSystem.current;
        wind.intensity = now.wind * 0.1f;
        rain.intensity = now.rainfall;
        thunder.intensity = now.thunder;
        snow.intensity = Math.Max(now.snowfall, Maths.InverseLerp(minSnowCoverage, 1, now.snowCoverage));
        night.intensity = snow.intensity < 0.05f && EnvironmentManager.Instance.day.dayPhase == DayPhase.Night ? 1 : 0;
    }

    protected override void OnEnable() => Mixer.SetMuted(nightBus, false);

    /// <summary>Lets the loops fade when the player leaves the island. The night's goes on, and nobody hears it.</summary>
    protected override void OnDisable()
    {
        wind.intensity = rain.intensity = snow.intensity = thunder.intensity = 0;
        Mixer.SetMuted(nightBus, true);
    }

    protected override void OnDestroy() => night.intensity = 0;
}
