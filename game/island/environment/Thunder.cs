namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>Lightning and thunder, from a storm that wanders around the island.</summary>
public sealed class Thunder : ChildComponent<WorldWeather>
{
    /// <summary>How far the storm is from the island, in units: at most, and at least as a share of that.</summary>
    const float stormRadius = 50, nearest = 0.2f;

    const float strikeHeight = 4;

    /// <summary>Seconds that thunder takes for a unit of the way.</summary>
    const float soundDelay = 0.125f;

    static readonly ShaderId flashColorId = "_FlashColor", flashDirId = "_FlashDir";

    public Colour color = Colour.White;

    /// <summary>Factor on the colour of a flash.</summary>
    public float intensity = 10;

    /// <summary>Seconds from one flash to the next, at least and at most, in the heaviest storm.</summary>
    public Vector2 intervals = new(1, 10);

    /// <summary>
    /// How bright a flash is, by the seconds since it began. One of the curves is drawn for each flash, but never the last.
    /// </summary>
    public Curve[] flashCurves = [];

    /// <summary>Objects from which thunder is heard. One that is off is free.</summary>
    readonly List<SceneObject> soundObjects = [];

    IEnumerator stormRoutine = null!;
    bool isFlashing;

    public float thunderLevel => GetParent()?.weatherSystem.current.thunder ?? 0;

    protected override void OnCreate()
    {
        stormRoutine = CreateStormRoutine();
        stormRoutine.MoveNext();
    }

    /// <summary>A flash comes to its end even if the storm is over.</summary>
    protected override void OnUpdate()
    {
        if (thunderLevel > 0 || isFlashing) stormRoutine.MoveNext();
    }

    public IEnumerator CreateStormRoutine()
    {
        var chance = Chance.Main;
        var storm = chance.InUnitDisc() * stormRadius;
        Flash(0);
        yield return null;
        while (true)
        {
            for (var wait = chance.Float(intervals.X, intervals.Y); wait > 0; wait -= Time.Delta * thunderLevel) yield return null;

            storm += chance.InUnitDisc() * stormRadius * nearest;
            storm = storm.Normalised() * Math.Clamp(storm.Length(), stormRadius * nearest, stormRadius);
            var strike = new Vector3(storm.X, strikeHeight, storm.Y);
            Shader.Globals.Set(flashDirId, strike.Normalised());
            var strength = thunderLevel;
            var curve = flashCurves[chance.Int(Math.Max(1, flashCurves.Length - 1))];
            StartRoutine(CreateThunderSound(strike, strike.Length() * soundDelay));

            isFlashing = true;
            for (var time = 0f; isFlashing && time < curve.EndTime; time += Time.Delta)
            {
                Flash(Math.Clamp(curve.At(time), 0, 1) * strength * intensity);
                yield return null;
            }
            isFlashing = false;
            Flash(0);
        }
    }

    void Flash(float brightness) => Shader.Globals.Set(flashColorId, color.Vector * brightness);

    public IEnumerator CreateThunderSound(Vector3 strikePosition, float delay)
    {
        var source = soundObjects.Find(static known => !known.Active);
        if (source is null)
        {
            source = Object.Add(new SceneObject("SoundObject"));
            soundObjects.Add(source);
        }
        source.Active = true;
        source.Transform.Position = strikePosition;
        yield return Wait.Seconds(delay);
        AudioEventWrapper.PostEvent("Sfx/Thunder", source.Transform);
        source.Active = false;
        yield return null;
    }

    protected override void OnDisable()
    {
        foreach (var source in soundObjects) source.Active = false;
        isFlashing = false;    // or the rest of it would light the next island
        Flash(0);
    }
}
