using SDL;

namespace Engine;

/// <summary>
/// A key by its place, named after what a US keyboard has there. <see cref="KeyNames.Caption"/> is what this keyboard prints on it.
/// </summary>
/// <remarks>The numbers are the USB ones, which the window system reports.</remarks>
public enum Key
{
    None = 0,
    A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit1 = 30, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
    Enter = 40, Escape, Backspace, Tab, Space, Minus, Equal, LeftBracket, RightBracket, Backslash,
    Semicolon = 51, Apostrophe, Backquote, Comma, Period, Slash, CapsLock,
    F1 = 58, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    PrintScreen = 70, ScrollLock, Pause, Insert, Home, PageUp, Delete, End, PageDown, Right, Left, Down, Up,
    NumLock = 83, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    Keypad1 = 89, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,

    /// <summary>The key between the left shift key and Z, on keyboards that have one more there.</summary>
    Extra = 100,
    Menu = 101, KeypadEquals = 103,
    LeftControl = 224, LeftShift, LeftAlt, LeftSystem, RightControl, RightShift, RightAlt, RightSystem,
}

/// <summary>Keys that change what another key means.</summary>
[Flags]
public enum Modifiers { None = 0, Shift = 1, Control = 2, Alt = 4 }

public static class KeyNames
{
    /// <summary>What the key is called on the keyboard that is plugged in.</summary>
    public static string Caption(this Key key)
    {
        var name = SDL3.SDL_GetKeyName(SDL3.SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, false));
        return string.IsNullOrEmpty(name) ? key.ToString() : name;
    }
}
