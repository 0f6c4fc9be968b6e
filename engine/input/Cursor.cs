using SDL;

namespace Engine;

public enum CursorLock { None, Locked, Confined }

/// <summary>The picture that the system moves with the mouse.</summary>
public static unsafe class Cursor
{
    static SDL_Cursor* shown;

    /// <summary>The picture of the pointer; null for the system's own arrow.</summary>
    public static Texture? Picture { get; private set; }

    /// <summary>The pixel that points, from the picture's upper left.</summary>
    public static Vector2 Hotspot { get; private set; }

    public static bool Visible
    {
        get;
        set
        {
            field = value;
            if (value) SDL3.SDL_ShowCursor();
            else SDL3.SDL_HideCursor();
        }
    } = true;

    /// <summary>
    /// Locked, the pointer stays where it is and only <see cref="Mouse.Delta"/> tells of movement; confined, it stays in the window.
    /// </summary>
    public static CursorLock Lock
    {
        get;
        set
        {
            field = value;
            if (!Screen.IsOpen) return;
            SDL3.SDL_SetWindowRelativeMouseMode(Screen.Window, value == CursorLock.Locked);
            SDL3.SDL_SetWindowMouseGrab(Screen.Window, value == CursorLock.Confined);
        }
    }

    public static void Show(Texture? picture, Vector2 hotspot)
    {
        (Picture, Hotspot) = (picture, hotspot);
        if (!Screen.IsOpen) return;
        var old = shown;
        shown = picture is null ? null : Make(picture, hotspot);
        SDL3.SDL_SetCursor(shown == null ? SDL3.SDL_GetDefaultCursor() : shown);
        SDL3.SDL_DestroyCursor(old);
    }

    static SDL_Cursor* Make(Texture picture, Vector2 hotspot)
    {
        // The system counts rows from the top.
        var pixels = new Colour32[picture.Pixels.Length];
        for (var y = 0; y < picture.Height; y++)
            picture.Pixels.AsSpan(y * picture.Width, picture.Width).CopyTo(pixels.AsSpan((picture.Height - 1 - y) * picture.Width));
        fixed (Colour32* start = pixels)
        {
            var surface = SDL3.SDL_CreateSurfaceFrom(picture.Width, picture.Height,
                SDL3.SDL_PIXELFORMAT_RGBA32, (nint)start, picture.Width * sizeof(Colour32));
            var cursor = SDL3.SDL_CreateColorCursor(surface, (int)hotspot.X, (int)hotspot.Y);
            SDL3.SDL_DestroySurface(surface);
            if (cursor == null) Log.Warning($"The system does not take this mouse pointer, and shows its own: {SDL3.SDL_GetError()}");
            return cursor;
        }
    }
}
