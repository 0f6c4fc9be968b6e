namespace Varnhold.Skerrywar.UI;

/// <summary>What somebody looks like, as parts that all fit each other. Only the skin is always there.</summary>
/// <remarks>
/// The parts are the pictures in <c>content/pictures/portraits</c>. They share one square with the eyes in one place.
/// Neighbours should differ in at least three.
/// </remarks>
public readonly record struct Likeness(Tone skin, string head, string mood)
{
    public Cloth cloth { get; init; }
    public Tone hair { get; init; }
    public string? hairBehind { get; init; }
    public string? cut { get; init; }
    public string? beard { get; init; }
    public string? paint { get; init; }
    public string? helmet { get; init; }

    /// <summary>Also of a hood.</summary>
    public Tone cloak { get; init; }

    public string? cloakCut { get; init; }
    public bool hasFur { get; init; }

    public static readonly Likeness eira = new(Palette.paleSkin, "head-slim", "mood-calm")
    {
        cloth = Cloth.tide, hair = Palette.fairHair, cut = "hair-braids", helmet = "helmet-spire", cloak = Palette.linen, cloakCut = "cloak-hemmed",
    };

    public static readonly Likeness torvald = new(Palette.rosySkin, "head-broad", "mood-stern")
    {
        cloth = Cloth.madder, hair = Palette.redHair, cut = "hair-short", beard = "beard-full", helmet = "helmet-mask", cloak = Palette.iron, cloakCut = "cloak", hasFur = true,
    };

    public static readonly Likeness sunniva = new(Palette.brownSkin, "head-slim", "mood-stern")
    {
        cloth = Cloth.heather, hair = Palette.blackHair, hairBehind = "hair-long", cut = "hair-parted", paint = "paint", helmet = "helmet-band", cloak = Palette.linen, cloakCut = "cloak-hemmed",
    };

    public static readonly Likeness aske = new(Palette.tannedSkin, "head-slim", "mood-merry")
    {
        cloth = Cloth.moss, hair = Palette.brownHair, cut = "hair-short", helmet = "hood", cloak = Palette.loden, cloakCut = "cloak",
    };

    public static readonly Likeness brand = new(Palette.rosySkin, "head-broad", "mood-merry")
    {
        cloth = Cloth.slate, hair = Palette.greyHair, beard = "beard-forked", helmet = "helmet-cap", cloak = Palette.leather, cloakCut = "cloak",
    };

    public static readonly Likeness idunn = new(Palette.darkSkin, "head-broad", "mood-calm")
    {
        cloth = Cloth.bone, hair = Palette.whiteHair, cut = "hair-short", paint = "scar", cloak = Palette.brick, cloakCut = "cloak", hasFur = true,
    };
}
