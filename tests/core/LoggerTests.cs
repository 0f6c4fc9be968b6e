using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class LoggerTests
{
    /// <summary>All that was written. The run has one file, which is named after the day on which it began.</summary>
    static string Written
    {
        get
        {
            LogWriter.Flush();
            var folder = Path.Combine(UserFiles.Folder, "log");
            return Directory.Exists(folder) ? string.Concat(Directory.GetFiles(folder).Select(File.ReadAllText)) : "";
        }
    }

    /// <summary>What was written since the last look, without the times.</summary>
    static string NewLines(Action write)
    {
        var before = Written.Length;
        write();
        return string.Concat(Written[before..].Split('\n')
            .Select(l => System.Text.RegularExpressions.Regex.Replace(l, @"^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d,\d{3}", "@") + "\n"))[..^1];
    }

    /// <summary>One test for all, since a mask holds for the rest of the run.</summary>
    [Fact]
    public void Lines_tell_their_level_until_it_is_masked()
    {
        LoggerHelper.Listen();
        LoggerHelper.Init();
        Assert.Equal("@ [INFO]: LoggerTests.Lines_tell_their_level_until_it_is_masked(): Ünder way\n@ [WARNING]: careful\n", NewLines(() =>
        {
            LoggerHelper.Info("Ünder way");
            LoggerHelper.Warning("careful", false);
        }));
        var error = NewLines(() => LoggerHelper.Error("broken"));
        Assert.StartsWith("@ [ERROR]: broken\n   at Tests.Core.LoggerTests.", error);
        Assert.Equal("@ [ERROR]: broken\n\n", NewLines(() => LoggerHelper.Error("broken", false)));

        var failure = new InvalidOperationException("outer", new ArgumentException("inner"));
        Assert.Equal("@ [EXCEPT]: while loading\nouter\n@ [EXCEPT]: outer\n", NewLines(() =>
        {
            LoggerHelper.Except(failure, "while loading");
            LoggerHelper.Except(failure);
        }));
        List<string> told = [];
        void Hear(LogKind kind, string message, string trace) => told.Add($"{kind} {message}");
        Log.Written += Hear;
        Assert.Equal("@ [ERROR]: heard\n\n@ [EXCEPT]: while loading\nouter\n", NewLines(() =>    // and not a second time as the engine's
        {
            LoggerHelper.Error("heard", false);
            LoggerHelper.Except(failure, "while loading");
        }));
        Log.Written -= Hear;
        Assert.Equal(["Error heard", "Exception while loading: InvalidOperationException: outer"], told);
        Assert.Equal("@ [SYS_ERROR]: from the engine\n\n@ [SYS_DEBUG]: odd\n\n", NewLines(() =>
        {
            Log.Error("from the engine");
            LoggerHelper.ProcessExceptionReport("odd", "", (LogKind)9);
        }));

        var debug = NewLines(() =>
        {
            LoggerHelper.Debug("here", false);
            LoggerHelper.Debug("there", false);
        });
        Assert.Equal(63, (int)LoggerHelper.CurrentLogLevels);
        LoggerHelper.Mask(LogLevel.DEBUG);
        Assert.Equal(62, (int)LoggerHelper.Mask(LogLevel.DEBUG | LogLevel.INFO));
        LoggerHelper.Mask(LogLevel.INFO);
        Assert.Equal(56, (int)LoggerHelper.Mask(LogLevel.WARNING));
        Assert.Equal("@ [SYS_EXCEPT]: Exception: bad\n\n", NewLines(() =>
        {
            LoggerHelper.Debug(new Unasked());
            LoggerHelper.Info(new Unasked());
            LoggerHelper.Warning(new Unasked());
            Log.Info("starting");
            Log.Exception(new Exception("bad"));
        }));
        var first = int.Parse(debug.Split('\n')[0].Split(' ')[^1]);    // whoever wrote before has been counted too
        Assert.Equal($"@ [DEBUG]: here Index = {first}\n@ [DEBUG]: there Index = {first + 1}\n", debug);
    }

    sealed class Unasked
    {
        public override string ToString() => throw new InvalidOperationException("Nobody wants to read this");
    }

    [Fact]
    public void A_week_of_log_files_is_kept_and_lines_stay_in_order()
    {
        var folder = Path.Combine(UserFiles.Folder, "old logs");
        Directory.CreateDirectory(folder);
        foreach (var name in new[] { "log_20261218.txt", "log_20261219.txt", "log_20251230.txt", "diary.txt" })
            File.WriteAllText(Path.Combine(folder, name), "");
        File.WriteAllText(Path.Combine(folder, "log_20261225.txt"), "morning\n");

        var writer = new LogWriter(folder, new DateTime(2026, 12, 25, 23, 0, 0));
        for (var i = 0; i < 500; i++) writer.WriteLog($"line {i}");
        LogWriter.Flush();
        Assert.Equal(["diary.txt", "log_20261219.txt", "log_20261225.txt"], Directory.GetFiles(folder).Select(Path.GetFileName).Order());
        Assert.Equal(["morning", .. Enumerable.Range(0, 500).Select(i => $"line {i}")],
            File.ReadAllLines(Path.Combine(folder, "log_20261225.txt")));
    }

    [Fact]
    public void Two_games_write_to_the_same_file()
    {
        var (folder, day) = (Path.Combine(UserFiles.Folder, "shared log"), new DateTime(2026, 12, 25));
        LogWriter[] games = [new(folder, day), new(folder, day)];
        for (var i = 0; i < 6; i++) games[i % 2].WriteLog($"line {i}");
        LogWriter.Flush();
        Assert.Equal(Enumerable.Range(0, 6).Select(static i => $"line {i}"),
            File.ReadAllLines(Path.Combine(folder, LogWriter.MakeLogFilename(day))));
    }

    [Fact]
    public void A_full_disk_is_told_once()
    {
        if (!File.Exists("/dev/full")) return;    // only some systems have a file that is always full
        var folder = Directory.CreateDirectory(Path.Combine(UserFiles.Folder, "full")).FullName;
        File.CreateSymbolicLink(Path.Combine(folder, LogWriter.MakeLogFilename(DateTime.Now)), "/dev/full");
        var (usual, told) = (Console.Error, new StringWriter());
        Console.SetError(told);
        try
        {
            var writer = new LogWriter(folder, DateTime.Now);
            for (var i = 0; i < 20; i++) writer.WriteLog("lost");
            LogWriter.Flush();
        }
        finally { Console.SetError(usual); }
        Assert.Single(told.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }

    [Fact]
    public void Without_a_place_to_write_the_game_goes_on()
    {
        var taken = Path.Combine(Directory.CreateDirectory(UserFiles.Folder).FullName, "taken");
        File.WriteAllText(taken, "");
        new LogWriter(taken, DateTime.Now).WriteLog("lost");
        LogWriter.Flush();
    }
}
