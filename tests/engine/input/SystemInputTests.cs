/*
 * Sends SDL events and a virtual gamepad through the engine's window layer and checks what comes
 * out at Controllers, Typing, Clipboard and the pointer handlers. The constructor opens an
 * offscreen window of 640 by 480, and the expected positions rest on that size. A test queues
 * events with Push or changes the virtual device, then calls Pump, which takes the events and runs
 * frames; only after that is the input state asserted.
 */
using SDL;
using static SDL.SDL3;

namespace Tests.Engine.Input;

/// <summary>
/// The road from the window system's events, with a real window in memory and a gamepad that only the system believes in.
/// </summary>
public sealed unsafe class SystemInputTests : WorldTest
{
    public SystemInputTests() => Assert.True(Screen.Open("Input", 640, 480, offscreen: true));

    /// <summary>
    /// Closes what the constructor opened, then leaves the rest to the base class.
    /// </summary>
    public override void Dispose()
    {
        Screen.Close();
        base.Dispose();
    }

    /// <summary>
    /// Takes the waiting events first, so that the frames that follow already work with them.
    /// </summary>
    static void Pump()
    {
        Screen.TakeEvents();
        Frames();
    }

    [Fact]
    public void A_gamepad_comes_and_goes()
    {
        var told = new List<string>();
        // Named local functions, so that the finally block can take the same handlers off the
        // static events. Left on, they would also hear the gamepads of other tests.
        void Connected(Gamepad pad) => told.Add($"connected {pad.Name} {pad.HardwareId}");
        void Disconnecting(Gamepad pad) => told.Add($"disconnecting, player {pad.Player?.Id}, listed {Controllers.Gamepads.Contains(pad)}");
        void Disconnected(Gamepad pad) => told.Add($"disconnected, player {pad.Player?.Id}, listed {Controllers.Gamepads.Contains(pad)}");
        Controllers.Connected += Connected;
        Controllers.Disconnecting += Disconnecting;
        Controllers.Disconnected += Disconnected;
        // SDL holds back joystick input while the program has no focus unless this hint is set,
        // and an offscreen window can't count on focus.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"u8);
        try
        {
            Pump();
            var id = Plug("Try pad");
            Pump();
            var pad = Assert.Single(Controllers.Gamepads);
            // Set by hand so that the handlers can show when the link is cut: the player is still
            // 0 while disconnecting and empty once disconnected.
            pad.Player = InputPlayer.Get(0);

            // SDL sets virtual buttons and axes through an opened joystick, so the test opens a
            // handle of its own and closes it before the device is detached.
            var stick = SDL_OpenJoystick(id);
            SDL_SetJoystickVirtualButton(stick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
            // SDL counts the Y axis downwards, so -32767 is fully up. The engine turns the sign,
            // and 1 is expected below.
            SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -32767);
            Pump();
            Assert.True(pad[PadButton.South].Pressed);
            Assert.Equal(1, pad.Value(PadAxis.LeftY), 3);
            Assert.Equal(pad, InputPlayer.Get(0).LastController);

            SDL_CloseJoystick(stick);
            Assert.True(SDL_DetachVirtualJoystick(id));
            Pump();
            // The second and third groups of the id are the vendor and product numbers from Plug.
            Assert.Equal(
            [
                "connected Try pad 00000000-054c-09cc-0000-000000000000",
                "disconnecting, player 0, listed True",
                "disconnected, player , listed False",
            ], told);
        }
        finally
        {
            Controllers.Connected -= Connected;
            Controllers.Disconnecting -= Disconnecting;
            Controllers.Disconnected -= Disconnected;
        }
    }

    /// <summary>
    /// Attaches a virtual gamepad and returns its id. SDL gives zero on failure, hence the check.
    /// </summary>
    static SDL_JoystickID Plug(string name)
    {
        // SDL reads the name up to a closing zero, and fixed keeps the array from being moved
        // meanwhile.
        fixed (byte* text = System.Text.Encoding.UTF8.GetBytes(name + '\0'))
        {
            // SDL tells the layout of this struct by its version, which has to be the size in
            // bytes.
            var pad = new SDL_VirtualJoystickDesc
            {
                version = (uint)sizeof(SDL_VirtualJoystickDesc),
                type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
                vendor_id = 0x054c,
                product_id = 0x09cc,
                naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
                nbuttons = 15,
                name = text,
            };
            var id = SDL_AttachVirtualJoystick(&pad);
            Assert.NotEqual(default, id);
            return id;
        }
    }

    [Fact]
    public void Events_arrive_in_pixels_from_the_lower_left()
    {
        // SDL counts from the upper left and the engine from the lower left, at pixel centres: 10
        // + 0.5 = 10.5 and 480 - 0 - 0.5 = 479.5.
        Push(new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 10, y = 0 } });
        Push(new SDL_Event { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 3, down = true } });
        Pump();
        Assert.Equal(new Vector2(10.5f, 479.5f), Controllers.Mouse.Position);
        Assert.True(Controllers.Mouse[PointerButton.Right].Pressed);

        // Fingers come as fractions of the window: 0.5 * 640 + 0.5 = 320.5 and 480 - 0.25 * 480 -
        // 0.5 = 359.5.
        Push(new SDL_Event
        {
            tfinger = new() { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, fingerID = (SDL_FingerID)5, x = 0.5f, y = 0.25f },
        });
        // SDL also makes mouse events out of touches and marks them with this id. Taken as real
        // ones, they would make the touch hold the left button too.
        Push(new SDL_Event
        {
            button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, which = SDL_TOUCH_MOUSEID, button = 1, down = true },
        });
        Pump();
        Assert.Equal(new Vector2(320.5f, 359.5f), Assert.Single(Controllers.Touches).Position);
        Assert.False(Controllers.Mouse[PointerButton.Left].Held);
    }

    [Fact]
    public void A_click_and_a_touch_reach_what_they_are_on()
    {
        var clicks = new List<string>();
        // From 100 to 200 units up, so from 280 to 380 pixels down the window.
        var rect = new RectTransform
        {
            AnchorMin = default, AnchorMax = default, Pivot = default, AnchoredPosition = new(100, 100), SizeDelta = new(100, 100),
        };
        scene.Add(new SceneObject("canvas", new RectTransform())
        {
            new Canvas(), new SceneObject("button", rect) { new RawImage(), new Clicked { clicks = clicks } },
        });
        Frames();

        // All within one frame of the game, as when it stutters.
        Push(new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 150, y = 285 } });
        Push(new SDL_Event { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true } });
        Push(new SDL_Event { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, button = 1 } });
        // The mouse has left the button before the frame runs, so the click must be placed where
        // the press and release happened, 480 - 285 - 0.5 = 194.5 up, and not where the mouse
        // ended.
        Push(new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 10, y = 10 } });
        Push(new SDL_Event
        {
            tfinger = new() { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, fingerID = (SDL_FingerID)9, x = 150 / 640f, y = 375 / 480f },
        });
        // The finger lifts one pixel further right, and the click reports that place: 151.5.
        Push(new SDL_Event
        {
            tfinger = new() { type = SDL_EventType.SDL_EVENT_FINGER_UP, fingerID = (SDL_FingerID)9, x = 151 / 640f, y = 375 / 480f },
        });
        Pump();
        Frames(3);
        Assert.Equal(["pointer 0 at 150.5, 194.5", "pointer 1 at 151.5, 104.5"], clicks);
    }

    sealed class Clicked : Component, IPointerClick
    {
        public List<string> clicks = null!;

        /// <summary>
        /// Invariant, or a machine with a decimal comma would fail the comparison.
        /// </summary>
        public void OnPointerClick(PointerEvent e) =>
            clicks.Add(FormattableString.Invariant($"pointer {e.PointerId} at {e.Position.X}, {e.Position.Y}"));
    }

    [Fact]
    public void Text_goes_to_the_clipboard_and_comes_from_the_window()
    {
        Clipboard.Text = "Grüße";
        Assert.Equal("Grüße", Clipboard.Text);
        Assert.Equal("Q", Key.Q.Caption());

        Typing.Start(new(10, 20, 100, 30));
        fixed (byte* typed = "ü\0"u8)
        {
            Push(new SDL_Event { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = typed } });
            // The event carries only a pointer to the text, pinned just inside this block, so it
            // is taken here and not by a later Pump.
            Screen.TakeEvents();
        }
        Frames();
        Assert.Equal("ü", Assert.Single(Typing.Strokes).Characters);
    }

    /// <summary>
    /// SDL_PushEvent returns false when the event was filtered out or the queue failed; without the
    /// check, a test would go on with input that never arrived.
    /// </summary>
    static void Push(SDL_Event e) => Assert.True(SDL_PushEvent(&e));
}
