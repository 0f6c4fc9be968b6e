namespace Varnhold.Skerrywar.UI;

/// <summary>Who and what made this game. The names rise over the sea until the last has gone, or until the player presses anything.</summary>
public sealed class CreditsUI : UIScreen
{
    /// <summary>Units a second.</summary>
    public const float scrollSpeed = 45;

    /// <summary>Height of the sheet that the names rise over, and how much of it they fill when they start.</summary>
    const float height = 1080, start = 0.6f;

    static readonly (Words title, string[] names)[] groups =
    [
        ("CREDITS/DESIGN", []),
        ("CREDITS/CODE",
            [".NET", "SDL", "Silk.NET", "SkiaSharp", "HarfBuzz", "Svg.Skia", "Jitter", "Protocol Buffers", "SQLite", "Npgsql"]),
        ("CREDITS/ART", ["Vollkorn", "Noto Serif", "Noto Naskh Arabic"]),
        ("CREDITS/SOUND", []),
    ];

    readonly RectTransform content = new()
    {
        AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1), SizeDelta = new(1000, 0),
    };

    public static SceneObject Build()
    {
        var menu = new CreditsUI { _wantsBackButton = false };
        var lines = new SceneObject("Lines", menu.content)
        {
            new ColumnLayout { StretchesWidth = true }, new SizeFitter { FitsWidth = false },
            Line("CREDITS/TITLE", 130, Lettering.title, isTitle: true),
        };
        foreach (var (title, names) in groups)
        {
            lines.Add(Line(title, 130, 50, isTitle: true));
            lines.Add(Line("CREDITS/CREW", 60, Lettering.text));
            foreach (var name in names) lines.Add(Line(Words.Plain(name), 60, Lettering.text));
        }
        lines.Add(Line("CREDITS/THANKS", 220, 50, isTitle: true));
        var anywhere = new UIClickable { allowHoverAudio = false };
        anywhere.onClickEvent.Bind(menu, static m => m.CloseMenu());
        var sea = Panels.Sea(Place.Beyond());
        sea.Add(new UIPointerReceiver());
        sea.Add(new UINavigable());    // so that keys and gamepads end them too
        sea.Add(anywhere);
        return Screens.Open("Credits", Place.All(), menu, sea, new("Sheet", Place.Sheet()) { lines });
    }

    static SceneObject Line(Words words, float height, float size, bool isTitle = false)
    {
        var text = isTitle
            ? Lettering.Name(words, size, alignment: TextAlignment.LowerCentre)
            : Lettering.Plain(words, size, Palette.softInk, TextAlignment.MiddleCentre);
        return new("Line", new RectTransform { SizeDelta = new(1000, height) })
        {
            text, new LayoutElement { PreferredSize = new(-1, height) },
        };
    }

    public override void OpenMenu()
    {
        content.AnchoredPosition = new(0, -height * (1 - start));
        base.OpenMenu();
        SetFocus(GetDefaultFocus());    // the first press already ends them
    }

    protected override void OnUpdate()
    {
        if (!isOpen) return;
        // A paused battle doesn't hold them up
        content.AnchoredPosition += new Vector2(0, scrollSpeed * Time.RealDelta);
        if (content.AnchoredPosition.Y > content.Size.Y) CloseMenu();
    }
}
