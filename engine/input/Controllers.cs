namespace Engine;

/// <summary>All devices, as they are in this frame.</summary>
public static class Controllers
{
    internal static readonly List<Gamepad> gamepads = [];
    static readonly List<PointerFrame> pointers = [];

    public static Keyboard Keyboard { get; } = new();

    public static Mouse Mouse { get; } = new();

    /// <summary>The gamepads, in the order in which they were plugged in.</summary>
    public static IReadOnlyList<Gamepad> Gamepads => gamepads;

    /// <summary>The fingers on the screen, the longest there first.</summary>
    public static IReadOnlyList<Touch> Touches => TouchScreen.Touches;

    /// <summary>The mouse, unless it is elsewhere, and all fingers.</summary>
    public static IReadOnlyList<PointerFrame> Pointers => pointers;

    /// <summary>Whether the player is doing anything at all, be it only moving the mouse.</summary>
    public static bool AnyInput
    {
        get
        {
            foreach (var pad in gamepads)
                if (pad.IsActive) return true;
            return Touches.Count > 0 || Keyboard.IsActive || Mouse.IsActive;
        }
    }

    public static event Action<Gamepad>? Connected;

    /// <summary>
    /// Somebody uses a gamepad that belongs to no player. A player who is given it now has its actions in this very frame.
    /// </summary>
    public static event Action<Gamepad>? Found;

    /// <summary>A gamepad was unplugged. It is still listed and still belongs to its player.</summary>
    public static event Action<Gamepad>? Disconnecting;

    public static event Action<Gamepad>? Disconnected;

    internal static void Add(Gamepad pad)
    {
        gamepads.Add(pad);
        Raise(Connected, pad);
    }

    internal static void Remove(Gamepad pad)
    {
        if (!gamepads.Contains(pad)) return;
        Raise(Disconnecting, pad);
        gamepads.Remove(pad);
        pad.Player = null;
        Raise(Disconnected, pad);
    }

    internal static void BeginFrame()
    {
        Keyboard.BeginFrame();
        Mouse.BeginFrame();
        foreach (var pad in gamepads) pad.BeginFrame();
        TouchScreen.BeginFrame();
    }

    internal static void EndFrame()
    {
        if (Touches.Count > 0) Mouse.FollowFinger(Touches[0].Position);
        pointers.Clear();
        if (Mouse.IsPresent) pointers.Add(Mouse.Pointer);
        foreach (var touch in TouchScreen.Touches) pointers.Add(touch.Pointer);
        foreach (var pad in gamepads)
            if (pad.Player is null && pad.UsedThisFrame) Raise(Found, pad);
    }

    /// <summary>
    /// Lets go of all that is held. False, with nothing done, if something went down only in this frame: the game has yet to see that.
    /// </summary>
    internal static bool TryReleaseAll()
    {
        if (Keyboard.HasChanged || Mouse.HasChanged || TouchScreen.HasChanged) return false;
        foreach (var pad in gamepads)
            if (pad.HasChanged) return false;
        Keyboard.Release();
        Mouse.Release();
        TouchScreen.Release();
        foreach (var pad in gamepads) pad.Release();
        return true;
    }

    internal static void Reset()
    {
        Keyboard.Reset();
        Mouse.Reset();
        TouchScreen.Touches.Clear();
        pointers.Clear();
        foreach (var pad in gamepads)
        {
            pad.Reset();
            pad.Player = null;
        }
    }

    static void Raise(Action<Gamepad>? handlers, Gamepad pad)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { handler(pad); }
            catch (Exception e) { Log.Exception(e, handler.Target); }
        }
    }
}
