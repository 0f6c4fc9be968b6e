namespace Varnhold.Skerrywar.RaidGeneration;

/// <summary>Ships that come together, with their music.</summary>
public sealed class Wave : Component
{
    /// <summary>The spread of a wave is the product of two random numbers up to this, so that most spreads are small.</summary>
    const float spreadRoot = 4;

    /// <summary>Smallest change of intensity that the music is told of.</summary>
    const float intensityStep = 0.05f;

    internal static readonly DebugChannelGroup debugChannel = new("Wave", firstAutoChannel: 1);

    public List<ShipGroup> shipGroups = [];

    /// <summary>When the wave starts, in seconds on the raid's clock.</summary>
    public float startTime = -1;

    public Raid? raid;

    /// <summary>Music that loops while the wave's ships sail. It grows with the "Intensity" that it is told.</summary>
    public AudioEventReference waveSound = "Mus/VikingSwordWave";

    /// <summary>Heard at the end of the wave.</summary>
    public AudioEventReference waveEndSound = "Mus/VikingSwordSting";

    /// <summary>Seconds by which the wave's ships leave earlier to come out of the fog in time.</summary>
    [NotCloned] public float leadTime;

    float lastIntensity = -1;

    /// <summary>Seconds from the wave's first group to its last, and from the first ship of a group to its last.</summary>
    public float groupSpread { get; private set; }
    public float shipSpread { get; internal set; }

    /// <summary>All landings of the wave, in the order in which their ships leave.</summary>
    public List<Landing> landings { get; private set; } = [];

    public bool hasStarted { get; private set; }

    /// <summary>Whether the wave's music is over.</summary>
    public bool hasEnded { get; private set; }

    public bool allLaunched { get; private set; }

    /// <summary>Whether all ships have landed and their passengers are awake.</summary>
    public bool allLanded { get; private set; }

    /// <summary>Seconds by which its ships leave before their times, since the first one leaves as soon as the wave starts.</summary>
    public float haste => shipGroups.Min(static group => group.landings.Min(static landing => landing.startTime)) - startTime;

    public int bountyWeight => shipGroups.Sum(static group => group.bountyWeight);

    /// <summary>How far the wave's ships lie apart in time: the sum of their offsets, by which the raid spaces its waves.</summary>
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
            landing.Object.Active = true;    // wakes the ship if it still sleeps
            landing.Object.Active = false;
        }
    }

    public ShipGroup RandomShipGroup() => shipGroups[Chance.Main.Int(shipGroups.Count)];

    /// <summary>Sends each ship off at its time, and waits until all have landed.</summary>
    public IEnumerator Run()
    {
        hasStarted = true;
        AudioEventWrapper.PostEvent(waveSound, this);
        OnScreenDebug.Show(debugChannel, debugChannel.AutoChannel, 10, DebugVerbosity.Quiet,
            $"sets sail. Ships {landings.Count}, raiders {landings.Sum(static ship => ship.loads.Sum(static load => load.count))}");
        var delay = Time.Now - landings[0].startTime - leadTime;
        for (var next = 0; next < landings.Count;)
        {
            if (Time.Now >= landings[next].startTime + delay)
            {
                var landing = landings[next++];
                landing.Launch().onArriving += () => NoteRaiders(landing);
            }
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
        EndWave();    // the last ship had no time to say that it comes
    }

    /// <summary>Notes whom the player has met, at once: the battle may be lost before the wave's last ship lands.</summary>
    static void NoteRaiders(Landing landing)
    {
        if (!CampaignManager.HasInstance || CampaignManager.Instance.GetCampaign()?.save is not { } save) return;
        foreach (var load in landing.loads) save.AddRaiderSeen(load.kindType);
    }

    /// <summary>Ends the wave's music with a flourish.</summary>
    public void EndWave()
    {
        if (hasEnded) return;
        hasEnded = true;
        AudioEventWrapper.PostEvent(waveSound, this, AudioAction.Stop);
        AudioEventWrapper.PostEvent(waveEndSound, this);
    }

    /// <summary>Ends the wave's music without a flourish, since the battle is over.</summary>
    public void StopMusic()
    {
        hasEnded |= hasStarted;
        AudioEventWrapper.PostEvent(waveSound, action: AudioAction.Stop);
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
