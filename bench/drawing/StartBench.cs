using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using SDL;
using static SDL.SDL3;

namespace Bench.Drawing;

/// <summary>From nothing to the first frame and out again, each time in a new process: the game beside an empty window.</summary>
/// <remarks>As small as a stamp, so that painting in software, where there is no graphics card, does not hide the start itself.</remarks>
public class StartBench
{
    public const string EmptyWindowWord = "--empty-window";

    const int width = 64, height = 36;

    readonly string pictures = Directory.CreateTempSubdirectory().FullName;

    [Benchmark(Baseline = true)]
    public void EmptyWindow() => Run(typeof(StartBench).Assembly.Location, EmptyWindowWord);

    [Benchmark]
    public void Game() => Run(typeof(Varnhold.Skerrywar.App.Program).Assembly.Location, "--offscreen", "--size", $"{width}x{height}", "--pictures", pictures, "--at", "0");

    static void Run(params string[] words)
    {
        using var process = Process.Start("dotnet", words);
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"It ended with {process.ExitCode}");
    }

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
        SDL_Quit();
    }
}
