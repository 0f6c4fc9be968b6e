namespace Engine;

/// <summary>What the devices reported since the last frame.</summary>
/// <remarks>
/// Nothing is lost and nothing seen twice: a button changes at most once a frame, and the pointer stays where it was
/// when a button changed. Whatever would break that waits, with all that follows it, for the next frame. So a click
/// between two frames is pressed in the first and released in the second, at the place where it was made.
/// </remarks>
static class InputQueue
{
    enum Kind
    {
        Control, KeyTyped, Typed, Composed, MouseMoved, MouseMovedBy, MouseLeft,
        Wheel, TouchBegan, TouchChanged, Connected, Disconnected, FocusLost,
    }

    /// <summary>What a device reported. Each kind sets only the fields it needs.</summary>
    readonly record struct Event(Kind Kind)
    {
        public Controller? Device { get; init; }
        public int Index { get; init; }
        public float Value { get; init; }
        public Vector2 Vector { get; init; }
        public ulong Finger { get; init; }
        public TouchPhase Phase { get; init; }
        public string? Characters { get; init; }
    }

    static readonly Queue<Event> events = [];

    /// <summary>Whether the next frame has something to answer already.</summary>
    public static bool IsWaiting => events.Count > 0;

    public static void Press(InputControl control)
    {
        Set(DeviceOf(control), control, 1);
        if (control.Kind == ControllerKind.Keyboard) Repeat((Key)control.Index);
    }

    public static void Release(InputControl control) => Set(DeviceOf(control), control, 0);

    /// <summary>Types a held key again.</summary>
    public static void Repeat(Key key) => events.Enqueue(new(Kind.KeyTyped) { Index = (int)key });

    public static void Type(string characters) => events.Enqueue(new(Kind.Typed) { Characters = characters });

    public static void Compose(string characters, int caret) =>
        events.Enqueue(new(Kind.Composed) { Characters = characters, Index = caret });

    public static void Press(Gamepad pad, PadButton button) => Set(pad, button, 1);

    public static void Release(Gamepad pad, PadButton button) => Set(pad, button, 0);

    /// <param name="raw">As the hardware reports it, dead zone and all; up and right are positive.</param>
    public static void Tilt(Gamepad pad, PadAxis axis, float raw) => Set(pad, axis, Gamepad.Tilt(raw));

    /// <param name="position">In pixels from the lower left of the screen.</param>
    public static void MoveMouse(Vector2 position) => events.Enqueue(new(Kind.MouseMoved) { Vector = position });

    /// <summary>Moves the mouse while its pointer is locked.</summary>
    public static void MoveMouseBy(Vector2 pixels) => events.Enqueue(new(Kind.MouseMovedBy) { Vector = pixels });

    public static void MouseLeft() => events.Enqueue(new(Kind.MouseLeft));

    public static void TurnWheel(Vector2 notches) => events.Enqueue(new(Kind.Wheel) { Vector = notches });

    /// <param name="finger">Any number that the finger keeps until it leaves.</param>
    public static void BeginTouch(ulong finger, Vector2 position) =>
        events.Enqueue(new(Kind.TouchBegan) { Finger = finger, Vector = position });

    public static void MoveTouch(ulong finger, Vector2 position) => ChangeTouch(finger, position, TouchPhase.Held);

    /// <param name="cancelled">The system took the finger away: what it did does not count as done.</param>
    public static void EndTouch(ulong finger, Vector2 position, bool cancelled = false) =>
        ChangeTouch(finger, position, cancelled ? TouchPhase.Cancelled : TouchPhase.Ended);

    public static void Connect(Gamepad pad) => events.Enqueue(new(Kind.Connected) { Device = pad });

    public static void Disconnect(Gamepad pad) => events.Enqueue(new(Kind.Disconnected) { Device = pad });

    /// <summary>Lets go of everything, since another window has the keyboard now and will not tell what happens to it.</summary>
    public static void LoseFocus() => events.Enqueue(new(Kind.FocusLost));

    /// <summary>Brings the devices up to this frame.</summary>
    public static void Deliver()
    {
        Controllers.BeginFrame();
        Typing.BeginFrame();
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
        Typing.Stop();
    }

    /// <summary>Takes over one event. False if it has to wait for the next frame.</summary>
    static bool TryApply(in Event e)
    {
        switch (e.Kind)
        {
            case Kind.Control: return e.Device!.TrySet(e.Index, e.Value);
            case Kind.TouchChanged: return TouchScreen.TryChange(e.Finger, e.Vector, e.Phase);
            case Kind.FocusLost: return Controllers.TryReleaseAll();

            case Kind.KeyTyped: Typing.Take((Key)e.Index, ""); break;
            case Kind.Typed: Typing.Take(Key.None, e.Characters!); break;
            case Kind.Composed: Typing.Compose(e.Characters!, e.Index); break;

            case Kind.MouseMoved or Kind.MouseLeft when Controllers.Mouse.HasChanged: return false;
            case Kind.MouseMoved: Controllers.Mouse.MoveTo(e.Vector); break;
            case Kind.MouseMovedBy: Controllers.Mouse.MoveBy(e.Vector); break;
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
}
