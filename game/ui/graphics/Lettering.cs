namespace Varnhold.Skerrywar.UI;

/// <summary>Words in the menus. Black letters name things, semi-bold ones tell about them.</summary>
public static class Lettering
{
    /// <summary>One a screen.</summary>
    public const float title = 112;

    public const float panelTitle = 88, islandName = 60, mainButton = 56, question = 43, button = 42, figure = 44, text = 40, note = 36;

    /// <summary>Smaller ones can't be read any more on a small screen.</summary>
    const float smallest = 24;

    /// <summary>One line, which becomes smaller where a language needs more room than there is.</summary>
    public static Label Name(Words words, float size = button, Colour? colour = null, TextAlignment alignment = TextAlignment.MiddleCentre) =>
        Line(words, size, FontWeight.Black, colour ?? Palette.ink, alignment);

    /// <summary>One line, as <see cref="Name"/>, but lighter.</summary>
    public static Label Plain(Words words, float size = text, Colour? colour = null, TextAlignment alignment = TextAlignment.MiddleLeft) =>
        Line(words, size, FontWeight.SemiBold, colour ?? Palette.ink, alignment);

    /// <summary>A few words or figures that always have the room they need.</summary>
    public static Label Note(Words words) =>
        new() { words = words, Size = note, Colour = Palette.softInk, Wraps = false, CatchesPointer = false };

    /// <summary>As many lines as it takes, from the top of its rectangle down.</summary>
    public static Label Story(Words words, float size = text, Colour? colour = null) =>
        new() { words = words, Size = size, Colour = colour ?? Palette.softInk, Alignment = TextAlignment.UpperLeft, CatchesPointer = false };

    static Label Line(Words words, float size, FontWeight weight, Colour colour, TextAlignment alignment) => new()
    {
        words = words, Size = size, Weight = weight, Colour = colour, Alignment = alignment, Wraps = false, CatchesPointer = false,
        BestFit = true, SmallestSize = Math.Min(size, smallest),
    };
}
