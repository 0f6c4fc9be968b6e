using SDL;

namespace Engine;

/// <summary>One step of typing: characters, or a key. Keys that write come as a key first and then as characters.</summary>
/// <param name="Key">None where there are characters.</param>
public readonly record struct Keystroke(Key Key, Modifiers Modifiers, string Characters);

/// <summary>What is typed into the text field that has the focus. Meanwhile the keyboard does nothing else.</summary>
public static unsafe class Typing
{
    static readonly List<Keystroke> strokes = [];

    public static bool IsOn { get; private set; }

    /// <summary>What was typed since the last frame, in order; a key that is held repeats.</summary>
    public static IReadOnlyList<Keystroke> Strokes => strokes;

    /// <summary>
    /// Characters that are still being put together, as for Chinese. They are shown in the field but are no part of the text yet.
    /// </summary>
    public static string Composing { get; private set; } = "";

    /// <summary>Where the caret stands in <see cref="Composing"/>.</summary>
    public static int ComposingCaret { get; private set; }

    /// <param name="area">The field in pixels of the screen; suggestions appear beside it.</param>
    public static void Start(Rect area)
    {
        IsOn = true;
        if (!Screen.IsOpen) return;
        var density = Screen.PixelDensity;
        var place = new SDL_Rect
        {
            x = (int)(area.X / density),
            y = (int)((Screen.Height - area.Max.Y) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL3.SDL_SetTextInputArea(Screen.Window, &place, 0);
        SDL3.SDL_StartTextInput(Screen.Window);
    }

    public static void Stop()
    {
        IsOn = false;
        strokes.Clear();
        Compose("", 0);
        if (Screen.IsOpen) SDL3.SDL_StopTextInput(Screen.Window);
    }

    internal static void BeginFrame() => strokes.Clear();

    internal static void Take(Key key, string characters)
    {
        if (IsOn) strokes.Add(new(key, Controllers.Keyboard.Modifiers, characters));
    }

    internal static void Compose(string characters, int caret) =>
        (Composing, ComposingCaret) = (characters, Math.Clamp(caret, 0, characters.Length));
}
