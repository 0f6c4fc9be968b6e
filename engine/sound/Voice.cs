namespace Engine;

/// <summary>A sound event that is being heard, or is about to be.</summary>
sealed class Voice
{
    /// <summary>A sound that is not ready within so many seconds is left out: a late blow would confuse.</summary>
    const float LongestWait = 0.15f;

    /// <summary>Seconds in which most of a parameter's change is heard.</summary>
    const float ParameterGlide = 0.15f;

    /// <summary>A sound so far to the side of the ears seems to come halfway from that side.</summary>
    const float HalfAside = 4;

    /// <summary>
    /// What sounds in the world begins up to so many seconds late, each time by chance. A crowd whose sounds all began with a frame would
    /// hum at the frame rate.
    /// </summary>
    const float LatestStart = 1 / 60f;

    /// <summary>The farthest that a sound goes to one side, so that nothing is heard with one ear alone.</summary>
    const float WidestPan = 0.75f;

    static readonly Chance chance = new(Environment.TickCount);

    public readonly Playback playback = new();
    readonly float[] values = new float[SoundEvent.MostParameters], goals = new float[SoundEvent.MostParameters];
    SceneObject? thing;
    Vector3 place;
    Action? ended;
    int take;
    float pitch, volume, waited;
    bool begun;

    /// <summary>The event that the voice plays; null while it is free.</summary>
    public SoundEvent? Event { get; private set; }

    /// <summary>Whether the voice was told to end. It may still be fading.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>The frame in which the game asked for the sound.</summary>
    public int Frame { get; private set; }

    /// <summary>How loud the voice is at the moment. The softest is the first to make room.</summary>
    public float Gain { get; private set; }

    public bool Is(SoundEvent asked, SceneObject? on) => Event == asked && !IsLeaving && (on is null || thing == on);

    public bool IsExactly(SoundEvent asked, SceneObject? on) => Event == asked && !IsLeaving && thing == on;

    public void Start(SoundEvent asked, int take, SceneObject? on, float pitch, float volume, Action? ended)
    {
        Event = asked;
        Frame = Time.Frame;
        IsLeaving = begun = false;
        Gain = 1;
        waited = 0;
        thing = on;
        place = on?.Transform.Position ?? default;
        Array.Clear(goals);
        (this.take, this.pitch, this.volume, this.ended) = (take, pitch, volume, ended);
    }

    public void SetParameter(int index, float value) => goals[index] = value;

    public void Leave(float fadeOut)
    {
        if (IsLeaving) return;
        IsLeaving = true;
        if (begun) playback.End(fadeOut);
    }

    /// <summary>To be called once a frame while the voice is taken.</summary>
    public void Update()
    {
        if (begun ? playback.IsDone : IsLeaving)
        {
            Free();
            return;
        }
        if (thing is { IsDestroyed: false }) place = thing.Transform.Position;
        else if (thing is not null && Event!.Loops) Leave(Event.FadeOut);
        FollowParameters();
        SetGoals(Event!);
        if (!begun) TryBegin(Event!);
    }

    void Free()
    {
        playback.Rest();
        var sound = Event!;
        Event = null;
        if (sound.Loops && sound.Seconds > Sounds.LongestPrepared && !Sounds.HasVoice(sound)) sound.Forget();
        thing = null;
        var call = ended;
        ended = null;
        if (call is not null) Sounds.Tell(call);
    }

    /// <summary>Parameters that were set before the sound begins count from its very start.</summary>
    void FollowParameters()
    {
        var way = begun ? 1 - MathF.Exp(-Time.RealDelta / ParameterGlide) : 1;
        for (var i = 0; i < values.Length; i++) values[i] += (goals[i] - values[i]) * way;
    }

    void SetGoals(SoundEvent sound)
    {
        var bus = sound.Bus;
        Gain = Loudness.ToGain(sound.Volume(values) + volume) * bus.Gain;
        var (left, right) = (1f, 1f);
        if (thing is not null && SoundListener.Current is { } ears)
        {
            var way = place - ears.Transform.Position;
            Gain *= sound.Near / Math.Max(sound.Near, way.Length());
            var aside = Vector3.Dot(way, ears.Transform.Right) / HalfAside;
            (left, right) = RawSound.Pan(WidestPan * aside / MathF.Sqrt(1 + aside * aside));
        }
        playback.leftGoal = Gain * left;
        playback.rightGoal = Gain * right;
        playback.roomGoal = Gain * sound.RoomGain;
        playback.lowpassGoal = Math.Min(sound.Lowpass(values), bus.Lowpass);
        playback.speed = float.Exp2((pitch + sound.Pitch(values)) / 12);
        playback.still = bus.IsStill;
        for (var i = 0; i < sound.Tracks; i++) playback.tracks[i].gainGoal = Loudness.ToGain(sound.TrackVolume(i, values));
    }

    /// <summary>Seconds until the sound is heard. Music waits for the beat.</summary>
    float Delay(SoundEvent sound)
    {
        if (sound.Beat > 0) return (float)(sound.Beat - Mixer.Seconds % sound.Beat);
        return thing is null || sound.Loops ? 0 : chance.Float(0, LatestStart);
    }

    void TryBegin(SoundEvent sound)
    {
        if (sound.Samples(take) is { } samples)
        {
            playback.Begin(samples, sound.FadeIn, Delay(sound));
            begun = true;
            return;
        }
        waited += Time.RealDelta;
        if (!sound.Loops && waited > LongestWait + sound.Seconds / 4) IsLeaving = true;
    }
}
