namespace Engine;

/// <summary>The buttons by their place: South is the lowest of the four under the right thumb.</summary>
public enum PadButton
{
    South, East, West, North, Back, Guide, Start, LeftStick, RightStick, LeftShoulder, RightShoulder, Up, Down, Left, Right,
    Extra1, RightPaddle1, LeftPaddle1, RightPaddle2, LeftPaddle2, Touchpad, Extra2, Extra3, Extra4, Extra5, Extra6,
}

/// <summary>Sticks go from −1 to 1, right and up; triggers from 0 to 1.</summary>
public enum PadAxis { LeftX = InputControl.FirstAxis, LeftY, RightX, RightY, LeftTrigger, RightTrigger }

/// <summary>A gamepad that is plugged in. All kinds share one set of names for their buttons.</summary>
/// <param name="vendor">The maker's number on the USB.</param>
/// <param name="product">The maker's number for the model.</param>
public sealed class Gamepad(string name, ushort vendor, ushort product)
    : Controller(ControllerKind.Joystick, name, (int)PadAxis.RightTrigger + 1)
{
    /// <summary>Sticks seldom come back to their exact middle; a tilt below this is none.</summary>
    public const float DeadZone = 0.1f;

    /// <summary>A worn stick rests beside its middle and trembles there. Up to this tilt it shows no hand on the gamepad.</summary>
    public const float RestZone = 0.25f;

    /// <summary>The model, the same on every system: 00000000-vendor-product-0000-000000000000.</summary>
    public Guid HardwareId { get; } = new(0, (short)vendor, (short)product, new byte[8]);

    /// <summary>Whose actions it drives; at first nobody's.</summary>
    public InputPlayer? Player
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            value?.RaiseGamepadAdded(this);
        }
    }

    public ButtonState this[PadButton button] => State(button);

    private protected override bool Tells(float value) => Math.Abs(value) > RestZone;

    /// <summary>Leaves out the dead zone and stretches the rest, so that a tilt begins at 0.</summary>
    internal static float Tilt(float raw) =>
        Math.Abs(raw) <= DeadZone ? 0 : Math.Clamp((raw - Math.Sign(raw) * DeadZone) / (1 - DeadZone), -1, 1);
}

/// <summary>A stick's ways out, where an action takes only one of them.</summary>
public static class PadAxisHalves
{
    extension(PadAxis axis)
    {
        public InputControl Positive => new(ControllerKind.Joystick, (int)axis, AxisRange.Positive);

        public InputControl Negative => new(ControllerKind.Joystick, (int)axis, AxisRange.Negative);
    }
}
