namespace Varnhold.Skerrywar.UI;

/// <summary>What a hero's banner is made of: a colour other than the lamp's, and a pattern in the shade of that colour.</summary>
/// <param name="pattern">The pattern's picture, which fills the square that all portraits share.</param>
public readonly record struct Cloth(Tone tone, string pattern)
{
    public static readonly Cloth tide = new(Tone.Hex("35858a", "2a7177"), "cloth-waves"),
        madder = new(Tone.Hex("b24f42", "9c4037"), "cloth-chevrons"),
        heather = new(Tone.Hex("86648f", "74537d"), "cloth-rays"), moss = new(Tone.Hex("7d9149", "6a7d3b"), "cloth-slants"),
        slate = new(Tone.Hex("4f729e", "41618a"), "cloth-quarters"), bone = new(Tone.Hex("dccfb2", "c9ba98"), "cloth-stripes"),
        rose = new(Tone.Hex("d07a96", "b36981"), "cloth-diamonds"), pine = new(Tone.Hex("2c6a45", "265b3b"), "cloth-discs"),
        umber = new(Tone.Hex("6e5545", "5f493b"), "cloth-scales"), indigo = new(Tone.Hex("504c94", "45417f"), "cloth-cross"),
        iron = new(Tone.Hex("6c737b", "5d636a"), "cloth-bars"), wine = new(Tone.Hex("78325c", "672b4f"), "cloth-checks");

    /// <summary>The colour in which letters on it are read best.</summary>
    public Colour letters => tone == bone.tone || tone == rose.tone ? Palette.ink : Palette.paper;
}
