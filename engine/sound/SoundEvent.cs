namespace Engine;

/// <summary>What the game asks for by name: recipes, and how they are played.</summary>
sealed class SoundEvent
{
    public const int MostTracks = 6, MostParameters = 4;

    /// <summary>A recipe whose volume can follow the game, beside others of the same event.</summary>
    sealed record Track(Recipe Recipe, SoundSetting Volume);

    static readonly MadeFiles made = new("Sounds");

    readonly List<Track> tracks = [];
    readonly SoundSetting volume = new(), pitch = new(), lowpass = new();
    readonly List<string> parameters = [];
    readonly SoundSample[]?[] takes = [];
    float loopSeconds;
    float? room;
    int lastTake = -1;

    /// <summary>Makes an event without a sound, for a recipe with a mistake.</summary>
    public SoundEvent(string name, Bus bus)
    {
        Name = name;
        Bus = bus;
    }

    public SoundEvent(string name, Bus bus, RecipeLine line, IReadOnlyDictionary<string, Recipe> instruments) : this(name, bus)
    {
        Loops = line.Below.Any(l => l.Subject == "loop");
        if (Loops) (FadeIn, FadeOut) = (0.3f, 0.8f);
        var count = 1;
        var main = new Recipe();
        foreach (var below in line.Below)
        {
            if (below.Subject == "track") tracks.Add(ReadTrack(below, instruments));
            else if (below.Subject == "takes") count = below.Count("takes");
            else if (!ReadSetting(below))
            {
                if (main.IsEmpty) tracks.Add(new(main, new()));
                main.Add(below, instruments, endless: Loops);
                continue;
            }
            below.End();
        }
        if (tracks.Count == 0) throw line.Mistake($"\"{name}\" has no sound in it");
        if (tracks.Count > MostTracks) throw line.Mistake($"An event has at most {MostTracks} tracks");
        Seconds = !Loops ? tracks.Max(t => t.Recipe.Seconds(new(0))) : loopSeconds > 0 ? loopSeconds : tracks.Max(t => t.Recipe.Score);
        if (Loops && Seconds == 0) throw line.Mistake("A loop without a melody wants its seconds");
        if (Loops && loopSeconds == 0 && tracks.Exists(track => track.Recipe.FallsSilent(Seconds)))
            throw line.Mistake($"A melody of \"{name}\" is over long before its loop: it wants \"repeat\"");
        takes = new SoundSample[count][];
    }

    bool ReadSetting(RecipeLine line)
    {
        switch (line.Subject)
        {
            case "volume": volume.Read(line, parameters); return true;
            case "pitch": pitch.Read(line, parameters); return true;
            case "lowpass" when lowpass.IsUsed: throw line.Mistake("An event has one lowpass");
            case "lowpass": lowpass.Read(line, parameters, ofPitch: true); return true;
            case "vary":
                if (line.Take("pitch")) PitchSpread = line.Amount("semitones");
                if (line.Take("volume")) VolumeSpread = line.Amount("decibels");
                return true;
            case "voices": MostAtOnce = line.Count("voices"); return true;
            case "loop":
                if (line.HasMore) loopSeconds = line.Amount("seconds");
                return true;
            case "fade":
                if (line.Take("in")) FadeIn = line.Amount("seconds");
                if (line.Take("out")) FadeOut = line.Amount("seconds");
                return true;
            case "near": Near = line.Amount("distance"); return true;
            case "beat": Beat = line.Amount("seconds"); return true;
            case "rest": Rest = line.Amount("seconds"); return true;
            case "room": room = line.Number("decibels"); return true;
            default: return false;
        }
    }

    Track ReadTrack(RecipeLine line, IReadOnlyDictionary<string, Recipe> instruments)
    {
        var track = new Track(new(), new());
        foreach (var below in line.Below)
        {
            if (below.Subject == "volume")
            {
                track.Volume.Read(below, parameters);
                below.End();
            }
            else track.Recipe.Add(below, instruments, endless: Loops);
        }
        return track;
    }

    public string Name { get; }

    public Bus Bus { get; }

    /// <summary>Whether the sound goes on until it is stopped.</summary>
    public bool Loops { get; }

    public float FadeIn { get; private set; }

    public float FadeOut { get; private set; } = 0.05f;

    /// <summary>Up to this distance the sound is as loud as it gets; at twice the distance half as much.</summary>
    public float Near { get; private set; } = 30;

    /// <summary>The event begins on a beat, so many seconds after the one before; 0 if it begins at once.</summary>
    public float Beat { get; private set; }

    /// <summary>After it has begun, the event can't be heard anew for so many seconds.</summary>
    public float Rest { get; private set; }

    /// <summary>When the event was last begun, by the mixer's clock.</summary>
    public double LastBegun { get; set; } = double.NegativeInfinity;

    /// <summary>How far one play may differ from another, up or down: semitones and decibels.</summary>
    public float PitchSpread { get; private set; }

    public float VolumeSpread { get; private set; }

    /// <summary>How often the event can be heard at the same time.</summary>
    public int MostAtOnce { get; private set; } = 4;

    /// <summary>How loud the event is heard from the room.</summary>
    public float RoomGain => Loudness.ToGain(room ?? Bus.Room);

    public int Takes => takes.Length;

    public int Tracks => tracks.Count;

    public int ParameterIndex(string name) => parameters.IndexOf(name);

    /// <summary>The volume in decibels, for the present values of the event's parameters.</summary>
    public float Volume(ReadOnlySpan<float> values) => volume.At(values);

    public float TrackVolume(int track, ReadOnlySpan<float> values) => tracks[track].Volume.At(values);

    /// <summary>The pitch in semitones, for the present values of the event's parameters.</summary>
    public float Pitch(ReadOnlySpan<float> values) => pitch.At(values);

    /// <summary>The pitch above which the sound is dulled, in octaves above 1 Hz.</summary>
    public float Lowpass(ReadOnlySpan<float> values) => lowpass.IsUsed ? lowpass.At(values) : Bus.Open;

    /// <summary>Roughly how long the sound lasts; for a loop, once around.</summary>
    public float Seconds { get; }

    /// <summary>Chooses a take by chance, but not the last one again, and a finished one if there is any.</summary>
    public int NextTake(Chance chance)
    {
        var first = chance.Int(takes.Length);
        for (var i = 0; i < takes.Length; i++)
        {
            var take = (first + i) % takes.Length;
            if (take != lastTake && Samples(take) is not null) return lastTake = take;
        }
        return lastTake = lastTake >= 0 && Samples(lastTake) is not null ? lastTake : first;
    }

    /// <summary>The finished samples of a take, one for each track; null until they are rendered.</summary>
    public SoundSample[]? Samples(int take) => Volatile.Read(ref takes[take]);

    string OriginOf(int take) => $"{Name} {take} {Loops} {Seconds} {string.Join('|', tracks.Select(static track => track.Recipe.Text))}";

    /// <summary>Whether all takes only have to be read.</summary>
    public bool IsMade => Enumerable.Range(0, Takes).All(take => made.Has(OriginOf(take)));

    /// <summary>Makes all takes for a later start, unless they are there already.</summary>
    public void Make()
    {
        for (var take = 0; take < Takes; take++)
            if (!made.Has(OriginOf(take))) Render(take);
        Forget();
    }

    /// <summary>
    /// Makes the samples of a take, or reads them as they were made before. Chance in it comes from the event's name and the take's number,
    /// so that each run of the game hears the same.
    /// </summary>
    public void Render(int take)
    {
        if (Samples(take) is not null) return;
        var samples = new SoundSample[tracks.Count];
        made.Load(OriginOf(take), reader =>
        {
            for (var i = 0; i < samples.Length; i++) samples[i] = new(reader, Loops);
        }, writer =>
        {
            for (var i = 0; i < samples.Length; i++)
            {
                var note = new Note(StableHash.Of(Name)).For(take).For(i);
                var recipe = tracks[i].Recipe;
                samples[i] = new(Loops ? recipe.RenderLoop(note, Seconds) : recipe.Render(note), Loops);
                samples[i].Write(writer);
                samples[i].Pack();
            }
            return true;
        });
        Volatile.Write(ref takes[take], samples);
    }

    /// <summary>Frees the memory of all samples. They are made or read anew when the event is next asked for.</summary>
    public void Forget() => Array.Clear(takes);

    /// <summary>Leaves a take silent that could not be rendered.</summary>
    public void Mute(int take) => Volatile.Write(ref takes[take], []);
}
