using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// A second device, which nobody sees, on a thread of its own. It draws first with what the screen will show later: drivers keep what they
/// have made for a shader, and need only a moment when the screen asks for it.
/// </summary>
sealed unsafe class Understudy
{
    /// <summary>What there is to draw, in the order of <see cref="Turn"/>.</summary>
    readonly ConcurrentQueue<Role>[] roles = [new(), new(), new()];

    readonly ConcurrentQueue<Role> drawn = new();
    readonly AutoResetEvent called = new(false);
    readonly HashSet<string> known = [];
    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    readonly Thread thread;
    volatile bool isClosing;

    /// <summary>Has to be made on the main thread, whose window and context stay the present ones.</summary>
    public Understudy()
    {
        var shown = SDL_GL_GetCurrentWindow();
        var present = SDL_GL_GetCurrentContext();
        window = SDL_CreateWindow("", 1, 1, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window != null) context = SDL_GL_CreateContext(window);
        SDL_GL_MakeCurrent(shown, present);
        thread = new(Work) { Name = "Understudy", IsBackground = true, Priority = ThreadPriority.BelowNormal };
        thread.Start();
    }

    public enum Turn { First, Then, Last }

    /// <summary>Draws this once, when its turn comes.</summary>
    public void Learn(Role role, Turn turn)
    {
        if (!known.Add(role.Look)) return;
        roles[(int)turn].Enqueue(role);
        called.Set();
    }

    /// <summary>Gives the next one that is drawn.</summary>
    public bool TryTake([NotNullWhen(true)] out Role? role) => drawn.TryDequeue(out role);

    /// <summary>Waits for what is being drawn, and leaves the rest.</summary>
    public void Close()
    {
        isClosing = true;
        called.Set();
        thread.Join();
        if (context != null) SDL_GL_DestroyContext(context);
        if (window != null) SDL_DestroyWindow(window);
    }

    void Work()
    {
        // Where there can be no second device, the screen's own has all the work.
        var device = context != null && SDL_GL_MakeCurrent(window, context)
            ? new Device(GL.GetApi(static name => SDL_GL_GetProcAddress(name)), new(), isSeen: false) : null;
        var stage = new RenderTexture(8, 8) { Name = "Rehearsal" };
        while (!isClosing)
        {
            Role? role = null;
            if (!Array.Exists(roles, turn => turn.TryDequeue(out role))) called.WaitOne();
            else
            {
                device?.Rehearse(role!, stage);
                drawn.Enqueue(role!);
            }
        }
        device?.Close();
        SDL_GL_MakeCurrent(null, null);
    }
}
