namespace Varnhold.Skerrywar.UI;

/// <summary>Grounds on which menus are written. None of them can be pressed, so none has an ink edge.</summary>
public static class Panels
{
    public const float smallRadius = 28, largeRadius = 36, cardRadius = 44;

    /// <summary>Distance from the rim of a panel to its content.</summary>
    public const float largeInset = 60;

    /// <summary>The ground of menus that fill the screen.</summary>
    public static SceneObject Sea(RectTransform place) => new("Sea", place) { new SeaGround(), new PrerenderedUIElement() };

    /// <summary>Paper with a shadow and, unless it holds a list, a fine line inside its rim.</summary>
    public static RoundedBox Sheet(float radius = smallRadius, bool isNeat = true) => new()
    {
        Radius = radius, Colour = Palette.paper, Shadow = new(Palette.ink.WithAlpha(0.3f), Blur: 24, Drop: 14),
        InnerLine = isNeat ? new(Inset: 13, Width: 2.5f, Palette.neatLine) : default,
    };

    /// <summary>A name or an amount that only tells, at the edge of the screen.</summary>
    public static RoundedBox Plaque() => new() { Radius = RoundedBox.Round, Colour = Palette.paper, Shadow = Relief.cell.shadow };

    /// <summary>The ground of a few words, a figure or a sign, round at both ends. It is dark unless said otherwise.</summary>
    /// <param name="rim">Width of the paper around it, which sets it off from what it hangs on.</param>
    public static RoundedBox Badge(float rim = 0, Colour? colour = null) => new()
    {
        Radius = RoundedBox.Round, Colour = colour ?? Palette.ink, Line = rim, LineColour = Palette.paper, CatchesPointer = false,
    };

    /// <summary>Makes the ground of a line as wide as its words need, and all of it smaller where the screen is narrower.</summary>
    /// <param name="side">Room beside the words.</param>
    public static void FitTo(Label words, RectTransform ground, float side)
    {
        var width = words.PreferredWidth + 2 * side;
        ground.SizeDelta = ground.SizeDelta with { X = width };
        ground.LocalScale = new(Math.Min(1, ((RectTransform)ground.Parent!).Rect.Width / width));
    }

    /// <summary>A cell for one thing that was won or is owned.</summary>
    public static RoundedBox Cell() => new() { Radius = 22, Colour = Palette.shadedPaper };

    /// <summary>What a panel is called, at its upper left.</summary>
    public static SceneObject Title(Words words, float width, float size = Lettering.islandName, float top = 30) =>
        new("Title", Place.At(50, top, width, 80)) { Lettering.Name(words, size, alignment: TextAlignment.MiddleLeft) };

    public static SceneObject Divider(RectTransform place) => new("Divider", place) { new RoundedBox { Colour = Palette.neatLine } };

    /// <summary>Words on a dark ground, as wide as they need, with a tip that points down at what they are about.</summary>
    /// <param name="place">Where the tooltip stands. Of its size only the height counts.</param>
    /// <param name="tipAt">Distance of the tip from the left edge; nothing for the middle.</param>
    /// <param name="more">A second line.</param>
    public static SceneObject Tooltip(RectTransform place, Text words, float radius = 24, float? tipAt = null, Text? more = null)
    {
        const float tip = 26, side = 30;
        var corner = new RectTransform
        {
            AnchorMin = new(tipAt is null ? 0.5f : 0, 0), AnchorMax = new(tipAt is null ? 0.5f : 0, 0),
            AnchoredPosition = new(tipAt ?? 0, 0), SizeDelta = new(tip),
            LocalEuler = new(0, 0, 45),
        };
        words.Colour = Palette.paper;
        words.BestFit = false;
        var lines = new SceneObject("Words", new RectTransform()) { words };
        if (more is not null)
            lines = new("Lines", new RectTransform())
            {
                new ColumnLayout { Alignment = new(0.5f) }, lines, new SceneObject("More", new RectTransform()) { more },
            };
        return new("Tooltip", place)
        {
            new RoundedBox { Radius = radius, Colour = Palette.ink, CatchesPointer = false },    // the player may want what lies behind
            new RowLayout { Padding = new(side, 0, side, 0), StretchesHeight = true },
            new SizeFitter { FitsHeight = false },
            new SceneObject("Tip", corner)
            {
                new RoundedBox { Colour = Palette.ink, CatchesPointer = false }, new LayoutElement { IsIgnored = true },
            },
            lines,
        };
    }

    /// <summary>Asks before something is lost. The answer that loses nothing has the lamp's colour.</summary>
    public static SceneObject Question(string name, RectTransform place,
        Words question, Words more, Words safeAnswer, Words otherAnswer, Action stay, Action go)
    {
        const float gap = 24, height = 104, letters = 46;
        var width = (place.SizeDelta.X - 2 * largeInset - gap) / 2;
        return new(name, place)
        {
            Sheet(largeRadius), new UIVisibilityScaleFade(), new CanvasGroup(),
            Heading(Lettering.Name(question, Lettering.islandName), Lettering.Story(more)),
            Controls.Button("Stay", Place.AtBottom(largeInset, largeInset, width, height), safeAnswer, stay, leads: true, size: letters),
            Controls.Button("Go", Place.AtBottomRight(largeInset, largeInset, width, height), otherAnswer, go, size: letters),
        };
    }

    /// <summary>The upper part of a dialog: a title, and up to three lines below it.</summary>
    public static SceneObject Heading(Label title, Label text)
    {
        text.Alignment = TextAlignment.UpperCentre;
        return new("Heading", Place.AcrossTop(largeInset, 48, 250))
        {
            new SceneObject("Title", Place.AcrossTop(0, 0, 80)) { title },
            new SceneObject("Text", Place.AcrossTop(0, 94, 150)) { text, new LocalizeBestFitter() },
        };
    }

    /// <summary>
    /// Rows of a list on a sheet, moved by hand or wheel. They fade where the list goes on, and the one with the focus is always in sight.
    /// </summary>
    public static SceneObject ScrollList(RectTransform place, params ReadOnlySpan<SceneObject> rows)
    {
        var list = OpenList(place, rows);
        list.Add(ScrollFade.Build(list.Get<ScrollView>()!));
        return list;
    }

    /// <summary>The same where there is no sheet below the list, whose window cuts it off.</summary>
    public static SceneObject OpenList(RectTransform place, params ReadOnlySpan<SceneObject> rows)
    {
        var content = new RectTransform { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = Vector2.Zero };
        var list = new SceneObject("Rows", content) { new ColumnLayout { StretchesWidth = true }, new SizeFitter { FitsWidth = false } };
        foreach (var row in rows) list.Add(row);
        return new("List", place)
        {
            new RectMask(), new EmptyGraphic(), new ScrollView { Content = content, Horizontal = false }, new UIMenuFocusScroller(), list,
        };
    }
}
