namespace Varnhold.Skerrywar;

/// <summary>Short names of keys and mouse buttons, for the page on which the player changes them.</summary>
public static class KeyDisplayNames
{
    public static string Get(InputControl control) => control.Kind switch
    {
        ControllerKind.Keyboard => NameOf((Key)control.Index),
        ControllerKind.Mouse when !control.IsAxis => "Mouse " + control.Index,
        _ => control.Caption,
    };

    static string NameOf(Key key) => key switch
    {
        Key.None => "",
        Key.Backspace => "BkSpace",
        Key.Enter => "Rtn",
        Key.Escape => "Esc",
        Key.Insert => "Ins",
        Key.Delete => "Del",
        Key.PageUp => "PgUp",
        Key.PageDown => "PgDn",
        Key.Up => "↑",
        Key.Down => "↓",
        Key.Right => "→",
        Key.Left => "←",
        Key.LeftShift => "LShift",
        Key.RightShift => "RShift",
        Key.LeftControl => "LCtrl",
        Key.RightControl => "RCtrl",
        Key.LeftAlt => "LAlt",
        Key.RightAlt => "RAlt",
        Key.LeftSystem => OperatingSystem.IsMacOS() ? "LCmd" : "LWindows",
        Key.RightSystem => OperatingSystem.IsMacOS() ? "RCmd" : "RWindows",
        Key.Keypad0 => "Num 0",
        >= Key.Keypad1 and <= Key.Keypad9 => "Num " + (key - Key.Keypad1 + 1),
        Key.KeypadPeriod => "Num .",
        Key.KeypadDivide => "Num /",
        Key.KeypadMultiply => "Num *",
        Key.KeypadMinus => "Num -",
        Key.KeypadPlus => "Num +",
        Key.KeypadEnter => "Enter",
        Key.KeypadEquals => "Num =",
        Key.NumLock when OperatingSystem.IsMacOS() => "Clr",
        _ => key.Caption(),
    };
}
