using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>Writes what the game's classes tell developers into a corner, the newest last. Each message fades at its end.</summary>
public sealed class OnScreenDebugMessageDisplay : Component
{
    const float letters = 26, line = 38, width = 1040, fadeSeconds = 1;

    readonly OnScreenDebugMessageManager manager = new();
    readonly List<OnScreenDebugMessageManager.Message> shown = [];
    readonly RoundedBox background = new() { Colour = Palette.ink.WithAlpha(0.6f), Radius = 12, CatchesPointer = false };
    Rows<Label> lines = null!;

    public static SceneObject Build()
    {
        var display = new OnScreenDebugMessageDisplay();
        var view = new SceneObject("Messages", new RectTransform
        {
            AnchorMin = Vector2.One, AnchorMax = Vector2.One, Pivot = Vector2.One, AnchoredPosition = new(-24, -156),
        })
        {
            display.manager, display, display.background,
            new ColumnLayout { Padding = new(16, 8, 16, 8), Alignment = Vector2.One }, new SizeFitter(),
        };
        display.lines = new(view, MakeLine);
        return view;
    }

    static Label MakeLine()
    {
        var words = Lettering.Plain(default, letters, alignment: TextAlignment.MiddleRight);
        _ = new SceneObject("Message", Place.At(0, 0, width, line)) { words };
        return words;
    }

    protected override void OnUpdate()
    {
        manager.CopyTo(shown);
        background.Enabled = shown.Count > 0;
        var number = 0;
        lines.Show(shown, _ => number++, static (line, message) =>
        {
            line.Value = $"{message.group.Name}: {message.text}";
            line.Colour = message.colour.WithAlpha(Math.Min((float)(message.end - Time.RealNow) / fadeSeconds, 1));
        });
    }
}
