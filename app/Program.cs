using Engine;

namespace Varnhold.Skerrywar.App;

/// <summary>The program that people start.</summary>
public static class Program
{
    public static int Main(string[] words)
    {
        SystemCulture.UseInvariant();
        Log.Written += WriteErrors;
        LoggerHelper.Init();
        if (Options.Read(words) is not { } options)
        {
            Console.Error.WriteLine("""
                Skerrywar understands:
                  --offscreen                              run without a window
                  --size WIDTHxHEIGHT                      of the window, in pixels
                  --pictures FOLDER --at SECONDS,SECONDS   save what is seen at these times, then quit
                """);
            return 2;
        }
        Settings.Open(Path.Combine(UserFiles.Folder, "settings.json"));
        if (!Start(options)) return 1;
        GameLoop.Frame(0);   // the sky is seen before anything else is made ready
        Mixer.Open();
        GameLoop.Run();
        Mixer.Close();
        Screen.Close();
        return 0;
    }

    /// <summary>Everything up to the first frame. False where there is no display.</summary>
    public static bool Start(Options options)
    {
        Screen.Samples = 8;   // smooth edges make half of the picture
        if (!Screen.Open("Skerrywar", options.Width, options.Height, options.Offscreen)) return false;
        AllScenes.Define();
        Scenes.Load("Start");
        if (options.Pictures is { } folder) Scenes.Keep(new("Photographer") { new Photographer(folder, options.Moments) });
        return true;
    }

    static void WriteErrors(LogKind kind, string message, string trace)
    {
        if (kind is LogKind.Error or LogKind.Assert or LogKind.Exception) Console.Error.WriteLine(message);
    }
}
