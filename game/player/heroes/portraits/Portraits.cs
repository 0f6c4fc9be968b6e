namespace Varnhold.Skerrywar.UI;

/// <summary>The faces of the heroes in the table. Each has a colour of his own, by which his squad is known.</summary>
public static class Portraits
{
    public static readonly Likeness eira = new(Palette.paleSkin, "head-slim", "mood-calm")
    {
        figure = "hero-eira", isFemale = true, cloth = Cloth.tide, hair = Palette.fairHair, cut = "hair-braids", helmet = "helmet-spire",
        cloak = Palette.linen, cloakCut = "cloak-hemmed",
    };

    public static readonly Likeness torvald = new(Palette.rosySkin, "head-broad", "mood-stern")
    {
        figure = "hero-torvald", cloth = Cloth.madder, hair = Palette.redHair, cut = "hair-short", beard = "beard-full",
        helmet = "helmet-mask",
        cloak = Palette.iron, cloakCut = "cloak", hasFur = true,
    };

    public static readonly Likeness sunniva = new(Palette.brownSkin, "head-slim", "mood-stern")
    {
        figure = "hero-sunniva", isFemale = true, cloth = Cloth.heather, hair = Palette.blackHair, hairBehind = "hair-long",
        cut = "hair-parted", paint = "paint", helmet = "helmet-band",
        cloak = Palette.linen, cloakCut = "cloak-hemmed",
    };

    public static readonly Likeness aske = new(Palette.tannedSkin, "head-slim", "mood-merry")
    {
        figure = "hero-aske", cloth = Cloth.moss, hair = Palette.brownHair, cut = "hair-short", helmet = "hood", cloak = Palette.loden,
        cloakCut = "cloak",
    };

    public static readonly Likeness brand = new(Palette.rosySkin, "head-broad", "mood-merry")
    {
        figure = "hero-brand", cloth = Cloth.slate, hair = Palette.greyHair, beard = "beard-forked", helmet = "helmet-cap",
        cloak = Palette.leather, cloakCut = "cloak",
    };

    public static readonly Likeness idunn = new(Palette.darkSkin, "head-broad", "mood-calm")
    {
        figure = "hero-idunn", isFemale = true, cloth = Cloth.bone, hair = Palette.whiteHair, cut = "hair-short", paint = "scar",
        cloak = Palette.brick, cloakCut = "cloak", hasFur = true,
    };

    public static readonly Likeness halla = new(Palette.tannedSkin, "head-slim", "mood-merry")
    {
        figure = "hero-halla", isFemale = true, cloth = Cloth.rose, hair = Palette.blackHair,
        hairBehind = "hair-mane", cut = "hair-curls", paint = "freckles",
        cloak = Palette.loden, cloakCut = "cloak",
    };

    public static readonly Likeness ragnvi = new(Palette.paleSkin, "head-broad", "mood-stern")
    {
        figure = "hero-ragnvi", isFemale = true, cloth = Cloth.pine, hair = Palette.redHair,
        cut = "hair-knot", helmet = "eyepatch",
        cloak = Palette.leather, cloakCut = "cloak", hasFur = true,
    };

    public static readonly Likeness bersi = new(Palette.rosySkin, "head-heavy", "mood-calm")
    {
        figure = "hero-bersi", cloth = Cloth.umber, hair = Palette.fairHair, beard = "beard-bushy",
        helmet = "hood-bear",
        cloak = Palette.leather, cloakCut = "cloak",
    };

    public static readonly Likeness stenar = new(Palette.darkSkin, "head-heavy", "mood-wise")
    {
        figure = "hero-stenar", cloth = Cloth.indigo, hair = Palette.whiteHair, beard = "beard-plaited",
        cloak = Palette.linen, cloakCut = "cloak-hemmed",
    };

    public static readonly Likeness gudrun = new(Palette.rosySkin, "head-broad", "mood-sly")
    {
        figure = "hero-gudrun", isFemale = true, cloth = Cloth.iron, hair = Palette.greyHair,
        cut = "hair-plait", helmet = "kerchief", cloak = Palette.brick, cloakCut = "cloak",
    };

    public static readonly Likeness kettil = new(Palette.brownSkin, "head-slim", "mood-sly")
    {
        figure = "hero-kettil", cloth = Cloth.wine, hair = Palette.blackHair, beard = "moustache",
        helmet = "helmet-kettle",
        cloak = Palette.iron, cloakCut = "cloak",
    };

    /// <summary>The faces in the order of the table.</summary>
    static readonly Likeness[] all = [eira, torvald, sunniva, aske, brand, idunn, halla, ragnvi, bersi, stenar, gudrun, kettil];

    public static int Count => all.Length;

    /// <param name="hero">The hero's row in the table of heroes.</param>
    public static Likeness Of(int hero) => all[Math.Max(0, hero - 1) % all.Length];
}
