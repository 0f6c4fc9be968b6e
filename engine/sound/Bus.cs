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

    Tint tint = Tint.None, from = Tint.None, goal = Tint.None;

    public string Name => name;

    /// <summary>The volume that the player or the game has set, in decibels.</summary>
    public float Volume { get; set; }

    /// <summary>How loud the bus is among the others when nobody has changed that, in decibels.</summary>
    public float OwnVolume { get; set; }

    public bool Paused { get; set; }

    /// <summary>How much of the bus is heard from the room, in decibels.</summary>
    public float Room { get; set; } = Loudness.Silence;

    // With all groups above

    public float Gain { get; private set; } = 1;

    public float Lowpass { get; private set; } = Open;

    public bool IsStill { get; private set; }

    public void Reset()
    {
        Volume = 0;
        Paused = false;
        tint = from = goal = Tint.None;
        Update(1);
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
        Gain = Loudness.ToGain(Volume) * Loudness.ToGain(OwnVolume) * Loudness.ToGain(tint.Decibels) * (into?.Gain ?? 1);
        Lowpass = Math.Min(tint.Lowpass, into?.Lowpass ?? Open);
        IsStill = Paused || into is { IsStill: true };
    }
}
