using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using Proto;

namespace Tests.Engine.Sound;

/// <summary>Listens to the recipes that the game comes with.</summary>
public sealed class SoundFilesTests : SoundTest
{
    /// <summary>Part of the names of events to save as WAV files, with a table of their loudness.</summary>
    static readonly string? save = Environment.GetEnvironmentVariable("SOUNDS");

    [Fact]
    public void Every_recipe_is_understood_and_makes_a_clean_sound()
    {
        Sounds.Load();
        var events = Sounds.Book.Events;
        Assert.Empty(log);
        var jobs = events.SelectMany(e => Enumerable.Range(0, e.Takes).Select(t => (Event: e, Take: t)));
        Parallel.ForEach(jobs, j => j.Event.Render(j.Take));

        var faults = new List<string>();
        var table = new List<string>();
        foreach (var sound in events)
        {
            Mixer.Reset();
            Sounds.Play(sound.Name);
            // At 0, which is where they begin, these make a layer of music silent.
            foreach (var parameter in (string[])["Proximity", "Distance", "Progress"]) Sounds.SetParameter(sound.Name, parameter, 1);
            Hear(sound.Seconds + 0.5);
            var loudness = 10 * MathF.Log10(Loudness.LoudestPower([.. left], [.. right]));
            var peak = 20 * MathF.Log10(Math.Max(left.Max(MathF.Abs), right.Max(MathF.Abs)));
            if (loudness is not (> -60 and < -14)) faults.Add($"{sound.Name}: {loudness:0.0} dB is too soft or too loud");
            if (peak > -2.5f) faults.Add($"{sound.Name}: a peak of {peak:0.0} dB is pressed by the mixer");
            if (sound.Bus == Sounds.Book.Buses[0]) faults.Add($"{sound.Name}: the player can't make it softer");
            if (MathF.Abs(left.Average()) > 0.001f) faults.Add($"{sound.Name}: leans to one side of silence");
            if (save is null || !sound.Name.Contains(save)) continue;
            table.Add($"{sound.Name,-40}{sound.Seconds,7:0.00} s{loudness,8:0.0} dB, peak{peak,7:0.0} dB");
            Save(sound.Name);
        }
        if (save is not null) File.WriteAllLines(Path.Combine(Folder, "table.txt"), table);
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>The code's texts tell. Some are the beginning of a name whose end depends on what happens.</summary>
    [Fact]
    public void Every_sound_that_the_game_asks_for_has_a_recipe()
    {
        Sounds.Load();
        using var file = new PEReader(File.OpenRead(typeof(Varnhold.Skerrywar.AudioEventWrapper).Assembly.Location));
        var reader = file.GetMetadataReader();
        var asked = new List<string>();
        for (var at = MetadataTokens.UserStringHandle(0); !(at = reader.GetNextHandle(at)).IsNil;)
            if (reader.GetUserString(at) is var text && (text.StartsWith("Sfx/") || text.StartsWith("Mus/") || text.StartsWith("Amb/")))
                asked.Add(text.Split('{')[0]);
        Assert.Contains("Sfx/House/Fire", asked);
        Assert.DoesNotContain(asked, text => !Sounds.Names.Any(name => name.StartsWith(text, StringComparison.Ordinal)));
    }

    /// <summary>Melodies weigh their instruments against each other as if all were equally loud.</summary>
    [Fact]
    public void No_instrument_drowns_another()
    {
        const int seconds = 3;
        string[] players = ["lyre D3!", "horn D2!", "pipe A4!", "drum D2!"];
        var melodies = players.Select(static (player, place) => player.Split(' ') is var words
            ? $"  melody {words[0]} 1\n    notes {string.Concat(Enumerable.Repeat(". ", place * seconds))}{words[1]} . .\n" : "");
        Sounds.Book = new(("instruments.sound", Content.Text("sounds/instruments.sound")!),
            ("test.sound", "event Round\n  volume -12\n" + string.Concat(melodies)));
        Sounds.Book.Events[0].Render(0);
        Sounds.Play("Round");
        var loudness = players.Select(_ =>
        {
            Hear(seconds);
            return 10 * MathF.Log10(Loudness.LoudestPower([.. left], [.. right]));
        }).ToList();
        Assert.True(loudness.Max() - loudness.Min() < 8, string.Join(", ", players.Zip(loudness)));
    }

    /// <summary>A house asks for the sound of its fire only once.</summary>
    [Fact]
    public void All_houses_of_an_island_can_be_heard_burning()
    {
        const string fire = "Sfx/House/Fire";
        Sounds.Load();
        var most = TableLine.Read("levels/levels.tsv", Content.Text).Max(static line => line.Number<int>("houses"));
        var houses = Enumerable.Range(1, most).Select(number => scene.Add(new($"House {number}"))).ToList();
        foreach (var house in houses)
        {
            Sounds.Play(fire, house);
            Frames();
        }
        Assert.All(houses, static house => Assert.True(Sounds.IsPlaying(fire, house)));
    }

    static string Folder
    {
        get
        {
            var up = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists(Path.Combine(up.FullName, "skerrywar.slnx"))) up = up.Parent!;
            return Directory.CreateDirectory(Path.Combine(up.FullName, "artifacts", "sounds")).FullName;
        }
    }

    void Save(string name)
    {
        using var file = new BinaryWriter(File.Create(Path.Combine(Folder, name.Replace('/', '-') + ".wav")));
        const int frame = 2 * sizeof(short);
        file.Write("RIFF"u8);
        file.Write(36 + left.Count * frame);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);   // plain samples
        file.Write((short)2);   // ears
        file.Write(SoundSample.Rate);
        file.Write(SoundSample.Rate * frame);
        file.Write((short)frame);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(left.Count * frame);
        for (var i = 0; i < left.Count; i++)
        {
            file.Write((short)(left[i] * short.MaxValue));
            file.Write((short)(right[i] * short.MaxValue));
        }
    }
}
