namespace Qel.Input;

/// <summary>Gamepads whose buttons bear other signs than most: their <see cref="Gamepad.HardwareId"/> as text.</summary>
public static class PadHardwareIds
{
    public const string dualShock4 = "00000000-054c-05c4-0000-000000000000";
    public const string dualShock4Slim = "00000000-054c-09cc-0000-000000000000";
    public const string dualSense = "00000000-054c-0ce6-0000-000000000000";
    public const string switchPro = "00000000-057e-2009-0000-000000000000";
    public const string joyConPair = "00000000-057e-2008-0000-000000000000";
}
