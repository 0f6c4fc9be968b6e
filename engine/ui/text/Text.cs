using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Where in its rectangle a text stands.</summary>
public enum TextAlignment
{
    UpperLeft, UpperCentre, UpperRight,
    MiddleLeft, MiddleCentre, MiddleRight,
    LowerLeft, LowerCentre, LowerRight,
}

/// <summary>
/// Words in the interface. Four vertices for every visible character, in the order of the text, clockwise from the upper left.
/// </summary>
/// <remarks>Lengths, lines and places can be asked for at any time, also of a text that was never drawn.</remarks>
public class Text : Graphic, ILayoutElement
{
    /// <summary>
    /// The largest em that is drawn, in pixels: that of a title on the largest screens. Letters that a camera brings nearer still are
    /// enlarged.
    /// </summary>
    const float largestEm = 300;

    static readonly List<Text> living = [];

    readonly TextLayout layout;
    readonly List<GlyphKey> drawn = [];
    PixelGrid lastGrid;

    public Text() => layout = new(this);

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

    /// <summary>The way from one base line to the next, in ems.</summary>
    public float LineHeight
    {
        get;
        set => Set(ref field, value);
    } = 1.32f;

    /// <summary>Whether lines break at the width of the rectangle, not only where the text does.</summary>
    public bool Wraps
    {
        get;
        set => Set(ref field, value);
    } = true;

    /// <summary>Whether lines that end below the rectangle are left out.</summary>
    public bool CutsOverflow
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether a text that does not fit becomes smaller than <see cref="Size"/>, down to <see cref="SmallestSize"/>.</summary>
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

    /// <summary>Pictures that are shown in the line wherever the text has their names: "Costs 5 &lt;coin&gt;".</summary>
    public Sprite[] Pictures
    {
        get;
        set => Set(ref field, value);
    } = [];

    public override Texture MainTexture => Page.Texture;

    /// <summary>The size as drawn: below <see cref="Size"/> where best fit made it smaller.</summary>
    public float ShownSize => Layout.Size;

    /// <summary>Width of the longest line as drawn.</summary>
    public float ShownWidth => Layout.Width;

    public int LineCount => Layout.LineCount;

    /// <summary>Width of the longest line when none is broken.</summary>
    public float PreferredWidth => Measure(float.PositiveInfinity).X;

    /// <summary>Height of all lines at the present width.</summary>
    public float PreferredHeight => Measure(layout.WidthFor(RectTransform.Size.X)).Y;

    /// <summary>The room that the text takes in a box of that width.</summary>
    public Vector2 Measure(float width) => layout.Measure(width);

    /// <summary>
    /// The place of a character in the space of the rectangle: as wide as the character, as high as its line. Letters shaped as one share
    /// it.
    /// </summary>
    public Rect CharacterRect(int index) => Layout.CharacterRect(index);

    internal TextLayout Layout
    {
        get
        {
            layout.Update();
            return layout;
        }
    }

    /// <summary>The page with the glyphs that were drawn last.</summary>
    /// <remarks>Who isn't seen has none, or pages that are long full would stay in memory for hidden menus.</remarks>
    [AllowNull]
    internal GlyphPage Page { get => field ?? GlyphPage.Current; private set; }

    /// <summary>The pixels that the glyphs were drawn for.</summary>
    internal PixelGrid Grid { get; private set; }

    /// <summary>The drawn glyphs, one for every four vertices.</summary>
    internal ReadOnlySpan<GlyphKey> Drawn => CollectionsMarshal.AsSpan(drawn);

    /// <summary>Lets texts that came to rest after a move stand sharply on the pixels again.</summary>
    internal static void Settle()
    {
        for (var i = 0; i < living.Count; i++)
        {
            var text = living[i];
            var now = text.PresentGrid;
            if (!now.Fits(text.Grid) && now.IsNear(text.lastGrid)) text.MarkVerticesDirty();
            text.lastGrid = now;
        }
    }

    /// <summary>Lets go of letters that nobody needs any more. All others are drawn anew, which may hold up a frame.</summary>
    public static void ForgetLetters() => GlyphPage.Shrink();

    /// <summary>Lets all texts be drawn anew, since fonts or glyphs have changed.</summary>
    internal static void RefreshAll()
    {
        foreach (var text in living)
        {
            text.MarkAllDirty();
            text.Page = null;
        }
    }

    protected override void Fill(Mesh mesh)
    {
        Grid = PresentGrid;
        do
        {
            mesh.Clear();
            drawn.Clear();
            Page = GlyphPage.Current;
        }
        while (!TryFill(mesh, Layout) && GlyphPage.Turn());
    }

    /// <summary>Fills the mesh. False when the glyph page ran out of room; the letters that were missing then have no size.</summary>
    bool TryFill(Mesh mesh, TextLayout layout)
    {
        var letters = layout.Letters;
        var hasAll = true;
        for (var line = 0; line < layout.ShownLines; line++)
        {
            var (start, end, _, endsInHyphen) = layout.Line(line);
            var begin = layout.BaseLine(line);
            var left = 0f;
            for (var i = start; i < end; i++)
            {
                ref readonly var letter = ref letters[i];
                if (letter.IsFirst) left = layout.LeftOf(i);
                if (letter.IsVisible || endsInHyphen && i == end - 1)
                    hasAll &= Draw(mesh, letter, begin + new Vector2(left, 0) + letter.Pen * layout.Size, layout.Size);
            }
        }
        return hasAll;
    }

    bool Draw(Mesh mesh, in Letter letter, Vector2 pen, float em)
    {
        var at = Grid.ToPixels(pen);
        var size = em * Grid.Scale * (letter.Picture is null ? 1 : ShapedText.PictureHeight);
        var shift = 0;
        if (Grid.IsUpright)
        {
            // Letters stand at steps of a pixel. Larger ones hide a larger error, and so need fewer pictures.
            var steps = size < 25 ? 4 : size < 50 ? 2 : 1;
            var x = MathF.Round(at.X * steps) / steps;
            at = new(MathF.Floor(x), MathF.Round(at.Y));
            shift = (int)((x - at.X) * 4);
        }
        var key = new GlyphKey((object?)letter.Picture ?? letter.Face, letter.Glyph, (int)MathF.Round(size * 8), shift, 0);
        var isThere = Page.TryGet(key, out var glyph);
        drawn.Add(key);

        var first = mesh.VertexCount;
        var corners = mesh.AddVertices(4);
        var colour = Colour.ToBytes();
        corners.Fill(new(default, Vector3.UnitZ, default, letter.Picture is null ? colour : new(255, 255, 255, colour.A)));
        var lowerLeft = Grid.ToLocal(at + new Vector2(glyph.Left, glyph.Bottom));
        Page.Place(corners, glyph, new(lowerLeft, 0), Vector3.UnitX / Grid.Scale, Vector3.UnitY / Grid.Scale);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
        return isThere;
    }

    PixelGrid PresentGrid
    {
        get
        {
            var isInWorld = item.painter is { Space: not null };
            var grid = isInWorld ? PixelGrid.InWorld(Transform, Cameras.Showing(Object.Layer)) : PixelGrid.Of(Transform.WorldMatrix);
            return grid.AtMost(largestEm / Size);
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
        Page = null;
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
