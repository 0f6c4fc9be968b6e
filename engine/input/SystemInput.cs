using SDL;
using static Engine.InputQueue;

namespace Engine;

/// <summary>Brings what the window system reports into the queue.</summary>
static unsafe class SystemInput
{
    const SDL_InitFlags gamepads = SDL_InitFlags.SDL_INIT_GAMEPAD;

    static readonly Dictionary<SDL_JoystickID, Gamepad> opened = [];
    static bool started;

    /// <summary>
    /// Begins to look for gamepads; those that are there are reported as if they were plugged in now. Without gamepads the game is played
    /// as well.
    /// </summary>
    public static void Start()
    {
        if (started) return;
        started = true;
        if (!SDL3.SDL_InitSubSystem(gamepads)) Log.Warning($"Gamepads will not work: {SDL3.SDL_GetError()}");
    }

    public static void Stop()
    {
        started = false;
        foreach (var pad in opened.Values) Controllers.Remove(pad);
        opened.Clear();
        if (SDL3.SDL_WasInit(gamepads) != 0) SDL3.SDL_QuitSubSystem(gamepads);
    }

    /// <summary>Takes in one of the window system's events, if it is about input.</summary>
    public static void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.repeat: Repeat((Key)e.key.scancode); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN: Press((Key)e.key.scancode); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: Release((Key)e.key.scancode); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Type(SDL3.PtrToStringUTF8(e.text.text) ?? ""); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: Compose(SDL3.PtrToStringUTF8(e.edit.text) ?? "", e.edit.start); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: LoseFocus(); break;

            // Fingers are reported a second time, as a mouse.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion.which == SDL3.SDL_TOUCH_MOUSEID: break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when Cursor.Lock == CursorLock.Locked:
                MoveMouseBy(new Vector2(e.motion.xrel, -e.motion.yrel) * Screen.PixelDensity);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: MoveMouse(PixelAt(new Vector2(e.motion.x, e.motion.y) * Screen.PixelDensity)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when ButtonOf(e.button) is { } button: Press(button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when ButtonOf(e.button) is { } button: Release(button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: TurnWheel(new(e.wheel.x, e.wheel.y)); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE: MouseLeft(); break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: BeginTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: MoveTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: EndTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: EndTouch((ulong)e.tfinger.fingerID, PixelAt(e.tfinger), cancelled: true); break;

            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED: Open(e.gdevice.which); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED: Close(e.gdevice.which); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN when opened.GetValueOrDefault(e.gbutton.which) is { } pad:
                Press(pad, (PadButton)e.gbutton.button);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP when opened.GetValueOrDefault(e.gbutton.which) is { } pad:
                Release(pad, (PadButton)e.gbutton.button);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when opened.GetValueOrDefault(e.gaxis.which) is { } pad:
                var axis = PadAxis.LeftX + e.gaxis.axis;
                // The system's sticks are negative upwards.
                Tilt(pad, axis, (axis is PadAxis.LeftY or PadAxis.RightY ? -e.gaxis.value : e.gaxis.value) / 32767f);
                break;
        }
    }

    static void Open(SDL_JoystickID id)
    {
        if (opened.ContainsKey(id) || SDL3.SDL_OpenGamepad(id) == null) return;
        Connect(opened[id] = new(SDL3.SDL_GetGamepadNameForID(id) ?? "Gamepad",
            SDL3.SDL_GetGamepadVendorForID(id), SDL3.SDL_GetGamepadProductForID(id)));
    }

    static void Close(SDL_JoystickID id)
    {
        if (!opened.Remove(id, out var pad)) return;
        SDL3.SDL_CloseGamepad(SDL3.SDL_GetGamepadFromID(id));
        Disconnect(pad);
    }

    static PointerButton? ButtonOf(in SDL_MouseButtonEvent e) => e.Button switch
    {
        _ when e.which == SDL3.SDL_TOUCH_MOUSEID => null,
        SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
        SDLButton.SDL_BUTTON_X1 => PointerButton.Back,
        SDLButton.SDL_BUTTON_X2 => PointerButton.Forward,
        _ => null,
    };

    static Vector2 PixelAt(in SDL_TouchFingerEvent e) => PixelAt(new Vector2(e.x, e.y) * Screen.Size);

    /// <summary>The middle of a pixel, so that a pointer at the screen's edge hits what touches that edge.</summary>
    /// <param name="fromTop">From the upper left.</param>
    static Vector2 PixelAt(Vector2 fromTop) => new(MathF.Floor(fromTop.X) + 0.5f, Screen.Height - MathF.Floor(fromTop.Y) - 0.5f);
}
