namespace Engine;

/// <summary>Brings all sounds together, group by group, and sends them to the speakers.</summary>
public static class Mixer
{
    /// <summary>Below this level the mix is left as it is; louder parts are pressed into what is left above it.</summary>
    const float Ceiling = 0.7f;

    /// <summary>
    /// The most of a frame that is mixed without speakers, in seconds. Nobody hears a hole there, so a slow frame is not made up for.
    /// </summary>
    const float LongestFrame = 0.1f;

    // The mixing thread's own
    static readonly MixBlock mix = new(), toRoom = new(), own = new();
    static Room room = new();

    static float snapshotSeconds, snapshotTime;
    static volatile int mixedBlocks;

    /// <summary>Seconds of sound that were mixed so far: the clock of the music.</summary>
    internal static double Seconds => mixedBlocks * BlockSeconds;

    static double owed;

    /// <summary>Gets each finished stretch of sound, left and right in turn, while no speakers are open.</summary>
    internal static Action<ReadOnlySpan<float>>? Heard { get; set; }

    /// <summary>Gets what each voice adds to the mix, for a bench that measures groups. The room's answer is not in it.</summary>
    internal static Action<Bus, MixBlock>? HeardApart { get; set; }

    /// <summary>Reads the recipes and opens the speakers. If there are none, the game goes on in silence.</summary>
    public static void Open()
    {
        Sounds.Load();
        Speakers.Open();
    }

    public static void Close() => Speakers.Close();

    /// <summary>Volume of a bus in decibels; −80 is silence.</summary>
    public static void SetVolume(string bus, float decibels)
    {
        if (Find(bus) is { } found) found.Volume = decibels;
    }

    /// <summary>Holds all sounds of a bus where they are, or lets them go on.</summary>
    public static void SetPaused(string bus, bool paused)
    {
        if (Find(bus) is { } found) found.Paused = paused;
    }

    /// <summary>Lets a bus fall silent while its sounds go on, or be heard again.</summary>
    public static void SetMuted(string bus, bool muted)
    {
        if (Find(bus) is { } found) found.Muted = muted;
    }

    static Bus? Find(string name)
    {
        var bus = Sounds.Book.FindBus(name);
        if (bus is null) Log.Warning($"There is no bus \"{name}\"");
        return bus;
    }

    /// <summary>When a sound of a bus was last begun, in seconds of sound since the start; −∞ if none was.</summary>
    public static double LastBegun(string bus) => Sounds.Book.FindBus(bus)?.LastBegun ?? double.NegativeInfinity;

    /// <summary>Moves the whole mix to a snapshot in so many seconds, however fast the game runs.</summary>
    public static void MoveTo(string snapshot, float seconds)
    {
        if (Sounds.Book.Snapshot(snapshot) is not { } tints)
        {
            Log.Warning($"There is no snapshot \"{snapshot}\"");
            return;
        }
        foreach (var bus in Sounds.Book.Buses) bus.HeadFor(tints.GetValueOrDefault(bus, Bus.Tint.None));
        snapshotSeconds = seconds;
        snapshotTime = 0;
    }

    /// <summary>Everything silent, and all groups as they were at the start.</summary>
    internal static void Reset()
    {
        Sounds.Reset();
        room = new();
        owed = 0;
        foreach (var bus in Sounds.Book.Buses) bus.Reset();
    }

    /// <summary>The sound's part in a frame: places, fades and voices follow what the game did.</summary>
    internal static void Update()
    {
        snapshotTime += Time.RealDelta;
        var way = snapshotTime < snapshotSeconds ? snapshotTime / snapshotSeconds : 1;
        for (var i = 0; i < Sounds.Book.Buses.Count; i++) Sounds.Book.Buses[i].AskForRoom();
        for (var i = 0; i < Sounds.Book.Buses.Count; i++) Sounds.Book.Buses[i].Update(way);
        Sounds.Update();
        if (!Speakers.AreOpen) MixAside();
    }

    /// <summary>Without speakers the sounds still pass, so that they end when they should.</summary>
    static void MixAside()
    {
        owed = Math.Min(owed + Time.RealDelta, LongestFrame);
        Span<float> block = stackalloc float[MixBlock.Frames * 2];
        for (; owed >= BlockSeconds; owed -= BlockSeconds)
        {
            Mix(block);
            Heard?.Invoke(block);
        }
    }

    const double BlockSeconds = (double)MixBlock.Frames / SoundSample.Rate;

    /// <summary>
    /// Mixes the next block, left and right in turn. Runs on the mixing thread, so it allocates nothing and waits for nothing.
    /// </summary>
    internal static void Mix(Span<float> block)
    {
        mixedBlocks++;
        mix.Clear();
        toRoom.Clear();
        if (HeardApart is null)
            foreach (var voice in Sounds.Voices) voice.playback.AddTo(mix, toRoom, own);
        else MixApart(HeardApart);
        room.AddTo(mix, toRoom);
        for (var i = 0; i < MixBlock.Frames; i++)
        {
            block[i * 2] = Soften(mix.Left[i]);
            block[i * 2 + 1] = Soften(mix.Right[i]);
        }
    }

    static void MixApart(Action<Bus, MixBlock> heard)
    {
        var part = new MixBlock();
        foreach (var voice in Sounds.Voices)
        {
            if (voice.Event is not { } sound) continue;
            part.Clear();
            voice.playback.AddTo(part, toRoom, own);
            heard(sound.Bus, part);
            MixBlock.Add(mix.Left, part.Left, gain: 1, step: 0);
            MixBlock.Add(mix.Right, part.Right, gain: 1, step: 0);
        }
    }

    static float Soften(float value)
    {
        var above = MathF.Abs(value) - Ceiling;
        return above <= 0 ? value : MathF.CopySign(Ceiling + (1 - Ceiling) * MathF.Tanh(above / (1 - Ceiling)), value);
    }
}
