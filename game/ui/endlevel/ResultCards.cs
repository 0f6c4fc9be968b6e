namespace Varnhold.Skerrywar.UI;

/// <summary>What the cards and pages at the end of a battle are built of.</summary>
static class ResultCards
{
    public const float width = 1200, height = 700;

    /// <summary>How far the card lies below the middle of the screen: the stars need room above it.</summary>
    public const float down = 21;

    /// <summary>The lower half of the card, measured from its middle: heroes on the left, raiders and then rewards on the right.</summary>
    public const float rowHeight = -107, leftRow = -286, rightRow = 278, rowWidth = 510;

    /// <summary>How much wider the left half of a lost battle's card is: names stand there, and some are long.</summary>
    public const float roomForNames = 76;

    public const float face = 136, gap = 28;

    /// <summary>Lets the card grow into its place. This layer of its own is seen wherever the card's clip begins.</summary>
    public static AnimatorLayer Entrance => new()
    {
        new AnimatorState("Grow", new Clip(0.3f)
            .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.9f), (0.22f, 1.01f), (0.3f, 1)))
            .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.9f), (0.22f, 1.01f), (0.3f, 1)))
            .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.18f, 1), (0.3f, 1)))),
    };

    /// <summary>A star falls into its place, where an empty one lies until then.</summary>
    static readonly AnimatorPlan star = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Open"),
            new AnimatorState(VictoryCardUI.success, new Clip(0.3f)
                .Switch((Transform t) => t.Object.Active, [(0, false)], "Open")
                .Switch((Transform t) => t.Object.Active, [(0, true)], "Won")
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 1.6f), (0.18f, 1), (0.3f, 1)), "Won")
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 1.6f), (0.18f, 1), (0.3f, 1)), "Won")),
        },
    };

    /// <summary>A page grows into its place as the card does, and goes quickly. Things that were lost sink.</summary>
    public static readonly AnimatorPlan page = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Come", new Clip(0.25f)
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.9f), (0.25f, 1)))
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.9f), (0.25f, 1)))
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.2f, 1)))),
            new AnimatorState("Disappear", new Clip(0.25f).Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 1), (0.25f, 0)))),
            new AnimatorState("Lost", new Clip(2.4f)
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.2f, 1), (2.1f, 1), (2.4f, 0)))
                .Move((Transform t) => t.LocalEuler.Z, Curve.Soft((0, 0), (1, 0), (2.4f, -5)))),
        },
    };

    /// <summary>A rectangle measured from the middle of the one that it hangs in, upwards.</summary>
    public static RectTransform At(float x, float y, float width, float height) => new()
    {
        AnchoredPosition = new(x, y), SizeDelta = new(width, height),
    };

    /// <param name="shift">How far to the right of its usual place the line between the halves stands.</param>
    public static SceneObject Card(string name, EndLevelCard card, AnimatorPlan plan, float shift, params ReadOnlySpan<SceneObject> parts)
    {
        var made = new SceneObject(name, At(0, -down, width, height))
        {
            card, new Animator(plan) { InRealTime = true }, new CanvasGroup(), Panels.Sheet(Panels.cardRadius),
            Panels.Divider(At(0, -13, width - 2 * Panels.largeInset, 2.5f)),
            Panels.Divider(At(-10 + shift, -126, 2.5f, 200)),
            EnemyLineup.Build(At(rightRow + shift / 2, rowHeight, rowWidth - shift, face), face, gap),
        };
        foreach (var part in parts) made.Add(part);
        return made;
    }

    public static SceneObject Title(Label words, float y = 146) => new("Title", At(0, y, 1080, 130)) { words, new TitleSize() };

    public static Label TitleWords(string term) => Lettering.Name(term, TitleSize.usual);

    /// <summary>Makes a card's title smaller in Arabic, whose letters would reach down into the conditions for stars.</summary>
    sealed class TitleSize : Component
    {
        public const float usual = 104, arabic = 80;

        protected override void OnEnable() => Get<Label>()!.Size = LocalizationHelpers.IsRightToLeft ? arabic : usual;
    }

    /// <summary>The conditions for stars, side by side.</summary>
    public static SceneObject Conditions(out StarInfoPoolItem example, float y = 44)
    {
        const float height = 56;
        var line = StarInfoPoolItem.Build(height);
        example = line.Get<StarInfoPoolItem>()!;
        return new("Conditions", At(0, y, 1090, height)) { new RowLayout { Spacing = 72, Alignment = new(0.5f) }, line };
    }

    /// <summary>The stars on the upper edge of the card, from left to right.</summary>
    public static List<SceneObject> Stars() =>
        [Star("OneStar", -230, 341, 222), Star("TwoStar", 0, 366, 292), Star("ThreeStar", 230, 341, 222)];

    static SceneObject Star(string name, float x, float y, float size) => new(name, At(x, y, size, size))
    {
        new Animator(star) { InRealTime = true },
        new SceneObject("Shadow", Place.All(size * 0.2f))
        {
            new RoundedBox
            {
                Radius = RoundedBox.Round, Colour = Colour.Clear, Shadow = Relief.control.shadow with { Drop = size * 0.12f },
                CatchesPointer = false,
            },
        },
        Look("Open", "star-large-lost", isOn: true), Look("Won", "star-large", isOn: false),
    };

    static SceneObject Look(string name, string picture, bool isOn)
    {
        var look = Marks.Icon(Place.All(), picture);
        (look.Name, look.Active) = (name, isOn);
        return look;
    }

    /// <summary>A page that covers the card below its stars.</summary>
    public static SceneObject Page(string name, params ReadOnlySpan<SceneObject> parts)
    {
        var made = new SceneObject(name, At(0, -down, width, height))
        {
            new Animator(page) { InRealTime = true }, new CanvasGroup(), Panels.Sheet(Panels.cardRadius),
        };
        foreach (var part in parts) made.Add(part);
        made.Active = false;
        return made;
    }

    public static SceneObject Badge(float x, float y) => new("New", At(x, y, 170, 72))
    {
        new Animator(page) { InRealTime = true }, new CanvasGroup(), new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.ember },
        new SceneObject("Words", Place.All(12)) { Lettering.Name("RESULT/NEW", Lettering.button, Palette.paper) },
    };

    public static SceneObject Line(Label words, float y, float height = 90) => new("Words", At(0, y, width - 2 * Panels.largeInset, height))
    {
        words,
    };
}
