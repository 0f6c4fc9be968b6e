namespace Tests.Engine.Platform;

public sealed class SettingsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("settings").FullName;
    readonly List<string> errors = [];

    public SettingsTests() => Log.Written += Listen;

    string File => Path.Combine(folder, "new", "settings.json");

    void Listen(LogKind kind, string message, string trace) => errors.Add(message);

    public void Dispose()
    {
        Log.Written -= Listen;
        Settings.Open(null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Values_are_there_again_at_the_next_start()
    {
        Settings.Open(File);
        Settings.Set("Volume", 7);
        Settings.Set("Scale", 2f);
        Settings.Set("Fraction", 0.1f);
        Settings.Set("Name", "Ægir \"the 海\"\n");
        Settings.Set("Gone", 1);
        Settings.Delete("Gone");
        Settings.Open(File);
        Assert.Equal((7, 2f, 0.1f, "Ægir \"the 海\"\n"),
            (Settings.GetInt("Volume"), Settings.GetFloat("Scale"), Settings.GetFloat("Fraction"), Settings.GetText("Name")));
        Assert.Equal((true, false), (Settings.Has("Volume"), Settings.Has("Gone")));
        Assert.Equal((5, 0.5f, "none"), (Settings.GetInt("Gone", 5), Settings.GetFloat("Gone", 0.5f), Settings.GetText("Volume", "none")));
        Assert.Throws<ArgumentOutOfRangeException>(() => Settings.Set("Scale", float.NaN));
        Assert.Empty(errors);
    }

    [Fact]
    public void A_program_that_ended_in_the_middle_of_writing_leaves_the_last_whole_file()
    {
        Settings.Open(File);
        Settings.Set("Volume", 7);
        Settings.Flush();
        System.IO.File.WriteAllText(File + ".new", "{ \"Volume\": 9, \"Na");
        Settings.Open(File);
        Assert.Equal(7, Settings.GetInt("Volume"));
        Settings.Set("Volume", 8);
        Settings.Open(File);
        Assert.Equal(8, Settings.GetInt("Volume"));
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(File)!));
        Assert.Empty(errors);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ \"Volume\": 7, ")]
    [InlineData("[1]")]
    public void A_broken_file_is_kept_beside_the_new_one(string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllText(File, content);
        Settings.Open(File);
        Settings.Set("Name", "new");
        Settings.Open(File);
        Assert.Equal("new", Settings.GetText("Name"));
        var kept = Assert.Single(Directory.GetFiles(Path.GetDirectoryName(File)!), f => f != File);
        Assert.Equal(content, System.IO.File.ReadAllText(kept));
        Assert.Contains(kept, Assert.Single(errors));
    }

    /// <summary>Much hangs on these values, such as the key to the player's account.</summary>
    [Fact]
    public void A_value_that_makes_no_sense_costs_no_other()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllText(File, """{ "Account": "me", "Window": { "Width": 3 }, "Blood": null, "Zoom": 1e99, "Volume": 7 }""");
        Settings.Open(File);
        Assert.Equal(("me", 7, false), (Settings.GetText("Account"), Settings.GetInt("Volume"), Settings.Has("Window")));
        Assert.Equal(3, errors.Count);
        Settings.Set("Volume", 8);
        Settings.Open(File);
        Assert.Equal(8, Settings.GetInt("Volume"));
    }

    [Fact]
    public void Many_threads_may_write_and_nothing_gets_lost()
    {
        Settings.Open(File);
        Parallel.For(0, 200, i => Settings.Set($"Key{i}", i));
        Settings.Open(File);
        Assert.All(Enumerable.Range(0, 200), i => Assert.Equal(i, Settings.GetInt($"Key{i}", -1)));
    }

    [Fact]
    public void A_disk_that_takes_nothing_costs_a_line_in_the_log()
    {
        System.IO.File.WriteAllText(Path.Combine(folder, "new"), "a file where the folder should be");
        Settings.Open(File);
        Settings.Set("Volume", 7);
        Settings.Flush();
        Assert.Equal(7, Settings.GetInt("Volume"));
        Assert.Contains(File, Assert.Single(errors));
    }
}
