namespace Varnhold.Skerrywar.Tutorial;

/// <summary>Finds the picture of a button or gesture, as it looks on the device in hand.</summary>
public sealed class TutorialIcons : Component
{
    public enum IconType
    {
        None, Mouse1, Mouse2, MouseWheel, TouchTap, TouchDrag, JoystickTriggerLeft, JoystickTriggerRight, JoystickBumperLeft,
        JoystickBumperRight, JoystickStickLeft, JoystickStickRight, JoystickSubmit, JoystickDPadUp, JoystickDPadDown, JoystickDPadLeft,
        JoystickDPadRight,
    }

    /// <summary>A mouse with its first button, its second one or its wheel lit.</summary>
    [ByValue]
    public sealed record MouseIcons(Sprite Mouse1, Sprite Mouse2, Sprite MouseWheel);

    // Set by the scene

    public MouseIcons WinMouse = null!, macMouse = null!;
    public Sprite touchTap = null!, touchDrag = null!;

    public MouseIcons mouseIcons => PlatformInfo.IsPlatform(EPlatform.Mac) ? macMouse : WinMouse;

    public Sprite? GetIcon(IconType type)
    {
        var pad = UIManager.Instance.activeIcons;
        return type switch
        {
            IconType.Mouse1 => mouseIcons.Mouse1,
            IconType.Mouse2 => mouseIcons.Mouse2,
            IconType.MouseWheel => mouseIcons.MouseWheel,
            IconType.TouchTap => touchTap,
            IconType.TouchDrag => touchDrag,
            IconType.JoystickTriggerLeft => pad?.triggerLeft,
            IconType.JoystickTriggerRight => pad?.triggerRight,
            IconType.JoystickBumperLeft => pad?.bumperLeft,
            IconType.JoystickBumperRight => pad?.bumperRight,
            IconType.JoystickStickLeft => pad?.stickLeft,
            IconType.JoystickStickRight => pad?.stickRight,
            IconType.JoystickSubmit => UIManager.Instance.GetActionIcon(UIAction.Submit),
            IconType.JoystickDPadUp => pad?.dPadUp,
            IconType.JoystickDPadDown => pad?.dPadDown,
            IconType.JoystickDPadLeft => pad?.dPadLeft,
            IconType.JoystickDPadRight => pad?.dPadRight,
            _ => null,
        };
    }
}
