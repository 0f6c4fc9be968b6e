using System.Diagnostics;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A second device, which nobody sees, on a thread of its own.</summary>
sealed unsafe class Understudy
{
    SDL_Window* window;
    SDL_GLContextState* context;
    readonly Thread? thread;
    volatile bool isThere, hasFailed;

    /// <summary>Has to be made on the main thread, whose window and context stay the present ones.</summary>
    /// <param name="next">Waits for something to draw. Null when there is nothing more to do.</param>
    /// <param name="drawn">Told what was drawn.</param>
    public Understudy(Func<Role?> next, Action<Role> drawn)
    {
        var shown = SDL_GL_GetCurrentWindow();
        var present = SDL_GL_GetCurrentContext();
        window = SDL_CreateWindow("", 1, 1, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window != null) context = SDL_GL_CreateContext(window);
        SDL_GL_MakeCurrent(shown, present);
        isThere = context != null;
        hasFailed = !isThere;
        if (hasFailed) return;
        thread = new(() => Work(next, drawn)) { Name = "Understudy", IsBackground = true, Priority = ThreadPriority.BelowNormal };
        thread.Start();
    }

    /// <summary>False once there is nothing more to do.</summary>
    public bool IsThere => isThere;

    /// <summary>Whether there can be no second device.</summary>
    public bool HasFailed => hasFailed;

    /// <summary>Waits for the last thing that is being drawn. May be called twice.</summary>
    public void Close()
    {
        if (window == null) return;
        thread?.Join();
        if (context != null) SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        context = null;
        window = null;
    }

    void Work(Func<Role?> next, Action<Role> drawn)
    {
        try
        {
            if (!SDL_GL_MakeCurrent(window, context)) throw new InvalidOperationException(SDL_GetError());
            var device = new Device(GL.GetApi(static name => SDL_GL_GetProcAddress(name)), new(), isSeen: false);
            while (next() is { } role)
            {
                var start = Stopwatch.GetTimestamp();
                device.Rehearse(role);
                role.Seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
                drawn(role);
            }
            device.Close();
            SDL_GL_MakeCurrent(null, null);
        }
        catch (Exception e)
        {
            hasFailed = true;
            Log.Warning($"Things are not made ready ahead any more, and may hold up the game when first seen: {e.Message}");
        }
        finally { isThere = false; }
    }
}
