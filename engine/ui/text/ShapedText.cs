using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>One UTF-16 character of a shaped text. Lengths are in ems, so that they hold for every size.</summary>
struct Letter
{
    /// <summary>The font that draws the letter: null for blanks, and for letters that are part of the glyph before them.</summary>
    public FontFace? Face;
    public int Glyph;

    /// <summary>A picture that is drawn in place of a glyph.</summary>
    public Sprite? Picture;

    /// <summary>The way from the left end of the letter's cluster, on the base line, to the pen of its glyph.</summary>
    public Vector2 Pen;

    /// <summary>The width of the whole cluster, at its first letter.</summary>
    public float Width;

    public Break Break;
    public byte Level;
    public byte ParagraphLevel;

    /// <summary>Whether the letter begins a cluster: letters that are shaped as one and never parted.</summary>
    public bool IsFirst;
    public bool IsVisible;
    public bool IsBlank;
    public bool IsNewline;

    /// <summary>The width of the hyphen that a soft hyphen shows where a line ends with it; 0 for other letters.</summary>
    public float HyphenWidth;
}

/// <summary>
/// A text as letters with fonts, widths, directions and places where lines may break: all that does not depend on its size.
/// </summary>
sealed class ShapedText
{
    /// <summary>
    /// What stands for a picture while the rules of language are applied: a sign, and marks on it for the rest of its tag.
    /// </summary>
    const char pictureSign = '\uFFFC', pictureFiller = '\uFE00';
    const float tabWidth = 2;

    /// <summary>The height of a picture in the line, in ems.</summary>
    public const float PictureHeight = 1.1f;

    static readonly Buffer buffer = new();
    static readonly Bidi bidi = new();
    static char[] characters = [];
    static byte[] levels = [];
    static Break[] breaks = [];

    Letter[] letters = [];

    public int Length { get; private set; }

    public ReadOnlySpan<Letter> Letters => letters.AsSpan(0, Length);

    /// <param name="pictures">Drawn where the text has their names in angle brackets.</param>
    public void Set(string text, FontWeight weight, TextDirection direction, ReadOnlySpan<Sprite> pictures)
    {
        Length = text.Length;
        if (letters.Length < Length)
        {
            letters = new Letter[Math.Max(16, Length + Length / 2)];
            if (characters.Length < letters.Length)
                (characters, levels, breaks) = (new char[letters.Length], new byte[letters.Length], new Break[letters.Length]);
        }
        letters.AsSpan(0, Length).Clear();
        text.CopyTo(characters);
        var shown = characters.AsSpan(0, Length);
        PutPictures(shown, pictures);

        var fonts = Fonts.Chain(weight, Fonts.RegionOf(shown));
        LineBreaks.Find(shown, breaks.AsSpan(0, Length));
        FindLevels(shown, direction);
        FindFaces(shown, fonts);
        ShapeRuns(shown);
        TightenPunctuation(shown);
    }

    void PutPictures(Span<char> text, ReadOnlySpan<Sprite> pictures)
    {
        foreach (var picture in pictures)
        {
            for (var i = 0; i < text.Length; i++)
            {
                var rest = text[i..];
                if (rest[0] != '<' || rest.Length < picture.Name.Length + 2
                    || !rest[1..].StartsWith(picture.Name) || rest[picture.Name.Length + 1] != '>') continue;
                var tag = rest[..(picture.Name.Length + 2)];
                tag.Fill(pictureFiller);
                tag[0] = pictureSign;
                letters[i].Picture = picture;
            }
        }
    }

    void FindLevels(ReadOnlySpan<char> text, TextDirection direction)
    {
        for (var start = 0; start < text.Length;)
        {
            var end = start + 1;
            while (end < text.Length && breaks[end] != Break.Must) end++;
            var own = bidi.Resolve(text[start..end], direction, levels.AsSpan(start, end - start));
            for (; start < end; start++)
            {
                letters[start].Break = breaks[start];
                letters[start].Level = levels[start];
                letters[start].ParagraphLevel = own;
            }
        }
    }

    /// <summary>
    /// Signs and blanks come from the font of the letters before them, so that Chinese gets its own quotes. Signs in numbers come from the
    /// font of the figures, which is the same everywhere.
    /// </summary>
    void FindFaces(ReadOnlySpan<char> text, FontChain fonts)
    {
        FontFace? ofLetters = null, before = null;
        for (int i = 0, end; i < text.Length; i = end)
        {
            end = i + 1;
            while (end < text.Length && breaks[end] == Break.Never) end++;
            var info = CharacterInfo.Of(text[i]);
            FontFace face;
            if (info.Break == BreakClass.Digit) face = fonts.For(text[i..end]);
            else if (!info.HasNoScript || char.IsSurrogate(text[i])) face = ofLetters = fonts.For(text[i..end]);
            else
            {
                ofLetters ??= FirstLetterFace(text[i..], fonts);
                face = char.IsAscii(text[i]) && before is not null ? before : ofLetters;
                if (!face.Has(text[i])) face = fonts.For(text[i..end]);
            }
            before = face;
            for (var at = i; at < end; at++) letters[at].Face = face;
        }
    }

    static FontFace FirstLetterFace(ReadOnlySpan<char> text, FontChain fonts)
    {
        foreach (var rune in text.EnumerateRunes())
            if (!CharacterInfo.Of(rune.Value).HasNoScript) return fonts.For(rune.Value);
        return fonts.First;
    }

    /// <summary>A run has one font, one script and one direction.</summary>
    void ShapeRuns(ReadOnlySpan<char> text)
    {
        var isClock = IsClock(text);
        for (var start = 0; start < text.Length;)
        {
            if (letters[start].Picture is { } picture)
            {
                PlacePicture(start, picture);
                start++;
                while (start < text.Length && text[start] == pictureFiller) letters[start++].Face = null;
                continue;
            }
            var script = Script.Common;
            var end = start;
            for (; end < text.Length; end++)
            {
                if (letters[end].Picture is not null || letters[end].Face != letters[start].Face
                    || letters[end].Level != letters[start].Level) break;
                if (char.IsLowSurrogate(text[end])) continue;
                Rune.DecodeFromUtf16(text[end..], out var rune, out _);
                var info = CharacterInfo.Of(rune.Value);
                if (info.HasNoScript || info.Script == script) continue;
                if (script != Script.Common) break;
                script = info.Script;
            }
            ShapeRun(text, start, end, script, isClock);
            start = end;
        }
    }

    /// <summary>Whether the text has a time of day or a countdown in it.</summary>
    static bool IsClock(ReadOnlySpan<char> text)
    {
        for (var i = 1; i < text.Length - 1; i++)
            if (text[i] == ':' && char.IsAsciiDigit(text[i - 1]) && char.IsAsciiDigit(text[i + 1])) return true;
        return false;
    }

    void PlacePicture(int at, Sprite picture)
    {
        ref var letter = ref letters[at];
        letter.Face = null;
        letter.IsFirst = letter.IsVisible = true;
        letter.Width = PictureHeight * picture.Area.Width / picture.Area.Height;
        letter.Pen = new(0, (FontFace.CapHeight - PictureHeight) / 2);
    }

    void ShapeRun(ReadOnlySpan<char> text, int start, int end, Script script, bool isClock)
    {
        var face = letters[start].Face!;
        var isRight = (letters[start].Level & 1) != 0;
        buffer.ClearContents();
        buffer.AddUtf16(text, start, end - start);
        buffer.Direction = isRight ? Direction.RightToLeft : Direction.LeftToRight;
        buffer.Script = script;
        face.Shape(buffer, isClock);

        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        var lastCluster = end;
        for (int from = 0, to; from < infos.Length; from = to)
        {
            to = from + 1;
            while (to < infos.Length && infos[to].Cluster == infos[from].Cluster) to++;
            var first = (int)infos[from].Cluster;
            var next = isRight ? lastCluster : to < infos.Length ? (int)infos[to].Cluster : end;
            lastCluster = first;
            PlaceCluster(text, first, next, face, infos[from..to], positions[from..to], isRight);
        }
    }

    /// <summary>
    /// Gives every letter of a cluster a glyph of its own, as far as the glyphs go; the last letter takes those that are left.
    /// </summary>
    void PlaceCluster(ReadOnlySpan<char> text, int first, int next, FontFace face,
        ReadOnlySpan<GlyphInfo> infos, ReadOnlySpan<GlyphPosition> positions, bool isRight)
    {
        Span<GlyphPart> parts = infos.Length <= 32 ? stackalloc GlyphPart[infos.Length] : new GlyphPart[infos.Length];
        var pen = 0;
        for (var i = 0; i < infos.Length; i++)
        {
            var at = new Vector2(pen + positions[i].XOffset, positions[i].YOffset) * face.Unit;
            parts[isRight ? infos.Length - 1 - i : i] = new((int)infos[i].Codepoint, at);
            pen += positions[i].XAdvance;
        }
        letters[first].IsFirst = true;
        letters[first].Width = pen * face.Unit;

        var last = first;
        for (var i = first; i < next; i++)
        {
            ref var letter = ref letters[i];
            if (i > first && letter.Break != Break.Never) letter.Break = Break.Never;
            letter.Face = null;
            if (char.IsLowSurrogate(text[i])) continue;
            Rune.DecodeFromUtf16(text[i..], out var rune, out _);
            var info = CharacterInfo.Of(rune.Value);
            letter.IsVisible = info.IsVisible;
            letter.IsBlank = info.Break is BreakClass.Blank or BreakClass.Newline or BreakClass.Gap;
            letter.IsNewline = info.Break == BreakClass.Newline;
            if (letter.IsNewline) letter.Width = 0;
            else if (text[i] == '\t') letter.Width = tabWidth;
            else if (info.Break == BreakClass.SoftHyphen)
            {
                letter.Face = face;
                letter.Glyph = face.GlyphOf('-');
                letter.HyphenWidth = face.WidthOf(letter.Glyph);
            }
            if (info.IsVisible) last = i;
        }
        for (var i = first; i <= last && !parts.IsEmpty; i++)
        {
            ref var letter = ref letters[i];
            if (!letter.IsVisible) continue;
            var isRest = i == last && parts.Length > 1;
            letter.Face = face;
            letter.Pen = isRest ? Vector2.Zero : parts[0].Offset;
            letter.Glyph = isRest ? face.Join(parts) : parts[0].Glyph;
            parts = parts[1..];
        }
    }

    /// <summary>Chinese and Japanese signs fill half of their square. Where two meet, one empty half is enough.</summary>
    void TightenPunctuation(ReadOnlySpan<char> text)
    {
        const float square = 0.8f, half = 0.4f;
        for (var i = 1; i < text.Length; i++)
        {
            ref var before = ref letters[i - 1];
            ref var after = ref letters[i];
            if (before.Width < square || after.Width < square || before.Face is null || after.Face is null) continue;
            var (left, right) = (CharacterInfo.Of(text[i - 1]).Break, CharacterInfo.Of(text[i]).Break);
            if (right is not (BreakClass.Open or BreakClass.Close)) continue;
            if (left == BreakClass.Close && before.Face.SidesOf(before.Glyph).After > half) before.Width /= 2;
            else if (left == BreakClass.Open && right == BreakClass.Open && after.Face.SidesOf(after.Glyph).Before > half)
            {
                after.Width /= 2;
                after.Pen.X -= after.Width;
            }
        }
    }
}
