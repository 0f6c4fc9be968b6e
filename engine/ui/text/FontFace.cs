using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>One cut of a typeface. Shapes in its own units, so that a text is shaped once for all sizes.</summary>
sealed class FontFace
{
    /// <summary>
    /// The height of capitals, in ems. Every font is drawn so large that its capitals have this height, so that no letter looks foreign;
    /// those of Vollkorn have it by themselves.
    /// </summary>
    public const float CapHeight = 0.676f;

    /// <summary>The sizes of fonts without capitals. Arabic letters are small for their em.</summary>
    const float usualScale = 0.95f, arabicScale = 1.12f;

    /// <summary>Glyph numbers from here on stand for several glyphs drawn as one.</summary>
    const int firstJoined = 0x10000;

    static readonly Tag lining = new('l', 'n', 'u', 'm'), tabular = new('t', 'n', 'u', 'm');

    /// <summary>The features of every text: figures as high as capitals, and a glyph for each letter.</summary>
    static readonly Feature[] features =
        [new(lining, 1), new(new('l', 'i', 'g', 'a'), 0), new(new('c', 'l', 'i', 'g'), 0), new(new('d', 'l', 'i', 'g'), 0)];

    static readonly Feature[] clockFeatures = [.. features, new(tabular, 1)];

    readonly SKTypeface typeface;
    readonly Font shaper;
    readonly float scale;
    readonly Dictionary<string, int> joinedIds = [];
    readonly List<GlyphPart[]> joined = [];

    public FontFace(SKTypeface typeface)
    {
        this.typeface = typeface;
        var unitsPerEm = Math.Max(typeface.UnitsPerEm, 1);
        var file = typeface.OpenStream(out var index)?.ToHarfBuzzBlob() ?? Blob.Empty;
        shaper = new Font(new Face(file, index) { UnitsPerEm = unitsPerEm });
        shaper.SetScale(unitsPerEm, unitsPerEm);
        shaper.SetFunctionsOpenType();
        scale = shaper.TryGetNominalGlyph('H', out var capital)
            && shaper.TryGetGlyphExtents(capital, out var extents) && extents.YBearing > 0
            ? CapHeight * unitsPerEm / extents.YBearing
            : Has('ا') ? arabicScale : usualScale;
        Unit = scale / unitsPerEm;
    }

    public string Family => typeface.FamilyName;

    /// <summary>Factor from the numbers of the shaper to ems.</summary>
    public float Unit { get; }

    public bool Has(int codePoint) => shaper.TryGetNominalGlyph(codePoint, out var glyph) && glyph != 0;

    public int GlyphOf(int codePoint) => shaper.TryGetNominalGlyph(codePoint, out var glyph) ? (int)glyph : 0;

    public float WidthOf(int glyph) => shaper.GetHorizontalGlyphAdvance((uint)glyph) * Unit;

    /// <summary>The empty parts of a glyph's width, before and after its ink.</summary>
    public (float Before, float After) SidesOf(int glyph)
    {
        if (glyph >= firstJoined || !shaper.TryGetGlyphExtents((uint)glyph, out var ink)) return default;
        return (ink.XBearing * Unit, (shaper.GetHorizontalGlyphAdvance((uint)glyph) - ink.XBearing - ink.Width) * Unit);
    }

    /// <param name="isClock">Makes all figures equally wide, so that the digits of a running time don't jump.</param>
    public void Shape(Buffer buffer, bool isClock) => shaper.Shape(buffer, isClock ? clockFeatures : features);

    /// <summary>The number of a picture of several glyphs: what Thai and Indian scripts make of one letter.</summary>
    public int Join(ReadOnlySpan<GlyphPart> parts)
    {
        var key = string.Join(' ', parts.ToArray());
        if (joinedIds.TryGetValue(key, out var id)) return id;
        joined.Add(parts.ToArray());
        return joinedIds[key] = firstJoined + joined.Count - 1;
    }

    /// <summary>The outline of a glyph around its pen, y down; null for one without.</summary>
    public SKPath? PathOf(int glyph, float pixels)
    {
        using var font = new SKFont(typeface, pixels * scale) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        if (glyph < firstJoined) return font.GetGlyphPath((ushort)glyph);
        using var whole = new SKPathBuilder();
        foreach (var part in joined[glyph - firstJoined])
        {
            using var path = font.GetGlyphPath((ushort)part.Glyph);
            if (path is not null) whole.AddPath(path, part.Offset.X * pixels, -part.Offset.Y * pixels, SKPathAddMode.Append);
        }
        return whole.Detach();
    }

    public override string ToString() => $"{Family} {typeface.FontStyle.Weight}";
}

/// <summary>A glyph and where its pen stands, in ems.</summary>
readonly record struct GlyphPart(int Glyph, Vector2 Offset);
