namespace Engine;

/// <summary>A group of sounds with a volume of its own, inside a larger group or at the top.</summary>
sealed class Bus(string name, Bus? into = null)
{
    /// <summary>Pitch of a lowpass that lets everything through, in octaves above 1 Hz.</summary>
    public const float Open = 14.5f;

    /// <summary>What a snapshot does to a bus: decibels, and the pitch above which it is dulled.</summary>
    public readonly record struct Tint(float Decibels, float Lowpass)
    {
        public static Tint None => new(0, Open);

        public static Tint Between(Tint a, Tint b, float t) =>
            new(float.Lerp(a.Decibels, b.Decibels, t), float.Lerp(a.Lowpass, b.Lowpass, t));
    }

    /// <summary>Decibels a second by which the bus steps back for another, or falls silent.</summary>
    const float Pace = 50;

    /// <summary>How another bus steps back when a sound begins in this one: by so many decibels, for so many seconds.</summary>
    public readonly record struct Way(Bus Who, float Decibels, float Seconds);

    Tint tint = Tint.None, from = Tint.None, goal = Tint.None;

    /// <summary>Decibels by which the bus has stepped back, and by which it should.</summary>
    float back, backGoal;

    public string Name => name;

    /// <summary>The volume that the player or the game has set, in decibels.</summary>
    public float Volume { get; set; }

    /// <summary>How loud the bus is among the others when nobody has changed that, in decibels.</summary>
    public float OwnVolume { get; set; }

    public bool Paused { get; set; }

    /// <summary>Whether nothing of the bus is heard, though all its sounds go on.</summary>
    public bool Muted { get; set; }

    public Way? MakesWay { get; set; }

    /// <summary>When a sound of this bus was last begun, by the mixer's clock.</summary>
    public double LastBegun { get; set; } = double.NegativeInfinity;

    /// <summary>How much of the bus is heard from the room, in decibels.</summary>
    public float Room { get; set; } = Loudness.Silence;

    // With all groups above

    public float Gain { get; private set; } = 1;

    public float Lowpass { get; private set; } = Open;

    public bool IsStill { get; private set; }

    public void Reset()
    {
        Volume = back = backGoal = 0;
        Paused = Muted = false;
        LastBegun = double.NegativeInfinity;
        tint = from = goal = Tint.None;
        Update(1);
    }

    /// <summary>Lets another bus step back while a sound of this one is young. To be called for all before they are updated.</summary>
    public void AskForRoom()
    {
        if (MakesWay is { } way) way.Who.backGoal = Mixer.Seconds < LastBegun + way.Seconds ? way.Decibels : 0;
    }

    public void HeadFor(Tint next)
    {
        from = tint;
        goal = next;
    }

    /// <param name="way">How much of the way to the snapshot is done.</param>
    public void Update(float way)
    {
        tint = Tint.Between(from, goal, way);
        var (aim, step) = (Muted ? Loudness.Silence : backGoal, Pace * Time.RealDelta);
        back = Math.Clamp(aim, back - step, back + step);
        Gain = Loudness.ToGain(back) * Loudness.ToGain(Volume) * Loudness.ToGain(OwnVolume) * Loudness.ToGain(tint.Decibels)
            * (into?.Gain ?? 1);
        Lowpass = Math.Min(tint.Lowpass, into?.Lowpass ?? Open);
        IsStill = Paused || into is { IsStill: true };
    }
}
