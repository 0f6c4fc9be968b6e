/*
 * Each device has a bit of its own and a group joins the bits of its devices, so two values
 * overlap when their bitwise AND is not zero.
 */
namespace Varnhold.Skerrywar;

/// <summary>Kinds of devices, and groups of them.</summary>
[Flags]
public enum EPlatform
{
    Windows = 1,
    Mac = 2,
    Linux = 4,
    AndroidPhone = 8,
    IOSPhone = 16,
    PS4 = 32,
    XboxOne = 64,
    SwitchHandheld = 128,
    SwitchConsole = 256,
    AndroidTablet = 512,
    IOSTablet = 1024,

    PC = Windows | Mac | Linux,
    Switch = SwitchHandheld | SwitchConsole,
    Console = PS4 | XboxOne | Switch,
    Android = AndroidPhone | AndroidTablet,
    IOS = IOSPhone | IOSTablet,
    Phone = AndroidPhone | IOSPhone,
    Tablet = AndroidTablet | IOSTablet,
    Mobile = Phone | Tablet,
    /// <summary>
    /// Takes in SwitchHandheld (128) but not SwitchConsole (256).
    /// </summary>
    Touchscreen = Mobile | SwitchHandheld,
    Antialiased = PC | PS4 | XboxOne,
}
