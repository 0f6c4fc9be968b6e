namespace Engine;

/// <summary>What kind of device it is; Custom is for what a game makes up itself. The numbers are stored with key bindings.</summary>
public enum ControllerKind { Keyboard = 0, Mouse = 1, Joystick = 2, Custom = 20 }

/// <summary>Which way an axis has to go; a button only knows the positive one.</summary>
public enum AxisRange { Full, Positive, Negative }

/// <summary>A key, a button, an axis or half an axis of some device: what an action can be bound to.</summary>
public readonly record struct InputControl(ControllerKind Kind, int Index, AxisRange Range = AxisRange.Positive)
{
    /// <summary>The first number that means an axis of a device. Lower ones are its keys and buttons.</summary>
    internal const int FirstAxis = 64;

    public bool IsAxis => Kind != ControllerKind.Keyboard && Index >= FirstAxis;

    /// <summary>What the player knows the control by.</summary>
    public string Caption => Kind == ControllerKind.Keyboard ? ((Key)Index).Caption() : ToString();

    internal bool Overlaps(InputControl other) =>
        Kind == other.Kind && Index == other.Index && (Range == other.Range || Range == AxisRange.Full || other.Range == AxisRange.Full);

    public static implicit operator InputControl(Key key) => new(ControllerKind.Keyboard, (int)key);

    public static implicit operator InputControl(PointerButton button) => new(ControllerKind.Mouse, (int)button);

    public static implicit operator InputControl(MouseAxis axis) => new(ControllerKind.Mouse, (int)axis, AxisRange.Full);

    public static implicit operator InputControl(PadButton button) => new(ControllerKind.Joystick, (int)button);

    public static implicit operator InputControl(PadAxis axis) =>
        new(ControllerKind.Joystick, (int)axis, axis < PadAxis.LeftTrigger ? AxisRange.Full : AxisRange.Positive);

    /// <summary>The form that is stored: "Escape", "LeftX", and "LeftX-" for the half that goes left.</summary>
    public override string ToString()
    {
        var name = Kind switch
        {
            ControllerKind.Keyboard => ((Key)Index).ToString(),
            ControllerKind.Mouse => IsAxis ? ((MouseAxis)Index).ToString() : ((PointerButton)Index).ToString(),
            _ => IsAxis ? ((PadAxis)Index).ToString() : ((PadButton)Index).ToString(),
        };
        return !IsAxis || Range == AxisRange.Full ? name : name + (Range == AxisRange.Positive ? '+' : '-');
    }

    /// <summary>Reads what <see cref="ToString"/> wrote; null for anything else.</summary>
    public static InputControl? Parse(ControllerKind kind, string text)
    {
        // Keys without a name of their own are stored by number.
        if (kind == ControllerKind.Keyboard)
            return Enum.TryParse<Key>(text, out var key) && (int)key is > 0 and < Keyboard.Keys ? key : null;

        var range = text.EndsWith('+') ? AxisRange.Positive : text.EndsWith('-') ? AxisRange.Negative : AxisRange.Full;
        var name = text.TrimEnd('+', '-');
        if (kind == ControllerKind.Mouse)
            return Find<MouseAxis>(name) is { } mouseAxis ? new(kind, (int)mouseAxis, range)
                : Find<PointerButton>(text) is { } button ? button : null;
        return Find<PadAxis>(name) is { } padAxis ? new(kind, (int)padAxis, range)
            : Find<PadButton>(text) is { } padButton ? padButton : null;
    }

    static T? Find<T>(string name) where T : struct, Enum =>
        Enum.TryParse<T>(name, out var value) && Enum.IsDefined(value) ? value : null;
}
