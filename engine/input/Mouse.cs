namespace Engine;

public enum PointerButton { Left = 0, Right = 1, Middle = 2, Back = 3, Forward = 4 }

/// <summary>What a mouse moves by in a frame: pixels, and notches of its wheel.</summary>
public enum MouseAxis { MoveX = InputControl.FirstAxis, MoveY, WheelX, Wheel }

public sealed class Mouse() : Controller(ControllerKind.Mouse, "Mouse", (int)MouseAxis.Wheel + 1)
{
    bool cancelled;

    /// <summary>The pointer's place, in pixels from the lower left of the screen. A finger moves it too.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>How far it moved since the last frame, in pixels, also where the pointer is locked.</summary>
    public Vector2 Delta => new(Value(MouseAxis.MoveX), Value(MouseAxis.MoveY));

    /// <summary>Notches since the last frame; y grows away from the player.</summary>
    public Vector2 Wheel => new(Value(MouseAxis.WheelX), Value(MouseAxis.Wheel));

    /// <summary>The pointer is in the window, or was dragged out of it, and no finger has taken its place.</summary>
    public bool IsPresent { get; private set; }

    /// <summary>Whether a finger has moved the pointer last.</summary>
    public bool IsFinger { get; private set; }

    public ButtonState this[PointerButton button] => State(button);

    internal PointerFrame Pointer
    {
        get
        {
            PointerButtons held = 0, pressed = 0, released = 0;
            for (var button = PointerButton.Left; button <= PointerButton.Forward; button++)
            {
                var (state, flag) = (this[button], (PointerButtons)(1 << (int)button));
                if (state.Held) held |= flag;
                if (state.Pressed) pressed |= flag;
                if (state.Released) released |= flag;
            }
            return new(0, Position, Delta, Wheel, held, pressed, released, cancelled);
        }
    }

    internal void MoveTo(Vector2 position)
    {
        // A pointer that comes back into the window has not moved from where it left.
        if (IsPresent) MoveBy(position - Position);
        Position = position;
        (IsPresent, IsFinger) = (true, false);
    }

    /// <summary>Moves the mouse without its pointer, which is locked.</summary>
    internal void MoveBy(Vector2 pixels)
    {
        Add(MouseAxis.MoveX, pixels.X);
        Add(MouseAxis.MoveY, pixels.Y);
    }

    internal void TurnWheel(Vector2 notches)
    {
        Add(MouseAxis.WheelX, notches.X);
        Add(MouseAxis.Wheel, notches.Y);
    }

    internal void Leave() => IsPresent = false;

    internal void FollowFinger(Vector2 position)
    {
        Position = position;
        (IsPresent, IsFinger) = (false, true);
        MarkUsed();
    }

    internal override void BeginFrame()
    {
        base.BeginFrame();
        cancelled = false;
        for (var axis = MouseAxis.MoveX; axis <= MouseAxis.Wheel; axis++) Set((int)axis, 0);
    }

    internal override void Release()
    {
        base.Release();
        cancelled = true;
    }

    internal override void Reset()
    {
        base.Reset();
        Position = Vector2.Zero;
        IsPresent = IsFinger = false;
    }

    /// <summary>An action needs a control that can be held, not one that only moves.</summary>
    private protected override bool CanBeBound(int index) => index < InputControl.FirstAxis;

    void Add(MouseAxis axis, float by) => Set((int)axis, Value(axis) + by);
}
