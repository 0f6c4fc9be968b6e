using System.Diagnostics;
using System.Runtime.CompilerServices;
using SDL;
using static SDL.SDL3;

namespace Bench.Drawing;

/// <summary>
/// How long players wait for the first frame, beside how long an empty window takes: dotnet run -c Release --project bench -- start
/// </summary>
/// <remarks>
/// The screen is very small, so that painting in software, where there is no graphics card, does not hide the start itself.
/// </remarks>
static class StartBench
{
    public const string EmptyWindowWord = "--empty-window";

    const string firstFrame = "First frame at ";
    const int runs = 25, width = 64, height = 36;

    public static void Run()
    {
        var root = Path.GetFullPath("../..", Path.GetDirectoryName(ThisFile())!);
        string[] game = ["--first-frame", "--offscreen", "--size", $"{width}x{height}"];
        Output(Path.Combine(root, "play"), game);   // builds the program that players start
        var ready = Path.Combine(root, "artifacts", "ready");
        Output("dotnet", "publish", Path.Combine(root, "bench"), "-c", "Release", "--use-current-runtime",
            "--no-self-contained", "-p:PublishReadyToRun=true", "--artifacts-path", ready);

        // The two programs start in turn, so that other work of the machine slows both down alike.
        var (gameTimes, windowTimes) = (new double[runs], new double[runs]);
        for (var i = 0; i < runs; i++)
        {
            gameTimes[i] = Time([Path.Combine(ready, "publish", "app", "release", "Skerrywar.dll"), .. game]);
            windowTimes[i] = Time(Path.Combine(ready, "publish", "bench", "release", "Skerrywar.Bench.dll"), EmptyWindowWord);
        }
        var (gameTime, windowTime) = (Median(gameTimes), Median(windowTimes));
        Console.WriteLine($"First frame after {gameTime:0} ms, an empty window after {windowTime:0} ms: "
            + $"{gameTime / windowTime:0.00} times as long");
    }

    /// <summary>Milliseconds from the start of a program to its first frame.</summary>
    static double Time(params string[] words)
    {
        var start = Stopwatch.GetTimestamp();
        var line = Output("dotnet", words).Split('\n').First(l => l.StartsWith(firstFrame, StringComparison.Ordinal));
        return Stopwatch.GetElapsedTime(start, long.Parse(line[firstFrame.Length..])).TotalMilliseconds;
    }

    static string Output(string program, params string[] words)
    {
        using var process = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardOutput = true })!;
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? output : throw new InvalidOperationException($"{program} ended with {process.ExitCode}:\n{output}");
    }

    static double Median(double[] times) => times.Order().ElementAt(times.Length / 2);

    static string ThisFile([CallerFilePath] string path = "") => path;

    public static unsafe void ShowEmptyWindow()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        var window = SDL_CreateWindow("Empty", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        SDL_GL_CreateContext(window);
        SDL_GL_SwapWindow(window);
        Console.WriteLine(firstFrame + Stopwatch.GetTimestamp());
        SDL_Quit();
    }
}
