namespace Engine;

/// <summary>Everything that can be heard, by name: "UI/Click", "Amb/Wind". For the game's thread.</summary>
/// <remarks>
/// A name that no recipe has is silence and one line in the log. An operation without an object means the event wherever it plays.
/// </remarks>
public static class Sounds
{
    /// <summary>The most sounds that are heard at once. Another one takes the place of the softest.</summary>
    public const int MostVoices = 64;

    /// <summary>Voices beyond those, for sounds that are just fading out.</summary>
    const int SpareVoices = 16;

    /// <summary>Seconds in which a voice makes room for another.</summary>
    const float QuickFade = 0.02f;

    /// <summary>
    /// The longest sound, in seconds, that has to be there at once. Longer ones may be rendered when they are first asked for: they begin
    /// softly, and there is much of them.
    /// </summary>
    internal const float LongestPrepared = 4;

    static Voice[] voices = NewVoices();
    static readonly HashSet<string> missing = [];
    static readonly List<Action> unheard = [];
    static readonly Chance chance = new(Environment.TickCount);

    static Task<SoundBook>? reading;

    internal static SoundBook Book
    {
        get
        {
            if (reading is null) return field;
            field = reading.Result;
            reading = null;
            return field;
        }
        set;
    } = new();

    internal static ReadOnlySpan<Voice> Voices => voices;

    /// <summary>
    /// Reads all recipes, and renders those short ones that were not made when the game was built, beside whatever else there is to do at
    /// the start.
    /// </summary>
    internal static void Load() => reading = Task.Run(() =>
    {
        var book = ReadBook();
        foreach (var sound in book.Events)
        {
            if (sound.Seconds > LongestPrepared || sound.IsMade) continue;    // to read one takes only a moment
            for (var take = 0; take < sound.Takes; take++) SoundRenderer.Ask(sound, take, soon: false);
        }
        return book;
    });

    static SoundBook ReadBook() => new(Content.Files("sounds", ".sound").Select(f => (f, Content.Text(f) ?? "")));

    /// <summary>Renders all sounds, so that each start only reads them.</summary>
    public static void MakeAll() => Parallel.ForEach(ReadBook().Events, static sound => sound.Make());

    /// <summary>The names of all events.</summary>
    public static IEnumerable<string> Names => Book.Names;

    /// <summary>The number of an event, for those who ask often; 0 if there is none of that name.</summary>
    public static int IdOf(string name)
    {
        var id = Book.IdOf(name);
        if (id == 0 && name.Length > 0 && missing.Add(name)) Log.Warning($"There is no sound \"{name}\"");
        return id;
    }

    /// <summary>How many more sounds can start without another making room.</summary>
    public static int FreeVoices => MostVoices - PlayingVoices;

    public static int PlayingVoices
    {
        get
        {
            var count = 0;
            foreach (var voice in voices)
                if (voice is { Event: not null, IsLeaving: false }) count++;
            return Math.Min(count, MostVoices);
        }
    }

    public static bool Play(string name, SceneObject? on = null, Action? ended = null) => Play(IdOf(name), on, ended);

    /// <summary>Starts an event. A loop that already plays on that object just goes on.</summary>
    /// <param name="on">Where it is heard from. It may be gone before the sound is over; only loops end with it.</param>
    /// <param name="ended">Called when the sound is over, also if it was never heard.</param>
    /// <returns>Whether there is such a sound.</returns>
    public static bool Play(int id, SceneObject? on = null, Action? ended = null)
    {
        if (Find(id) is not { Takes: > 0 } sound) return false;
        if (Mixer.Seconds >= sound.LastBegun + sound.Rest && MakeRoom(sound, on) is { } voice)
        {
            sound.LastBegun = sound.Bus.LastBegun = Mixer.Seconds;
            var take = sound.NextTake(chance);
            if (sound.Samples(take) is null) Fetch(sound, take);
            voice.Start(sound, take, on, Spread(sound.PitchSpread), Spread(sound.VolumeSpread), ended);
        }
        else if (ended is not null) unheard.Add(ended);
        return true;
    }

    /// <summary>Short sounds bring their other takes along, which are heard in turn.</summary>
    static void Fetch(SoundEvent sound, int take)
    {
        SoundRenderer.Ask(sound, take, soon: true);
        if (sound.Seconds > LongestPrepared) return;
        for (var other = 0; other < sound.Takes; other++)
            if (other != take && sound.Samples(other) is null) SoundRenderer.Ask(sound, other, soon: false);
    }

    static float Spread(float most) => chance.Float(-most, most);

    static SoundEvent? Find(int id) => id > 0 && id <= Book.Events.Count ? Book.Events[id - 1] : null;

    /// <summary>Finds a free voice, and lets another sound fade out if there are too many. Null if this sound must not be heard.</summary>
    static Voice? MakeRoom(SoundEvent sound, SceneObject? on)
    {
        Voice? free = null, first = null, softest = null;
        int same = 0, all = 0;
        foreach (var voice in voices)
        {
            if (voice.Event is null) free ??= voice;
            if (voice.Event is null || voice.IsLeaving) continue;
            all++;
            if (!voice.Event.Loops && (softest is null || voice.Gain < softest.Gain)) softest = voice;
            if (voice.Event != sound) continue;
            if (sound.Loops && voice.IsExactly(sound, on)) return null;
            same++;
            if (first is null || voice.Frame < first.Frame) first = voice;
        }
        var leaver = same >= sound.MostAtOnce ? first : all >= MostVoices ? softest : null;
        if (leaver is null) return all < MostVoices ? free : null;
        // Of many sounds that start in the same frame the ear tells only a few apart, so none of them gives way to another.
        if (free is null || leaver.Frame == Time.Frame) return null;
        leaver.Leave(QuickFade);
        return free;
    }

    public static void Stop(string name, SceneObject? on = null) => Stop(IdOf(name), on);

    /// <summary>Fades an event out.</summary>
    public static void Stop(int id, SceneObject? on = null)
    {
        if (Find(id) is not { } sound) return;
        foreach (var voice in voices)
            if (voice.Is(sound, on)) voice.Leave(sound.FadeOut);
    }

    public static void SetParameter(string name, string parameter, float value, SceneObject? on = null) =>
        SetParameter(IdOf(name), parameter, value, on);

    /// <summary>Tells a playing event something that its recipe may follow with volume, pitch or colour.</summary>
    public static void SetParameter(int id, string parameter, float value, SceneObject? on = null)
    {
        if (Find(id) is not { } sound || sound.ParameterIndex(parameter) is var index && index < 0) return;
        foreach (var voice in voices)
            if (voice.Is(sound, on)) voice.SetParameter(index, value);
    }

    public static bool IsPlaying(string name, SceneObject? on = null) => IsPlaying(IdOf(name), on);

    /// <summary>Whether the event was started and has neither ended nor been told to.</summary>
    public static bool IsPlaying(int id, SceneObject? on = null)
    {
        if (Find(id) is { } sound)
            foreach (var voice in voices)
                if (voice.Is(sound, on)) return true;
        return false;
    }

    /// <summary>Whether somebody plays the event, waits for it or lets it fade out.</summary>
    internal static bool HasVoice(SoundEvent sound) => voices.Any(voice => voice.Event == sound);

    /// <summary>Silence at once; nobody is told that a sound has ended.</summary>
    internal static void Reset()
    {
        voices = NewVoices();
        unheard.Clear();
    }

    static Voice[] NewVoices() => [.. Enumerable.Range(0, MostVoices + SpareVoices).Select(_ => new Voice())];

    internal static void Update()
    {
        foreach (var voice in voices)
            if (voice.Event is not null) voice.Update();
        // An action that is called here may ask for the next sound, which adds to the list.
        var count = unheard.Count;
        for (var i = 0; i < count; i++) Tell(unheard[i]);
        unheard.RemoveRange(0, count);
    }

    internal static void Tell(Action ended)
    {
        try { ended(); }
        catch (Exception e) { Log.Exception(e, "After a sound"); }
    }
}
