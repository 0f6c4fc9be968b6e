namespace Engine;

/// <summary>
/// Where the letters of a text stand in its rectangle. It is brought up to date when asked for, and only where something differs.
/// </summary>
sealed class TextLayout(Text text)
{
    static readonly TextLines measured = new();

    readonly ShapedText shaped = new();
    readonly TextLines lines = new();
    (string, FontWeight, TextDirection, Sprite[], int) shapedFrom;
    (Vector2, float, float, TextAlignment, float, bool, bool, bool, int) arrangedFrom;
    int shapings;

    public ReadOnlySpan<Letter> Letters => shaped.Letters;

    /// <summary>Height of an em as drawn, in units.</summary>
    public float Size { get; private set; }

    /// <summary>Width of the longest line as drawn.</summary>
    public float Width => lines.Width * Size;

    public int LineCount => lines.Count;

    /// <summary>How many lines are drawn, from the first on.</summary>
    public int ShownLines { get; private set; }

    /// <summary>Whether the first paragraph begins at the right.</summary>
    public bool RunsLeft => shaped.Length > 0 ? shaped.Letters[0].ParagraphLevel == 1 : text.Direction == TextDirection.RightToLeft;

    /// <summary>The side where lines stand: 0 is left, 1 right. The alignments are named row by row, three in each.</summary>
    float Side => (int)text.Alignment % 3 / 2f;

    public TextLine Line(int index) => lines[index];

    /// <summary>The room that the text takes in a box of that width, whatever its own one is.</summary>
    public Vector2 Measure(float width)
    {
        Shape();
        measured.Wrap(shaped, width / text.Size);
        return new Vector2(measured.Width, measured.Count * text.LineHeight) * text.Size;
    }

    /// <summary>A rectangle without width has not been laid out yet.</summary>
    public float WidthFor(float box) => text.Wraps && box > 0 ? box : float.PositiveInfinity;

    public void Update()
    {
        Shape();
        var box = text.RectTransform.Size;
        var from =
            (box, text.Size, text.SmallestSize, text.Alignment, text.LineHeight, text.Wraps, text.CutsOverflow, text.BestFit, shapings);
        if (from.Equals(arrangedFrom)) return;
        arrangedFrom = from;
        Size = text.BestFit ? FitSize(box) : text.Size;
        lines.Wrap(shaped, WidthFor(box.X) / Size);
        if (Side == 0.5f && lines.Count > 1) Balance();
        if (lines.Count == 2 && StopNearMiddle() is > 0 and var second) lines.Part(shaped, second);
        lines.Order(shaped);
        var fitting = (box.Y / Size - 1) / text.LineHeight + 1 + TextLines.Rounding;
        ShownLines = text.CutsOverflow ? Math.Clamp((int)fitting, 1, lines.Count) : lines.Count;
    }

    /// <summary>
    /// Makes the lines of a centred text about as long as each other, so that no lonely word is left for the last one.
    /// </summary>
    void Balance()
    {
        const int steps = 6;
        var count = lines.Count;
        var (tooNarrow, enough) = (0f, lines.Width);
        for (var i = 0; i < steps; i++)
        {
            var middle = (tooNarrow + enough) / 2;
            lines.Wrap(shaped, middle);
            if (lines.Count > count || lines.HasTornWord) tooNarrow = middle;
            else enough = middle;
        }
        lines.Wrap(shaped, enough);
    }

    /// <summary>
    /// Where the second line of a Japanese or Chinese text reads best: behind a stop or comma near the middle. 0 if there is none.
    /// </summary>
    int StopNearMiddle()
    {
        const float nearness = 0.25f;    // as a part of the width of the box
        var room = WidthFor(text.RectTransform.Size.X) / Size;
        var whole = 0f;
        foreach (var letter in shaped.Letters) whole += letter.Width;
        var (best, least, before) = (0, room * nearness, 0f);
        for (var i = 1; i < shaped.Length; i++)
        {
            if (shaped.Letters[i].Break == Break.Must) return 0;    // the text has lines of its own
            before += shaped.Letters[i - 1].Width;
            if (text.Value[i - 1] is not ('。' or '、' or '，') || shaped.Letters[i].Break != Break.Allowed) continue;
            var away = Math.Abs(before - whole / 2);
            if (away < least && Math.Max(before, whole - before) <= room) (best, least) = (i, away);
        }
        return best;
    }

    void Shape()
    {
        var from = (text.Value, text.Weight, text.Direction, text.Pictures, Fonts.Version);
        if (from == shapedFrom) return;
        shapedFrom = from;
        shaped.Set(text.Value, text.Weight, text.Direction, text.Pictures);
        shapings++;
    }

    /// <summary>The largest size at which every word and every line fits in the box.</summary>
    float FitSize(Vector2 box)
    {
        const int steps = 64;
        if (Fits(text.Size, box)) return text.Size;
        var smallest = Math.Min(text.SmallestSize, text.Size);
        int good = 0, bad = steps;
        while (bad - good > 1)
        {
            var middle = (good + bad) / 2;
            if (Fits(SizeAt(middle), box)) good = middle;
            else bad = middle;
        }
        return SizeAt(good);

        float SizeAt(int step) => smallest + (text.Size - smallest) * step / steps;
    }

    bool Fits(float size, Vector2 box)
    {
        lines.Wrap(shaped, WidthFor(box.X) / size);
        var needed = new Vector2(lines.Width, (lines.Count - 1) * text.LineHeight + 1) - new Vector2(TextLines.Rounding);
        return !lines.HasTornWord && needed.X * size <= box.X && needed.Y * size <= box.Y;
    }

    /// <summary>Where a line begins. The lines keep together as a block, in which each paragraph begins on its own side.</summary>
    public Vector2 BaseLine(int line)
    {
        var (across, up) = (Side, 1 - (int)text.Alignment / 3 / 2f);
        var block = new Vector2(lines.Width, ShownLines * text.LineHeight) * Size;
        var corner = text.RectTransform.Rect.PointAt(new(across, up)) - block * new Vector2(across, up);
        var start = lines[line].Start;
        if (across == 0 && start < shaped.Length && shaped.Letters[start].ParagraphLevel == 1) across = 1;
        var x = corner.X + (block.X - lines[line].Width * Size) * across;
        var top = corner.Y + block.Y - line * text.LineHeight * Size;
        return new(x, top - (text.LineHeight + FontFace.CapHeight) / 2 * Size);
    }

    /// <summary>The way from the beginning of a letter's line to the cluster that the letter begins.</summary>
    public float LeftOf(int letter) => lines.LeftOf(letter) * Size;

    public Rect CharacterRect(int index)
    {
        if (index < 0 || index >= shaped.Length)
            throw new ArgumentOutOfRangeException(nameof(index), $"\"{text.Value}\" has no character {index}");
        var line = 0;
        while (index >= lines[line].End) line++;
        while (!shaped.Letters[index].IsFirst) index--;
        return PartOfLine(line, LeftOf(index), shaped.Letters[index].Width * Size);
    }

    /// <summary>The edge before a character, or after the last one: a rectangle without width.</summary>
    public Rect CaretRect(int index)
    {
        if (shaped.Length == 0) return PartOfLine(0, 0, 0);
        var isEnd = index >= shaped.Length;
        var letter = isEnd ? shaped.Length - 1 : index;
        var place = CharacterRect(letter);
        var isRightEdge = isEnd == ((shaped.Letters[letter].Level & 1) == 0);
        return place with { X = isRightEdge ? place.Max.X : place.X, Width = 0 };
    }

    /// <summary>The edge between two characters that is nearest to a point across, as the index of the later one.</summary>
    public int CaretAt(float x)
    {
        var (nearest, best) = (0, float.MaxValue);
        for (var i = 0; i <= shaped.Length; i++)
        {
            if (i < shaped.Length && !shaped.Letters[i].IsFirst) continue;
            var away = Math.Abs(CaretRect(i).X - x);
            if (away < best) (nearest, best) = (i, away);
        }
        return nearest;
    }

    Rect PartOfLine(int line, float left, float width)
    {
        var start = BaseLine(line);
        return new(start.X + left, start.Y + (FontFace.CapHeight - text.LineHeight) / 2 * Size, width, text.LineHeight * Size);
    }
}
