using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// What the game is shown on: a window, or a picture in memory where there is no display. Until it is opened, nothing is drawn.
/// </summary>
public static unsafe class Screen
{
    const SDL_InitFlags video = SDL_InitFlags.SDL_INIT_VIDEO;

    static SDL_Window* window;
    static SDL_GLContextState* context;
    static Understudies? understudies;

    /// <summary>How much larger the display of the window shows things than a plain display does, at the same number of pixels.</summary>
    static float displayScale = 1;

    public static bool IsOpen => window != null;

    internal static SDL_Window* Window => window;

    /// <summary>Width of the screen in pixels. It stays as it was while the window is minimised.</summary>
    public static int Width { get; internal set; } = 1280;

    public static int Height { get; internal set; } = 720;

    public static Vector2 Size => new(Width, Height);

    /// <summary>The window has another number of pixels than before.</summary>
    public static event Action? SizeChanged;

    /// <summary>The window is on another display, or that one is in another mode, and may show more or fewer pictures a second.</summary>
    public static event Action? DisplayChanged;

    /// <summary>Heard when the window has been minimised, so that nothing of the game is seen.</summary>
    public static event Action? Minimised;

    /// <summary>Minimised windows are not drawn.</summary>
    public static bool IsMinimised { get; internal set; }

    /// <summary>How many pixels make a unit in which the system places windows and pointers.</summary>
    public static float PixelDensity => IsOpen ? SDL_GetWindowPixelDensity(window) : 1;

    public static float DotsPerInch => 96 * (IsOpen ? SDL_GetWindowDisplayScale(window) : 1);

    public static bool FullScreen
    {
        get => IsOpen && (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (!IsOpen) return;
            SDL_SetWindowFullscreen(window, value);
            SDL_SyncWindow(window);
            ReadSize();
        }
    }

    /// <summary>
    /// The version that the graphics device names, such as "4.5 (Core Profile)" or "OpenGL ES 2.0". Nothing until the screen is open.
    /// </summary>
    public static string DeviceVersion => Device.Current?.Gl.GetStringS(StringName.Version) ?? "";

    /// <summary>Whether there is no graphics card, and the processor has to paint.</summary>
    public static bool IsPaintedByProcessor { get; internal set; }

    /// <summary>1: pictures change only between two passes of the display, as often as <see cref="SteadyRate"/>; 0: at once.</summary>
    public static int VerticalSync
    {
        get;
        set
        {
            field = value;
            if (IsOpen) SDL_GL_SetSwapInterval(value * PassesEach);
        }
    } = 1;

    /// <summary>How many pictures a second the display shows.</summary>
    public static int RefreshRate
    {
        get
        {
            var mode = IsOpen ? SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window)) : null;
            return mode != null && mode->refresh_rate >= 1 ? (int)MathF.Round(mode->refresh_rate) : GameLoop.UsualFrameRate;
        }
    }

    /// <summary>As many pictures a second as the eye can tell apart, or some more, so that each stays for equally many passes.</summary>
    public static int SteadyRate => (RefreshRate + PassesEach - 1) / PassesEach;

    static int PassesEach => Math.Max(1, RefreshRate / GameLoop.UsualFrameRate);

    /// <summary>Points taken for each pixel to smooth edges: 0 or 8. The device takes fewer where it can't do as many.</summary>
    public static int Samples { get; set; }

    /// <summary>Nothing that is drawn at the moment has edges to smooth.</summary>
    public static bool IsPlain { get; set; }

    /// <summary>The sizes that the display offers for the full screen, smallest first.</summary>
    public static IReadOnlyList<(int Width, int Height)> Sizes
    {
        get
        {
            var sizes = new SortedSet<(int, int)>();
            if (IsOpen && SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(window)) is { } modes)
                using (modes)
                    for (var i = 0; i < modes.Count; i++) sizes.Add((modes[i].w, modes[i].h));
            if (sizes.Count == 0) sizes.Add((Width, Height));
            return [.. sizes];
        }
    }

    /// <summary>The picture that stands for the window in lists and on its frame.</summary>
    public static void SetIcon(Sprite icon)
    {
        if (!IsOpen) return;
        using var picture = icon.Texture.ToBitmap(icon.Area);
        var surface = SDL_CreateSurfaceFrom(picture.Width, picture.Height,
            SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, surface);   // the system keeps a copy
        SDL_DestroySurface(surface);
    }

    /// <summary>Changes the size of the window, or the display's mode when it fills the screen.</summary>
    public static void SetSize(int width, int height)
    {
        if (!IsOpen) return;
        SDL_DisplayMode mode;
        if (FullScreen && SDL_GetClosestFullscreenDisplayMode(SDL_GetDisplayForWindow(window), width, height, 0, true, &mode))
            SDL_SetWindowFullscreenMode(window, &mode);
        else SDL_SetWindowSize(window, (int)(width / PixelDensity), (int)(height / PixelDensity));
        SDL_SyncWindow(window);
        ReadSize();
    }

    /// <summary>Opens the window. False, with a line in the log, where there is no display or it can't draw.</summary>
    /// <param name="offscreen">Draw into memory: needs no display.</param>
    public static bool Open(string title, int width, int height, bool offscreen = false)
    {
        if (IsOpen) throw new InvalidOperationException("The screen is already open");
        if (offscreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        else SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        // On a full disk Mesa's store of finished shaders would end the program.
        if (OperatingSystem.IsLinux() && UserFiles.HaveNoRoom) SDL_setenv_unsafe("MESA_SHADER_CACHE_DISABLE", "true", 1);
        if (!SDL_InitSubSystem(video)) return Fail();

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        // The game paints into a target of its own, so the window needs neither depth nor samples.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 0);
        window = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null) return Fail();
        context = SDL_GL_CreateContext(window);
        if (context == null) return Fail();
        SDL_GL_SetSwapInterval(VerticalSync);

        displayScale = 1;
        if (!offscreen) FollowDisplayScale();
        ReadSize();
        Device.Current = new Device(GL.GetApi(static name => SDL_GL_GetProcAddress(name)), Shader.Globals);
        IsPaintedByProcessor = Device.IsProcessor(Device.Current.Gl);
        return true;
    }

    static bool Fail()
    {
        Log.Error($"Can't open a window for drawing: {SDL_GetError()}");
        Close();
        return false;
    }

    /// <summary>Tells something in a window of the system's own, which needs neither fonts nor shaders. Waits until it was read.</summary>
    public static void Tell(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, window);

    /// <summary>Get ready for drawing beside the main thread. They are there once somebody asks for them.</summary>
    internal static Understudies Understudies => understudies ??= new(Device.Current!.Gl);

    /// <summary>May be called at any time, also when nothing is open.</summary>
    public static void Close()
    {
        SecondScreen.Close();
        understudies?.Close();
        understudies = null;
        Device.Current?.Close();
        Device.Current = null;
        IsPaintedByProcessor = false;
        SystemInput.Stop();
        if (context != null) SDL_GL_DestroyContext(context);
        if (window != null) SDL_DestroyWindow(window);
        if (SDL_WasInit(video) != 0) SDL_QuitSubSystem(video);
        window = null;
        context = null;
        IsMinimised = false;
    }

    /// <summary>Takes in what the system has to tell: about the window here, about keys and pointers to the input.</summary>
    internal static void TakeEvents()
    {
        if (!IsOpen) return;
        SystemInput.Start();
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                    GameLoop.QuitAsked = true;
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN when IsForFullScreen(e.key):
                    if (!e.key.repeat) FullScreen = !FullScreen;
                    continue;   // Alt+Enter must not reach the game as an Enter
                case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                    FollowDisplayScale();
                    ReadSize();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                    ReadSize();
                    DisplayChanged?.Invoke();
                    break;
                case >= SDL_EventType.SDL_EVENT_WINDOW_FIRST and <= SDL_EventType.SDL_EVENT_WINDOW_LAST:
                    ReadSize();
                    if (e.Type == SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED) Minimised?.Invoke();
                    break;
            }
            SystemInput.Handle(in e);
        }
    }

    /// <summary>The picture of the frame: whole at the end of a frame and until the next one begins to draw.</summary>
    public static Texture Capture()
    {
        var picture = new Texture(Width, Height) { Name = "Screen" };
        Device.Current?.ReadPixels(null, 0, 0, picture);
        foreach (ref var pixel in picture.Pixels.AsSpan()) pixel = pixel with { A = 255 };
        return picture;
    }

    /// <summary>Gives the window the same size to the eye on fine displays as on coarse ones, as far as there is room.</summary>
    static void FollowDisplayScale()
    {
        var scale = SDL_GetWindowDisplayScale(window) / SDL_GetWindowPixelDensity(window);
        if (scale <= 0 || scale == displayScale || FullScreen || (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0)
            return;
        int width, height;
        SDL_Rect room;
        if (!SDL_GetWindowSize(window, &width, &height) || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &room)) return;
        var growth = Math.Min(scale / displayScale, Math.Min((float)room.w / width, (float)room.h / height));
        displayScale = scale;
        SDL_SetWindowSize(window, (int)(width * growth), (int)(height * growth));
        SDL_SyncWindow(window);
    }

    /// <summary>The keys that switch to the full screen and back in most programs.</summary>
    static bool IsForFullScreen(in SDL_KeyboardEvent e) =>
        e.scancode == SDL_Scancode.SDL_SCANCODE_F11
        || e.scancode == SDL_Scancode.SDL_SCANCODE_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    static void ReadSize()
    {
        int width, height;
        IsMinimised = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
        if (!SDL_GetWindowSizeInPixels(window, &width, &height)) return;
        if (width <= 0 || height <= 0) IsMinimised = true;
        if (IsMinimised || (width, height) == (Width, Height)) return;
        (Width, Height) = (width, height);
        SizeChanged?.Invoke();
    }

    internal static void Present()
    {
        DrawStatistics.FrameDone();
        if (!IsOpen || IsMinimised) return;
        Device.Current!.ShowScreen();
        SDL_GL_SwapWindow(window);
        SecondScreen.Present();
    }
}
