using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.App;

/// <summary>The program that people start.</summary>
public static class Program
{
    public static int Main(string[] words)
    {
        if (OperatingSystem.IsWindows() && !Directory.Exists(Content.Folder))
        {
            _ = MessageBoxW(0, "Please unpack the whole archive first, then start Skerrywar in its folder.", "Skerrywar", type: 0x10);
            return 1;
        }
        SystemCulture.UseInvariant();
        Log.Written += WriteErrors;
        LoggerHelper.Listen();
        if (Options.Read(words) is not { } options)
        {
            Console.Error.WriteLine("""
                Skerrywar understands:
                  --offscreen                              run without a window
                  --size WIDTHxHEIGHT                      of the window, in pixels
                  --pictures FOLDER --at SECONDS,SECONDS   save what is seen at these times, then quit
                  voyage                                   go on with a voyage over islands that nobody has charted
                  voyage 2 SEED                            begin one: from 1, easy, to 4, very hard; the seed makes the map
                  --first-frame                            tell its moment on the system's running clock, then quit
                  --make                                   make what each start needs, then quit
                """);
            return 2;
        }
        if (options.Make)
        {
            Parallel.Invoke(Pictures.MakeAll, Sounds.MakeAll, PointerPicture.Make);
            MadeFiles.Tidy();
            SourceRevision.Keep();
            Emblem.Write(Path.Combine(AppContext.BaseDirectory, "made"));
            return 0;
        }
        if (!HasOpenSsl())
        {
            const string missing = "The game needs OpenSSL 3, which isn't here. Its package is called libssl3, openssl-libs or openssl.";
            Log.Error(missing);
            if (!options.Offscreen) Screen.Tell("Skerrywar", missing);
            return 1;
        }
        Settings.Open(Path.Combine(UserFiles.Folder, "settings.json"));
        try
        {
            var result = Run(options);
            if (GameLoop.RestartAsked) StartAgain(words);
            return result;
        }
        catch (InvalidDataException e)
        {
            // Nothing can be drawn or written without the files that come with the game.
            Log.Error($"The game can't go on with the files in {Content.Newer ?? Content.Folder}: {e.Message}");
            if (Content.Newer is { } release)
            {
                LocalStorage.Refuse(release);
                StartAgain(words);
                return 0;
            }
            if (!options.Offscreen) Screen.Tell("Skerrywar", $"This could not be read: {e.Message}\n\nPlease install Skerrywar again.");
            return 1;
        }
    }

    /// <summary>The program alone, as Windows starts it out of an archive, has no other way to tell anything.</summary>
    [DllImport("user32", CharSet = CharSet.Unicode)]
    static extern int MessageBoxW(nint window, string text, string title, uint type);

    /// <summary>.NET takes it from the system on Linux, and ends the program where it finds none: nothing can catch that.</summary>
    static bool HasOpenSsl() => !OperatingSystem.IsLinux()
        || ((string[])["libssl.so.3", "libssl.so.1.1"]).Any(static name => NativeLibrary.TryLoad(name, out _));

    static int Run(Options options)
    {
        if (!Start(options))
        {
            if (!options.Offscreen) Screen.Tell("Skerrywar",
                "The game needs a graphics card and a driver with OpenGL 3.3. A newer driver may help.");
            return 1;
        }
        GameLoop.Frame(0);   // the sky is seen before anything else is made ready
        if (options.FirstFrame)
        {
            Console.WriteLine($"First frame at {Stopwatch.GetTimestamp()}");
            return 0;
        }
        using var signals = new Signals();
        Screen.SetIcon(Pictures.Named("emblem"));
        LoggerHelper.Init();
        LoggerHelper.Debug($"Command Line Arguments {string.Join(' ', Environment.GetCommandLineArgs())}");
        // Who plays needs to know what went wrong, and nothing else.
        foreach (var level in (LogLevel[])[LogLevel.INFO, LogLevel.DEBUG, LogLevel.WARNING]) LoggerHelper.Mask(level);
        Mixer.Open();
        GameLoop.Run();
        Mixer.Close();
        NearServer.Stop();
        Screen.Close();
        return 0;
    }

    static void StartAgain(string[] words)
    {
        // Where the game is started by "dotnet Skerrywar.dll", that is the program, and the file its first word.
        var program = Environment.ProcessPath!;
        string[] file = Path.GetFileNameWithoutExtension(program) == "dotnet" ? [Environment.GetCommandLineArgs()[0]] : [];
        Process.Start(program, [.. file, .. words]).Dispose();
    }

    /// <summary>Everything up to the first frame. False where there is no display.</summary>
    /// <exception cref="InvalidDataException">Files are missing without which nothing could be seen or read.</exception>
    public static bool Start(Options options)
    {
        NearServer.start = () => new GameServer(
            new ServerSettings
            {
                database = Path.Combine(UserFiles.Folder, "players.db"), isAtHome = true, storeKey = TrialStore.PublicKey,
            }, Log.Error);
        LocalStorage.UseInstalled();
        if (!Content.Files("shaders", ".glsl").Any()) throw new InvalidDataException("shaders is missing");
        if (!Content.Has("texts/en.tsv")) throw new InvalidDataException("texts/en.tsv is missing");
        Fonts.Language = LocalizationHelpers.CurrentCulture;
        AllScenes.Define();
        AllScenes.hasPlayer = options.Pictures is null;
        AllScenes.voyage = options.Voyage;
        Scenes.Load("Start", aside: true);   // it is built while the window opens
        if (!Screen.Open("Skerrywar", options.Width, options.Height, options.Offscreen)) return false;
        if (options.Pictures is { } folder) Scenes.Keep(new("Photographer") { new Photographer(folder, options.Moments) });
        return true;
    }

    static void WriteErrors(LogKind kind, string message, string trace)
    {
        if (kind is LogKind.Error or LogKind.Assert or LogKind.Exception) Console.Error.WriteLine($"Error: {message}");
    }
}
