namespace Varnhold.Skerrywar.UI;

/// <summary>The colours of all menus: paper, ink and one lamp, which lights what the player can do now or has won.</summary>
public static class Palette
{
    public static readonly Colour ink = Colour.Hex("1d2b36");

    /// <summary>For less important text, and marks at rest.</summary>
    public static readonly Colour softInk = Colour.Hex("51606a");

    public static readonly Colour paper = Colour.Hex("f7f0e1");

    /// <summary>Paper of a control under the pointer.</summary>
    public static readonly Colour litPaper = Colour.Hex("fffaf0");

    /// <summary>Paper of a pressed control, and of the cells of rewards.</summary>
    public static readonly Colour shadedPaper = Colour.Hex("e9dec7");

    /// <summary>Paper of what is switched off or not won.</summary>
    public static readonly Colour oldPaper = Colour.Hex("cfc1a2");

    /// <summary>For the one button that leads on, what is chosen, stars, filled bars and coins.</summary>
    public static readonly Colour lamp = Colour.Hex("f3a32b");

    public static readonly Colour litLamp = Colour.Hex("ffbf55");
    public static readonly Colour pressedLamp = Colour.Hex("e2921f");

    /// <summary>Soft light around what has the focus or is chosen.</summary>
    public static readonly Colour glow = Colour.Hex("ffd27a");

    /// <summary>For fire, loss, and dots that say "something new". Never for a button.</summary>
    public static readonly Colour ember = Colour.Hex("b8432f");

    /// <summary>The ground behind the raiders' dark faces.</summary>
    public static readonly Colour raiders = Colour.Hex("c98a72");

    /// <summary>The ground of menus that fill the screen, and its lighter middle.</summary>
    public static readonly Colour sea = Colour.Hex("c5d0c6"), lightSea = Colour.Hex("dde2d2");

    /// <summary>The fine line inside the rim of a panel, and between its parts.</summary>
    public static readonly Colour neatLine = ink.WithAlpha(0.22f);

    /// <summary>Lies over a scene that waits behind a dialog.</summary>
    public static readonly Colour dim = ink.WithAlpha(0.66f);

    public static readonly Tone paleSkin = Tone.Hex("f3cfa9", "d8a27c"),
        rosySkin = Tone.Hex("ecb78f", "cb8a66"), tannedSkin = Tone.Hex("d29c6a", "aa7447"),
        brownSkin = Tone.Hex("a36b47", "7a4b30"), darkSkin = Tone.Hex("7b523b", "573726");

    /// <summary>What is left of the colours of a hero who fell.</summary>
    public static readonly Tone pallor = Tone.Hex("e6e6e6", "c4c6c6");

    public static readonly Tone fairHair = Tone.Hex("e3b95f", "bb8a38"),
        redHair = Tone.Hex("c4662f", "934520"), brownHair = Tone.Hex("7a5540", "553929"),
        blackHair = Tone.Hex("41454f", "2a2d36"), greyHair = Tone.Hex("b9b6ab", "8d8b81"), whiteHair = Tone.Hex("f1ece0", "c9c3b5");

    public static readonly Tone linen = Tone.Hex("eadfc8", "c6b899"),
        iron = Tone.Hex("5d6a74", "465360"), leather = Tone.Hex("996b47", "724c30"),
        loden = Tone.Hex("66743f", "505c30"), brick = Tone.Hex("b24f42", "8b382f");
}
