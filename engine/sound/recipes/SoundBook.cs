namespace Engine;

/// <summary>All recipes of the game as they stand in their files, and the groups they are mixed in.</summary>
sealed class SoundBook
{
    readonly Dictionary<string, Recipe> instruments = [];
    readonly List<SoundEvent> events = [];
    readonly Dictionary<string, int> ids = [];
    readonly List<(string Prefix, Bus Bus)> homes = [];
    readonly List<Bus> buses = [new("Master")];
    readonly Dictionary<string, Dictionary<Bus, Bus.Tint>> snapshots = [];

    /// <param name="files">Names and texts. An instrument must stand above those who play it; the rest may come in any order.</param>
    public SoundBook(params IEnumerable<(string Name, string Text)> files)
    {
        var lines = files.SelectMany(f => RecipeLine.Read(f.Name, f.Text)).ToList();
        foreach (var line in lines) Try(line, ReadGround);
        foreach (var line in lines.Where(l => l.Subject == "event")) Try(line, ReadEvent);
    }

    public IReadOnlyList<SoundEvent> Events => events;

    /// <summary>Every name the game can ask for, in the order of the files.</summary>
    public IEnumerable<string> Names => ids.Keys;

    /// <summary>The groups, each after the one it lies in.</summary>
    public IReadOnlyList<Bus> Buses => buses;

    /// <summary>An event's place in <see cref="Events"/> plus 1; 0 if there is none.</summary>
    public int IdOf(string name) => ids.GetValueOrDefault(name);

    public IReadOnlyDictionary<Bus, Bus.Tint>? Snapshot(string name) => snapshots.GetValueOrDefault(name);

    /// <summary>Reads a line. A mistake in it costs one sound and one line in the log.</summary>
    static void Try(RecipeLine line, Action<RecipeLine> read)
    {
        try { read(line); }
        catch (RecipeMistake mistake) { Log.Error(mistake.Message); }
    }

    /// <summary>Reads what events are made from: groups, snapshots and instruments.</summary>
    void ReadGround(RecipeLine line)
    {
        switch (line.Subject)
        {
            case "instrument": ReadInstrument(line); break;
            case "bus": ReadBus(line); break;
            case "snapshot": ReadSnapshot(line); break;
            case "event": break;
            default: throw line.Mistake($"\"{line.Subject}\" can't stand here: write event, instrument, bus or snapshot");
        }
    }

    void ReadInstrument(RecipeLine line)
    {
        var name = line.Word("a name");
        line.End();
        var recipe = new Recipe();
        if (!instruments.TryAdd(name, new())) throw line.Mistake($"There are two instruments \"{name}\"");
        foreach (var layer in line.Below) recipe.Add(layer, instruments, endless: false);
        instruments[name] = recipe;   // the instrument is mute until its recipe is read, and stays so after a mistake
    }

    void ReadBus(RecipeLine line)
    {
        var name = line.Word("a name");
        if (FindBus(name) is not null) throw line.Mistake($"There are two buses \"{name}\"");
        var into = buses[0];
        if (line.Take("in"))
        {
            var outer = line.Word("the name of a bus");
            into = FindBus(outer) ?? throw line.Mistake($"There is no bus \"{outer}\" above this line");
        }
        var bus = new Bus(name, into);
        if (line.Take("for"))
            do homes.Add((line.Word("how the names of its events begin"), bus));
            while (line.HasMore);
        line.End();
        buses.Add(bus);
        foreach (var below in line.Below)
        {
            if (below.Subject == "room") bus.Room = below.Number("decibels");
            else if (below.Subject == "volume") bus.OwnVolume = below.Number("decibels");
            else if (below.Subject == "hush") bus.MakesWay = ReadWay(below);
            else throw below.Mistake($"\"{below.Subject}\" is no setting of a bus");
            below.End();
        }
    }

    Bus.Way ReadWay(RecipeLine line)
    {
        var name = line.Word("the name of a bus");
        return new(FindBus(name) ?? throw line.Mistake($"There is no bus \"{name}\" above this line"),
            line.Number("decibels"), line.Amount("seconds"));
    }

    void ReadSnapshot(RecipeLine line)
    {
        var name = line.Word("a name");
        line.End();
        var tints = new Dictionary<Bus, Bus.Tint>();
        foreach (var below in line.Below)
        {
            var bus = FindBus(below.Subject) ?? throw below.Mistake($"There is no bus \"{below.Subject}\" above this line");
            var decibels = below.Number("decibels");
            tints[bus] = new(decibels, below.Take("lowpass") ? MathF.Log2(below.Amount("a pitch in Hz")) : Bus.Open);
            below.End();
        }
        if (!snapshots.TryAdd(name, tints)) throw line.Mistake($"There are two snapshots \"{name}\"");
    }

    public Bus? FindBus(string name) => buses.Find(b => b.Name == name);

    void ReadEvent(RecipeLine line)
    {
        var names = new List<string> { line.Word("a name") };
        while (line.HasMore) names.Add(line.Word("a name"));
        var home = homes.Where(h => names[0].StartsWith(h.Prefix, StringComparison.Ordinal)).OrderBy(static h =>
            h.Prefix.Length).LastOrDefault();
        var bus = home.Bus ?? buses[0];
        events.Add(new(names[0], bus));   // the event is silent unless its recipe is understood
        foreach (var name in names)
            if (!ids.TryAdd(name, events.Count)) throw line.Mistake($"There are two events \"{name}\"");
        events[^1] = new(names[0], bus, line, instruments);
    }
}
