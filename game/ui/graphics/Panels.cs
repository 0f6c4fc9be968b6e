namespace Varnhold.Skerrywar.UI;

/// <summary>Grounds on which menus are written. None of them can be pressed, so none has an ink edge.</summary>
public static class Panels
{
    public const float smallRadius = 28, largeRadius = 36, cardRadius = 44;

    /// <summary>Distance from the rim of a panel to its content.</summary>
    public const float smallInset = 40, largeInset = 60;

    /// <summary>The ground of menus that fill the screen, lighter in the middle.</summary>
    public static SceneObject Sea() => new("Sea", new RectTransform().Fill())
    {
        new RawImage { Colour = Palette.sea },
        new SceneObject("Light", new RectTransform { AnchorMin = new(0.2f), AnchorMax = new(0.8f), SizeDelta = Vector2.Zero })
        {
            new RoundedBox
            {
                Radius = RoundedBox.Round, Colour = Colour.Clear, Shadow = new(Palette.lightSea, Blur: 220), CatchesPointer = false,
            },
        },
    };

    /// <summary>Paper with a shadow and, unless it holds a list, a fine line inside its rim.</summary>
    public static RoundedBox Sheet(float radius = smallRadius, bool isNeat = true) => new()
    {
        Radius = radius, Colour = Palette.paper, Shadow = new(Palette.ink.WithAlpha(0.3f), Blur: 24, Drop: 14),
        InnerLine = isNeat ? new(Inset: 13, Width: 2.5f, Palette.neatLine) : default,
    };

    /// <summary>A name or an amount that only tells, at the edge of the screen.</summary>
    public static RoundedBox Plaque() => new() { Radius = RoundedBox.Round, Colour = Palette.paper, Shadow = Relief.cell.shadow };

    /// <summary>A cell for one thing that was won or is owned.</summary>
    public static RoundedBox Cell() => new() { Radius = 22, Colour = Palette.shadedPaper };

    public static SceneObject Divider(RectTransform place) => new("Divider", place) { new RoundedBox { Colour = Palette.neatLine } };

    /// <summary>Words on a dark ground, as wide as they need, with a tip that points down at what they are about.</summary>
    /// <param name="place">Where the tooltip stands. Of its size only the height counts.</param>
    /// <param name="tipAt">Distance of the tip from the left edge; nothing for the middle.</param>
    public static SceneObject Tooltip(RectTransform place, Text words, float radius = 24, float? tipAt = null)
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
        return new("Tooltip", place)
        {
            new RoundedBox { Radius = radius, Colour = Palette.ink },
            new RowLayout { Padding = new(side, 0, side, 0), StretchesHeight = true },
            new SizeFitter { FitsHeight = false },
            new SceneObject("Tip", corner) { new RoundedBox { Colour = Palette.ink }, new LayoutElement { IsIgnored = true } },
            new SceneObject("Words", new RectTransform()) { words },
        };
    }

    /// <summary>Asks before something is lost. The answer that loses nothing has the lamp's colour.</summary>
    public static SceneObject Question(RectTransform place, Words question,
        Words safeAnswer, Words otherAnswer, Action? stay = null, Action? go = null)
    {
        const float side = 36, below = 34, gap = 20, height = 88;
        var answer = new Vector2((place.SizeDelta.X - 2 * side - gap) / 2, height);
        var top = new RectTransform
        {
            AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1),
            AnchoredPosition = new(0, -smallInset), SizeDelta = new(-2 * smallInset, 64),
        };
        return new("Question", place)
        {
            Sheet(),
            new SceneObject("Words", top) { Lettering.Name(question, Lettering.question) },
            Controls.Button("Safe", RectTransform.At(new(0, 0), answer, new(side, below)), safeAnswer, stay, leads: true),
            Controls.Button("Other", RectTransform.At(new(1, 0), answer, new(-side, below)), otherAnswer, go),
        };
    }

    /// <summary>Rows of a list in a window that cuts them off, moved by hand or wheel.</summary>
    public static SceneObject ScrollList(RectTransform place, params ReadOnlySpan<SceneObject> rows)
    {
        var content = new RectTransform { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = Vector2.Zero };
        var list = new SceneObject("Rows", content) { new ColumnLayout { StretchesWidth = true }, new SizeFitter { FitsWidth = false } };
        foreach (var row in rows) list.Add(row);
        return new("List", place) { new RectMask(), new EmptyGraphic(), new ScrollView { Content = content, Horizontal = false }, list };
    }
}
