namespace Varnhold.Skerrywar.UI;

/// <summary>Who and what made this game. The names rise from below until the last has gone.</summary>
public sealed class CreditsRoll : Component
{
    /// <summary>Units a second.</summary>
    public const float scrollSpeed = 45;

    static readonly (Words title, string[] names)[] groups =
    [
        ("CREDITS/DESIGN", []),
        ("CREDITS/CODE",
            [".NET", "SDL", "Silk.NET", "SkiaSharp", "HarfBuzz", "Svg.Skia", "Jitter", "Protocol Buffers", "SQLite", "Npgsql"]),
        ("CREDITS/ART", ["Vollkorn", "Noto Serif", "Noto Naskh Arabic"]),
        ("CREDITS/SOUND", []),
    ];

    /// <summary>Told when the last name has left the sheet.</summary>
    [NotCloned] public Action finished = static () => { };

    RectTransform lines => (RectTransform)Transform;

    /// <summary>The names over a sheet, which is as high as they have room.</summary>
    public static SceneObject Build(float width, out CreditsRoll roll)
    {
        roll = new();
        var lines = new SceneObject("Lines", new RectTransform
        {
            AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1), SizeDelta = new(width, 0),
        })
        {
            roll, new ColumnLayout { StretchesWidth = true }, new SizeFitter { FitsWidth = false },
            Line("CREDITS/TITLE", 130, Lettering.title, isTitle: true),
        };
        foreach (var (title, names) in groups)
        {
            lines.Add(Line(title, 130, 50, isTitle: true));
            lines.Add(Line("CREDITS/CREW", 60, Lettering.text));
            foreach (var name in names) lines.Add(Line(Words.Plain(name), 60, Lettering.text));
        }
        lines.Add(Line("CREDITS/THANKS", 220, 50, isTitle: true));
        return lines;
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

    /// <param name="start">How much of the sheet the names fill when they start.</param>
    public void PlayCredits(float start)
    {
        lines.AnchoredPosition = new(0, -((RectTransform)Object.Parent!.Transform).Rect.Height * (1 - start));
        Enabled = true;
    }

    protected override void OnUpdate()
    {
        // A paused battle doesn't hold them up
        lines.AnchoredPosition += new Vector2(0, scrollSpeed * Time.RealDelta);
        if (lines.AnchoredPosition.Y <= lines.Size.Y) return;
        Enabled = false;
        finished();
    }
}
