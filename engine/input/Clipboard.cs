using SDL;

namespace Engine;

/// <summary>Text that travels between programs; without a window, only within this one.</summary>
public static class Clipboard
{
    public static string Text
    {
        get => Screen.IsOpen ? SDL3.SDL_GetClipboardText() ?? "" : field;
        set
        {
            field = value;
            if (Screen.IsOpen) SDL3.SDL_SetClipboardText(value);
        }
    } = "";
}
