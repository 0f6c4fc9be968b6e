using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar.Server;

/// <summary>A server on its own, for many players. People who only want to play need none: the game brings one.</summary>
static class Program
{
    const string move = "--move", publish = "publish";

    /// <summary>Lines for the log. Whatever holds them up, such as a terminal that is paused, holds up no player.</summary>
    static readonly BlockingCollection<string> lines = new(boundedCapacity: 1000);

    static int Main(string[] words)
    {
        var writer = new Thread(WriteLog) { IsBackground = true };
        writer.Start();
        var result = Run(words);
        lines.CompleteAdding();
        // What came of a command waits until it is read. A server ends when it is asked to, also if nobody reads.
        writer.Join(words is [publish or move, ..] ? Timeout.InfiniteTimeSpan : TimeSpan.FromSeconds(1));
        return result;
    }

    static int Run(string[] words)
    {
        if (words is [publish, var releases]) return Publish(releases, "");
        if (words is [publish, _, var pattern]) return Publish(words[1], pattern);
        var file = words is [move, var named, ..] ? named : null;
        if (file is not null) words = words[2..];
        if (words.Length > 1 || words is [['-', ..]])
        {
            Console.Error.WriteLine($"""
                The server understands:
                  SETTINGS              the name of a settings file; without one it reads server.json beside it
                  {publish} FOLDER        make a release of the game's data there, from the folder "content" that lies here, then quit
                  {publish} FOLDER PATTERN
                                        the same with a part of the data, such as "/texts/;/levels/" or "-/sounds/"
                  {move} FILE SETTINGS  take the players from a file to the database that the settings name, then quit
                """);
            return 2;
        }
        try
        {
            var settings = ServerSettings.Read(words.Length == 1 ? words[0] : Path.Combine(AppContext.BaseDirectory, "server.json"));
            if (file is not null)
            {
                Move.Run(file, settings, Log);
                return 0;
            }
            using var host = new ServerHost(settings, Log);
            using var asked = new ManualResetEventSlim();
            using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
            using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
            Log($"Players are welcome. Accounts: port {host.WebPort}, game: port {host.GamePort}"
                + (settings.certificate is null ? ", from this machine only, as there is no certificate." : "."));
            asked.Wait();
            return 0;

            void End(PosixSignalContext signal)
            {
                signal.Cancel = true;
                asked.Set();
            }
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException
            or System.Data.Common.DbException
            or System.Net.Sockets.SocketException or System.Security.Cryptography.CryptographicException)
        {
            Log(error.Message);
            return 1;
        }
    }

    static int Publish(string folder, string pattern)
    {
        const string content = "content";
        try
        {
            var filter = new FullPathFilter(new(pattern));
            Release.CheckIslands(content);
            Log($"This goes into server.json: \"release\": \"{Release.Publish(content, folder, filter).Replace('\\', '/')}\"");
            return 0;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or FormatException or ArgumentException
            or UnauthorizedAccessException)
        {
            Log(error.Message);
            return 1;
        }
    }

    static void Log(string line)
    {
        if (!lines.IsAddingCompleted) lines.TryAdd($"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss} {line}");
    }

    static void WriteLog()
    {
        foreach (var line in lines.GetConsumingEnumerable())
        {
            try { Console.WriteLine(line); }
            catch (IOException) { }     // the disk is full, and the server goes on without this line
        }
    }
}
