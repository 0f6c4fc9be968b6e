namespace Engine;

/// <summary>Where in its rectangle a text stands.</summary>
public enum TextAlignment
{
    UpperLeft, UpperCentre, UpperRight,
    MiddleLeft, MiddleCentre, MiddleRight,
    LowerLeft, LowerCentre, LowerRight,
}

/// <summary>Words in the interface. Four vertices for every visible character, in the order of the text, clockwise from the upper left.</summary>
/// <remarks>Lengths, lines and places can be asked for at any time, also of a text that was never drawn.</remarks>
public sealed class Text : Graphic, ILayoutElement
{
    static readonly List<Text> living = [];
    static readonly TextLines measured = new();

    readonly ShapedText shaped = new();
    readonly TextLines lines = new();
    readonly List<GlyphKey> drawn = [];
    (string, FontWeight, TextDirection, Sprite[], int) shapedFrom;
    (Vector2, float, float, TextAlignment, float, bool, bool, bool, int) arrangedFrom;
    int shapings, shownLines;
    float shownSize;
    GlyphPage page = GlyphPage.Current;
    PixelGrid grid, lastGrid;

    public string Value
    {
        get;
        set => Set(ref field, value ?? "");
    } = "";

    /// <summary>Height of an em, in units.</summary>
    public float Size
    {
        get;
        set => Set(ref field, value);
    } = 40;

    public FontWeight Weight
    {
        get;
        set => Set(ref field, value);
    } = FontWeight.SemiBold;

    public TextAlignment Alignment
    {
        get;
        set => Set(ref field, value);
    } = TextAlignment.MiddleCentre;

    /// <summary>From one base line to the next, in ems.</summary>
    public float LineHeight
    {
        get;
        set => Set(ref field, value);
    } = 1.32f;

    /// <summary>Breaks lines at the width of the rectangle, not only where the text does.</summary>
    public bool Wraps
    {
        get;
        set => Set(ref field, value);
    } = true;

    /// <summary>Leaves out lines that end below the rectangle.</summary>
    public bool CutsOverflow
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Becomes smaller than <see cref="Size"/> where it would not fit, down to <see cref="SmallestSize"/>.</summary>
    public bool BestFit
    {
        get;
        set => Set(ref field, value);
    }

    public float SmallestSize
    {
        get;
        set => Set(ref field, value);
    } = 20;

    public TextDirection Direction
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Shown in the line wherever the text has their names: "Costs 5 &lt;coin&gt;".</summary>
    public Sprite[] Pictures
    {
        get;
        set => Set(ref field, value);
    } = [];

    public override Texture MainTexture => page.Texture;

    /// <summary>As drawn: below <see cref="Size"/> where best fit made it smaller.</summary>
    public float ShownSize
    {
        get
        {
            Arrange();
            return shownSize;
        }
    }

    public int LineCount
    {
        get
        {
            Arrange();
            return lines.Count;
        }
    }

    /// <summary>Of the longest line when none is broken.</summary>
    public float PreferredWidth => Measure(float.PositiveInfinity).X;

    /// <summary>Of all lines at the present width.</summary>
    public float PreferredHeight => Measure(WidthFor(RectTransform.Size.X)).Y;

    /// <summary>The room that the text takes in a box of that width.</summary>
    public Vector2 Measure(float width)
    {
        Shape();
        measured.Wrap(shaped, width / Size);
        return new Vector2(measured.Width, measured.Count * LineHeight) * Size;
    }

    /// <summary>The place of a character in the space of the rectangle: as wide as it runs, as high as its line. Letters shaped as one share it.</summary>
    public Rect CharacterRect(int index)
    {
        Arrange();
        if (index < 0 || index >= shaped.Length) throw new ArgumentOutOfRangeException(nameof(index), $"\"{Value}\" has no character {index}");
        var line = 0;
        while (index >= lines[line].End) line++;
        while (!shaped.Letters[index].IsFirst) index--;
        return LineRect(line, lines.LeftOf(index), shaped.Letters[index].Width);
    }

    /// <summary>A part of a line at its full height; left and width in ems.</summary>
    Rect LineRect(int line, float left, float width)
    {
        var start = BaseLine(line);
        return new(start.X + left * shownSize, start.Y + (FontFace.CapHeight - LineHeight) / 2 * shownSize, width * shownSize, LineHeight * shownSize);
    }

    /// <summary>The first paragraph begins at the right.</summary>
    internal bool RunsLeft
    {
        get
        {
            Arrange();
            return shaped.Length > 0 ? shaped.Letters[0].ParagraphLevel == 1 : Direction == TextDirection.RightToLeft;
        }
    }

    /// <summary>The edge before a character, or after the last one, in the space of the rectangle. Has no width.</summary>
    internal Rect CaretRect(int index)
    {
        Arrange();
        if (shaped.Length == 0) return LineRect(0, 0, 0);
        var isEnd = index >= shaped.Length;
        var letter = isEnd ? shaped.Length - 1 : index;
        var place = CharacterRect(letter);
        var isRightEdge = isEnd == ((shaped.Letters[letter].Level & 1) == 0);
        return place with { X = isRightEdge ? place.Max.X : place.X, Width = 0 };
    }

    /// <summary>The edge between two characters that is nearest to a point, as the index of the later one.</summary>
    internal int CaretAt(Vector2 point)
    {
        Arrange();
        var (nearest, best) = (0, float.MaxValue);
        for (var i = 0; i <= shaped.Length; i++)
        {
            if (i < shaped.Length && !shaped.Letters[i].IsFirst) continue;
            var edge = CaretRect(i);
            var away = Math.Abs(edge.X - point.X) + 10 * Math.Max(0, Math.Abs(edge.Centre.Y - point.Y) - edge.Height / 2);
            if (away < best) (nearest, best) = (i, away);
        }
        return nearest;
    }

    /// <summary>Lets texts that came to rest after a move stand sharply on the pixels again.</summary>
    internal static void Settle()
    {
        foreach (var text in living)
        {
            var now = text.PresentGrid;
            if (!now.Fits(text.grid) && now.IsNear(text.lastGrid)) text.MarkVerticesDirty();
            text.lastGrid = now;
        }
    }

    /// <summary>Begins a new glyph page and lets every text move there. False when not even the largest holds what is on the screen.</summary>
    internal static bool TurnPage()
    {
        if (!GlyphPage.Turn()) return false;
        foreach (var text in living) text.MarkVerticesDirty();
        return true;
    }

    protected override void Fill(Mesh mesh)
    {
        Arrange();
        grid = PresentGrid;
        do
        {
            mesh.Clear();
            drawn.Clear();
            page = GlyphPage.Current;
        }
        while (!TryFill(mesh) && TurnPage());
    }

    /// <summary>False when the page ran out of room; the letters that were missing then have no size.</summary>
    bool TryFill(Mesh mesh)
    {
        var letters = shaped.Letters;
        var hasAll = true;
        for (var line = 0; line < shownLines; line++)
        {
            var (start, end, _, endsInHyphen) = lines[line];
            var baseLine = BaseLine(line);
            var cluster = start;
            for (var i = start; i < end; i++)
            {
                ref readonly var letter = ref letters[i];
                if (letter.IsFirst) cluster = i;
                if (letter.IsVisible || endsInHyphen && i == end - 1)
                    hasAll &= Draw(mesh, letter, baseLine + (letter.Pen + new Vector2(lines.LeftOf(cluster), 0)) * shownSize);
            }
        }
        return hasAll;
    }

    bool Draw(Mesh mesh, in Letter letter, Vector2 pen)
    {
        var at = grid.ToPixels(pen);
        var size = (letter.Picture is null ? shownSize : shownSize * ShapedText.PictureHeight) * grid.Scale;
        var shift = 0;
        if (grid.IsUpright)
        {
            // Larger letters hide a larger error, and need fewer pictures.
            var steps = size < 25 ? 4 : size < 50 ? 2 : 1;
            var x = MathF.Round(at.X * steps) / steps;
            at = new(MathF.Floor(x), MathF.Round(at.Y));
            shift = (int)((x - at.X) * 4);
        }
        var key = new GlyphKey((object?)letter.Picture ?? letter.Face, letter.Glyph, (int)MathF.Round(size * 8), shift, 0);
        var isThere = page.TryGet(key, out var glyph);
        drawn.Add(key);
        var colour = Colour.ToBytes();
        AddQuad(mesh, glyph, at, letter.Picture is null ? colour : new(255, 255, 255, colour.A));
        return isThere;
    }

    /// <param name="at">The pen, in pixels.</param>
    void AddQuad(Mesh mesh, in Glyph glyph, Vector2 at, Colour32 colour)
    {
        var corner = grid.ToLocal(at + new Vector2(glyph.Left, glyph.Bottom));
        var size = new Vector2(glyph.Width, glyph.Height) / grid.Scale;
        var first = mesh.VertexCount;
        var corners = mesh.AddVertices(4);
        corners.Fill(new(default, Vector3.UnitZ, default, colour));
        Place(corners, new(corner, 0), new(size.X, 0, 0), new(0, size.Y, 0), page.UvOf(glyph));
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }

    static void Place(Span<Vertex> corners, Vector3 lowerLeft, Vector3 across, Vector3 up, (Vector2 Min, Vector2 Max) uv)
    {
        (corners[0].Position, corners[0].Uv0) = (lowerLeft + up, new(uv.Min.X, uv.Max.Y));
        (corners[1].Position, corners[1].Uv0) = (lowerLeft + up + across, uv.Max);
        (corners[2].Position, corners[2].Uv0) = (lowerLeft + across, new(uv.Max.X, uv.Min.Y));
        (corners[3].Position, corners[3].Uv0) = (lowerLeft, uv.Min);
    }

    /// <summary>Adds the letters once more with a line around them, to be drawn below all that is there.</summary>
    /// <remarks>They follow wherever other effects have moved the vertices, and are as opaque as these.</remarks>
    internal void AddOutline(Mesh mesh, float width, Colour colour)
    {
        var thickness = (int)MathF.Round(width * grid.Scale * 4);
        var firstVertex = mesh.VertexCount;
        if (thickness <= 0 || drawn.Count == 0 || firstVertex < drawn.Count * 4) return;
        var added = mesh.AddVertices(drawn.Count * 4);
        for (var i = 0; i < drawn.Count; i++)
        {
            if (!page.TryGet(drawn[i], out var plain) || !page.TryGet(drawn[i] with { Outline = thickness }, out var thick))
            {
                TurnPage();
                return;
            }
            var letter = mesh.Vertices.Slice(i * 4, 4);
            var corners = added.Slice(i * 4, 4);
            letter.CopyTo(corners);
            foreach (ref var corner in corners) corner.Colour = colour.WithAlpha(colour.A * corner.Colour.A / 255);
            if (plain.IsEmpty) continue;
            var across = (letter[1].Position - letter[0].Position) / plain.Width;
            var up = (letter[0].Position - letter[3].Position) / plain.Height;
            var lowerLeft = letter[3].Position + across * (thick.Left - plain.Left) + up * (thick.Bottom - plain.Bottom);
            Place(corners, lowerLeft, across * thick.Width, up * thick.Height, page.UvOf(thick));
        }

        var indices = mesh.AddIndicesBelow(drawn.Count * 6);
        for (var i = 0; i < indices.Length; i++) indices[i] = firstVertex + i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 };
    }

    PixelGrid PresentGrid => item.painter is { Space: not null }
        ? PixelGrid.InWorld(Transform, Cameras.Showing(Object.Layer))
        : PixelGrid.Of(Transform.WorldMatrix);

    /// <summary>Where the first letter of a line stands. The lines keep together as a block, in which each paragraph begins on its own side.</summary>
    Vector2 BaseLine(int line)
    {
        var box = RectTransform.Rect;
        var (across, up) = ((int)Alignment % 3 / 2f, 1 - (int)Alignment / 3 / 2f);
        var block = new Vector2(lines.Width, shownLines * LineHeight) * shownSize;
        var corner = box.PointAt(new(across, up)) - block * new Vector2(across, up);
        var start = lines[line].Start;
        var isRight = start < shaped.Length && shaped.Letters[start].ParagraphLevel == 1;
        var room = block.X - lines[line].Width * shownSize;
        var top = corner.Y + block.Y - line * LineHeight * shownSize;
        return new(corner.X + room * (isRight && across == 0 ? 1 : across), top - (LineHeight + FontFace.CapHeight) / 2 * shownSize);
    }

    /// <summary>Brings fonts and glyphs up to date with the text, if anything changed.</summary>
    void Shape()
    {
        var from = (Value, Weight, Direction, Pictures, Fonts.Version);
        if (from == shapedFrom) return;
        shapedFrom = from;
        shaped.Set(Value, Weight, Direction, Pictures);
        shapings++;
    }

    /// <summary>Brings size and lines up to date with the rectangle, if anything changed.</summary>
    void Arrange()
    {
        Shape();
        var box = RectTransform.Size;
        var from = (box, Size, SmallestSize, Alignment, LineHeight, Wraps, CutsOverflow, BestFit, shapings);
        if (from.Equals(arrangedFrom)) return;
        arrangedFrom = from;
        shownSize = BestFit ? FitSize(box) : Size;
        lines.Wrap(shaped, WidthFor(box.X) / shownSize);
        lines.Order(shaped);
        shownLines = lines.Count;
        if (CutsOverflow) shownLines = Math.Clamp((int)((box.Y / shownSize - 1) / LineHeight + 1.001f), 1, lines.Count);
    }

    /// <summary>A rectangle without width has not been laid out yet.</summary>
    float WidthFor(float box) => Wraps && box > 0 ? box : float.PositiveInfinity;

    /// <summary>The largest size at which every word and line is inside.</summary>
    float FitSize(Vector2 box)
    {
        const int steps = 64;
        if (Fits(Size)) return Size;
        var smallest = Math.Min(SmallestSize, Size);
        int good = 0, bad = steps;
        while (bad - good > 1)
        {
            var middle = (good + bad) / 2;
            if (Fits(SizeAt(middle))) good = middle;
            else bad = middle;
        }
        return SizeAt(good);

        float SizeAt(int step) => smallest + (Size - smallest) * step / steps;

        bool Fits(float size)
        {
            lines.Wrap(shaped, WidthFor(box.X) / size);
            var needed = new Vector2(lines.Width, (lines.Count - 1) * LineHeight + 1) - new Vector2(TextLines.Rounding);
            return !lines.HasTornWord && needed.X * size <= box.X && needed.Y * size <= box.Y;
        }
    }

    private protected override void OnEntered()
    {
        living.Add(this);
        base.OnEntered();
    }

    private protected override void OnLeft()
    {
        living.Remove(this);
        base.OnLeft();
    }

    LayoutWish ILayoutElement.Wish(int axis) => new(Preferred: axis == 0 ? PreferredWidth : PreferredHeight);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkLayoutDirty();
        MarkVerticesDirty();
    }
}
