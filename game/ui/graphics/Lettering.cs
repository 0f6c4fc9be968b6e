namespace Varnhold.Skerrywar.UI;

/// <summary>Words in the menus. Black letters name things, semi-bold ones tell about them.</summary>
public static class Lettering
{
    /// <summary>Size of a screen's title, of which it has one: over the game, and in the top row of a screen that fills all.</summary>
    public const float title = 112, topTitle = 104;

    public const float panelTitle = 88, islandName = 60, mainButton = 56, question = 43, button = 42, figure = 44, text = 40, note = 36;

    /// <summary>Letters smaller than this can't be read on a small screen.</summary>
    const float smallest = 24;

    /// <summary>One line in black letters, which become smaller where a language needs more room than there is.</summary>
    public static Label Name(Words words, float size = button, Colour? colour = null,
        TextAlignment alignment = TextAlignment.MiddleCentre) =>
        Line(words, size, FontWeight.Black, colour ?? Palette.ink, alignment);

    /// <summary>One line, as <see cref="Name"/>, but lighter.</summary>
    public static Label Plain(Words words, float size = text, Colour? colour = null, TextAlignment alignment = TextAlignment.MiddleLeft) =>
        Line(words, size, FontWeight.SemiBold, colour ?? Palette.ink, alignment);

    /// <summary>A few words or figures that always have the room they need, so they never become smaller.</summary>
    public static Label Note(Words words) =>
        new() { words = words, Size = note, Colour = Palette.softInk, Wraps = false, CatchesPointer = false };

    /// <summary>Text of as many lines as it takes, from the top of its rectangle down.</summary>
    public static Label Story(Words words, float size = text, Colour? colour = null) =>
        new()
        {
            words = words, Size = size, Colour = colour ?? Palette.softInk, Alignment = TextAlignment.UpperLeft, CatchesPointer = false,
        };

    static Label Line(Words words, float size, FontWeight weight, Colour colour, TextAlignment alignment) => new()
    {
        words = words, Size = size, Weight = weight, Colour = colour, Alignment = alignment, Wraps = false, CatchesPointer = false,
        BestFit = true, SmallestSize = Math.Min(size, smallest),
    };
}
