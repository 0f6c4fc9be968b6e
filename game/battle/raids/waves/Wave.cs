namespace Varnhold.Skerrywar.RaidGeneration;

/// <summary>Ships that come together, with their music.</summary>
public sealed class Wave : Component
{
    /// <summary>Each spread is the product of two numbers up to this, so most are small.</summary>
    const float spreadRoot = 4;

    /// <summary>The music is told of nothing smaller.</summary>
    const float intensityStep = 0.05f;

    public List<ShipGroup> shipGroups = [];

    /// <summary>On the raid's clock, in seconds.</summary>
    public float startTime = -1;

    public Raid? raid;

    /// <summary>Loops while its ships sail, and grows with the "Intensity" that it is told.</summary>
    public AudioEventReference waveSound = "Mus/VikingSwordWave";

    /// <summary>At its end.</summary>
    public AudioEventReference waveEndSound = "Mus/VikingSwordSting";

    /// <summary>Seconds by which its ships leave earlier to come out of the fog in time.</summary>
    [NotCloned] public float leadTime;

    float lastIntensity = -1;

    /// <summary>Seconds from its first group to its last, and from the first ship of a group to the last.</summary>
    public float groupSpread { get; private set; }
    public float shipSpread { get; private set; }

    /// <summary>All of them, in the order in which they leave.</summary>
    public List<Landing> landings { get; private set; } = [];

    public bool hasStarted { get; private set; }

    /// <summary>Its music is over.</summary>
    public bool hasEnded { get; private set; }

    public bool allLaunched { get; private set; }

    /// <summary>Everybody aboard is awake.</summary>
    public bool allLanded { get; private set; }

    public int bountyWeight => shipGroups.Sum(static group => group.bountyWeight);

    /// <summary>How far its ships lie apart, as the raid counts it when it spaces its waves.</summary>
    public float duration => shipGroups.Max(static group => group.launchOffset + group.landings.Max(static landing => landing.launchOffset))
        - shipGroups.Min(static group => group.launchOffset + group.landings.Min(static landing => landing.launchOffset));

    protected override void OnCreate()
    {
        groupSpread = Spread();
        shipSpread = Spread();
    }

    static float Spread() => Chance.Main.Float(0, spreadRoot) * Chance.Main.Float(0, spreadRoot);

    public void AddShipGroup(ShipGroup group)
    {
        group.wave.Alive()?.shipGroups.Remove(group);
        shipGroups.Add(group);
        group.wave = this;
        group.Object.SetParent(Object);
        GatherLandings();
    }

    public void GatherLandings()
    {
        landings = [.. AllBelow<Landing>(inactive: true).OrderBy(static landing => landing.startTime)];
        foreach (var landing in landings)
        {
            landing.Object.Active = true;    // wakes it, if that is still to come
            landing.Object.Active = false;
        }
    }

    public ShipGroup RandomShipGroup() => shipGroups[Chance.Main.Int(shipGroups.Count)];

    /// <summary>Sends its ships off, each at its time, and waits until all are there.</summary>
    public IEnumerator Run()
    {
        hasStarted = true;
        AudioEventWrapper.PostEvent(waveSound, this);
        var delay = Time.Now - landings[0].startTime - leadTime;
        for (var next = 0; next < landings.Count;)
        {
            if (Time.Now >= landings[next].startTime + delay) landings[next++].Launch();
            else
            {
                if (raid!.island!.raidsPaused) delay += Time.Delta;
                yield return null;
            }
        }
        landings[^1].ship!.onArriving += EndWave;
        allLaunched = true;
        foreach (var landing in landings)
            while (landing.ship is { PassengersReady: false }) yield return null;
        allLanded = true;
        while (landings[^1].ship is { landed: false, Progress: < 1 }) yield return null;
        EndWave();    // its last ship had no time to say that it comes
    }

    /// <summary>Its music ends with a flourish, and the player knows whom he has met.</summary>
    public void EndWave()
    {
        if (hasEnded) return;
        hasEnded = true;
        AudioEventWrapper.PostEvent(waveSound, this, AudioAction.Stop);
        AudioEventWrapper.PostEvent(waveEndSound, this);
        if (!CampaignManager.HasInstance || CampaignManager.Instance.GetCampaign()?.save is not { } save) return;
        foreach (var landing in landings)
            foreach (var load in landing.loads) save.AddRaiderSeen(load.kindType);
    }

    public void Reset()
    {
        if (hasStarted && !hasEnded) AudioEventWrapper.PostEvent(waveSound, this, AudioAction.Stop);
        landings = [];
        hasStarted = hasEnded = allLaunched = allLanded = false;
        foreach (var group in shipGroups) group.Reset();
        (leadTime, lastIntensity) = (0, -1);
    }

    protected override void OnUpdate()
    {
        if (!hasStarted || hasEnded) return;
        var intensity = 0f;
        foreach (var landing in landings)
            if (landing.ship is { } ship) intensity = Math.Max(intensity, ship.Progress);
        if (Math.Abs(lastIntensity - intensity) <= intensityStep) return;
        lastIntensity = intensity;
        Sounds.SetParameter(waveSound, "Intensity", intensity, Object);
    }
}
