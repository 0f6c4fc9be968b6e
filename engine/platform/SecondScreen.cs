using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// A window that fills the second display, for a picture that isn't the player's own. Keys and pointers stay with the game.
/// </summary>
public static unsafe class SecondScreen
{
    static SDL_Window* window;
    static (RenderTexture Picture, int Width, int Height)? shown;

    public static bool IsOpen => window != null;

    public static int Width { get; private set; }

    public static int Height { get; private set; }

    /// <summary>False where there is no second display, or nothing can be drawn there.</summary>
    public static bool Open()
    {
        if (IsOpen || !Screen.IsOpen) return IsOpen;
        using var displays = SDL_GetDisplays();
        var own = SDL_GetDisplayForWindow(Screen.Window);
        for (var i = 0; displays is not null && i < displays.Count && !IsOpen; i++)
            if (displays[i] != own) Fill(displays[i]);
        return IsOpen;
    }

    static void Fill(SDL_DisplayID display)
    {
        SDL_Rect room, own;
        if (!SDL_GetDisplayBounds(display, &room) || !SDL_GetDisplayBounds(SDL_GetDisplayForWindow(Screen.Window), &own)) return;
        if (SDL_HasRectIntersection(&room, &own)) return;    // it shows the same as the first, and the window would cover the game
        window = SDL_CreateWindow("", room.w, room.h, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_BORDERLESS
            | SDL_WindowFlags.SDL_WINDOW_NOT_FOCUSABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null) return;
        SDL_SetWindowPosition(window, room.x, room.y);
        SDL_SyncWindow(window);
        int width, height;
        var context = SDL_GL_GetCurrentContext();
        var canDraw = SDL_GetWindowSizeInPixels(window, &width, &height) && SDL_GL_MakeCurrent(window, context);
        if (canDraw) SDL_GL_SetSwapInterval(0);    // the game would wait for both displays in turn
        else Log.Warning($"Nothing can be drawn on the second display: {SDL_GetError()}");
        SDL_GL_MakeCurrent(Screen.Window, context);
        (Width, Height) = (width, height);
        if (!canDraw) Close();
    }

    /// <summary>Shows the lower left part of a picture with the next frame.</summary>
    public static void Show(RenderTexture picture, int width, int height) => shown = (picture, width, height);

    internal static void Present()
    {
        if (!IsOpen || shown is not { } part) return;
        var context = SDL_GL_GetCurrentContext();
        SDL_GL_MakeCurrent(window, context);
        Device.Current!.CopyToWindow(part.Picture, part.Width, part.Height, Width, Height);
        SDL_GL_SwapWindow(window);
        SDL_GL_MakeCurrent(Screen.Window, context);
        shown = null;
    }

    /// <summary>May be called at any time, also when nothing is open.</summary>
    public static void Close()
    {
        if (window != null) SDL_DestroyWindow(window);
        window = null;
        shown = null;
    }
}
