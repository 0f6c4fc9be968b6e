using SDL;

namespace Engine;

/// <summary>What the devices reported since the last frame.</summary>
/// <remarks>
/// Nothing is lost and nothing seen twice: a button changes at most once a frame, and the pointer stays where it was
/// when a button changed. Whatever would break that waits, with all that follows it, for the next frame. So a click
/// between two frames is pressed in the first and released in the second, at the place where it was made.
/// </remarks>
static class InputQueue
{
    enum Kind { Control, MouseMoved, MouseLeft, Wheel, TouchBegan, TouchChanged, Connected, Disconnected, FocusLost }

    /// <summary>Each kind sets what it needs.</summary>
    readonly record struct Event(Kind Kind)
    {
        public Controller? Device { get; init; }
        public int Index { get; init; }
        public float Value { get; init; }
        public Vector2 Vector { get; init; }
        public ulong Finger { get; init; }
        public TouchPhase Phase { get; init; }
    }

    static readonly Queue<Event> events = [];

    /// <summary>The gamepads that the window system tells us about.</summary>
    static readonly Dictionary<SDL_JoystickID, Gamepad> opened = [];

    public static void Press(InputControl control) => Set(DeviceOf(control), control, 1);

    public static void Release(InputControl control) => Set(DeviceOf(control), control, 0);

    public static void Press(Gamepad pad, PadButton button) => Set(pad, button, 1);

    public static void Release(Gamepad pad, PadButton button) => Set(pad, button, 0);

    /// <param name="raw">As the hardware reports it, dead zone and all; up and right are positive.</param>
    public static void Tilt(Gamepad pad, PadAxis axis, float raw) => Set(pad, axis, Gamepad.Tilt(raw));

    /// <param name="position">In pixels from the lower left of the screen.</param>
    public static void MoveMouse(Vector2 position) => events.Enqueue(new(Kind.MouseMoved) { Vector = position });

    public static void MouseLeft() => events.Enqueue(new(Kind.MouseLeft));

    public static void TurnWheel(Vector2 notches) => events.Enqueue(new(Kind.Wheel) { Vector = notches });

    /// <param name="finger">Any number that the finger keeps until it leaves.</param>
    public static void BeginTouch(ulong finger, Vector2 position) =>
        events.Enqueue(new(Kind.TouchBegan) { Finger = finger, Vector = position });

    public static void MoveTouch(ulong finger, Vector2 position) => ChangeTouch(finger, position, TouchPhase.Held);

    public static void EndTouch(ulong finger, Vector2 position) => ChangeTouch(finger, position, TouchPhase.Ended);

    public static void Connect(Gamepad pad) => events.Enqueue(new(Kind.Connected) { Device = pad });

    public static void Disconnect(Gamepad pad) => events.Enqueue(new(Kind.Disconnected) { Device = pad });

    /// <summary>Another window has the keyboard now and will not tell what happens to it.</summary>
    public static void LoseFocus() => events.Enqueue(new(Kind.FocusLost));

    /// <summary>Brings the devices up to this frame.</summary>
    public static void Deliver()
    {
        Controllers.BeginFrame();
        while (events.TryPeek(out var e) && TryApply(e)) events.Dequeue();
        Controllers.EndFrame();
        InputPlayer.UpdateAll();
    }

    /// <summary>Forgets what is under way, as if nobody had ever touched anything. Gamepads stay plugged in.</summary>
    public static void Reset()
    {
        events.Clear();
        Controllers.Reset();
        InputPlayer.Reset();
    }

    /// <summary>False if it has to wait for the next frame.</summary>
    static bool TryApply(in Event e)
    {
        switch (e.Kind)
        {
            case Kind.Control: return e.Device!.TrySet(e.Index, e.Value);
            case Kind.TouchChanged: return TouchScreen.TryChange(e.Finger, e.Vector, e.Phase);
            case Kind.FocusLost: return Controllers.TryReleaseAll();

            case Kind.MouseMoved or Kind.MouseLeft when Controllers.Mouse.HasChanged: return false;
            case Kind.MouseMoved: Controllers.Mouse.MoveTo(e.Vector); break;
            case Kind.MouseLeft: Controllers.Mouse.Leave(); break;
            case Kind.Wheel: Controllers.Mouse.TurnWheel(e.Vector); break;
            case Kind.TouchBegan: TouchScreen.Begin(e.Finger, e.Vector); break;
            case Kind.Connected: Controllers.Add((Gamepad)e.Device!); break;
            case Kind.Disconnected: Controllers.Remove((Gamepad)e.Device!); break;
        }
        return true;
    }

    static void Set(Controller device, InputControl control, float value) =>
        events.Enqueue(new(Kind.Control) { Device = device, Index = control.Index, Value = value });

    static void ChangeTouch(ulong finger, Vector2 position, TouchPhase phase) =>
        events.Enqueue(new(Kind.TouchChanged) { Finger = finger, Vector = position, Phase = phase });

    static Controller DeviceOf(InputControl control) => control.Kind switch
    {
        ControllerKind.Keyboard => Controllers.Keyboard,
        ControllerKind.Mouse => Controllers.Mouse,
        _ => throw new ArgumentException("There may be several gamepads: say which"),
    };

    /// <summary>Takes in one of the window system's events, if it is about input.</summary>
    public static void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN when !e.key.repeat: Press((Key)e.key.scancode); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: Release((Key)e.key.scancode); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: LoseFocus(); break;

            // Fingers are reported a second time, as a mouse.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion.which != SDL3.SDL_TOUCH_MOUSEID: MoveMouse(PixelAt(e.motion)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.which != SDL3.SDL_TOUCH_MOUSEID && ButtonOf(e.button) is { } button: Press(button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.which != SDL3.SDL_TOUCH_MOUSEID && ButtonOf(e.button) is { } button: Release(button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: TurnWheel(new(e.wheel.x, e.wheel.y)); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE: MouseLeft(); break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: BeginTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: ChangeTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger), TouchPhase.Held); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: ChangeTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger), TouchPhase.Ended); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: ChangeTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger), TouchPhase.Cancelled); break;

            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED: Open(e.gdevice.which); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED: Close(e.gdevice.which); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN when opened.GetValueOrDefault(e.gbutton.which) is { } pad: Press(pad, (PadButton)e.gbutton.button); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP when opened.GetValueOrDefault(e.gbutton.which) is { } pad: Release(pad, (PadButton)e.gbutton.button); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when opened.GetValueOrDefault(e.gaxis.which) is { } pad:
                var axis = PadAxis.LeftX + e.gaxis.axis;
                // Up is negative there.
                Tilt(pad, axis, (axis is PadAxis.LeftY or PadAxis.RightY ? -e.gaxis.value : e.gaxis.value) / 32767f);
                break;
        }
    }

    static unsafe void Open(SDL_JoystickID id)
    {
        if (opened.ContainsKey(id) || SDL3.SDL_OpenGamepad(id) == null) return;
        Connect(opened[id] = new(SDL3.SDL_GetGamepadNameForID(id) ?? "Gamepad", SDL3.SDL_GetGamepadVendorForID(id), SDL3.SDL_GetGamepadProductForID(id)));
    }

    static unsafe void Close(SDL_JoystickID id)
    {
        if (!opened.Remove(id, out var pad)) return;
        SDL3.SDL_CloseGamepad(SDL3.SDL_GetGamepadFromID(id));
        Disconnect(pad);
    }

    static PointerButton? ButtonOf(in SDL_MouseButtonEvent e) => e.Button switch
    {
        SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
        SDLButton.SDL_BUTTON_X1 => PointerButton.Back,
        SDLButton.SDL_BUTTON_X2 => PointerButton.Forward,
        _ => null,
    };

    static unsafe Vector2 PixelAt(in SDL_MouseMotionEvent e)
    {
        var density = SDL3.SDL_GetWindowPixelDensity(SDL3.SDL_GetWindowFromID(e.windowID));
        return PixelAt(new Vector2(e.x, e.y) * (density > 0 ? density : 1));
    }

    static Vector2 PixelAt(in SDL_TouchFingerEvent e) => PixelAt(new Vector2(e.x, e.y) * Screen.Size);

    /// <summary>The middle of the pixel, so that what touches the screen's edge is hit there too.</summary>
    /// <param name="fromTop">From the upper left.</param>
    static Vector2 PixelAt(Vector2 fromTop) => new(MathF.Floor(fromTop.X) + 0.5f, Screen.Height - MathF.Floor(fromTop.Y) - 0.5f);
}
