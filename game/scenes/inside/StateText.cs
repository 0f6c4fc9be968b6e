using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>For developers: names the states that are active, each with a dash for all that it hangs below.</summary>
public sealed class StateText : Component, IStackObserver
{
    readonly Label label = Lettering.Plain(Words.Plain(""), 28, Palette.paper, TextAlignment.LowerLeft);

    public static SceneObject Build()
    {
        var text = new StateText();
        var rate = Lettering.Plain(default, 28, Palette.paper);
        return new("States", Place.AtBottomRight(24, 220, 330, 640))
        {
            text, text.label, new TextOutline { Width = 5, Colour = Palette.ink },
            new SceneObject("Frames a second", Place.AtBottomRight(0, -60, 130, 40))
            {
                new FrameRate { text = rate }, rate, new TextOutline { Width = 5, Colour = Palette.ink },
            },
        };
    }

    protected override void OnEnable() => Refresh();

    public void OnStackChanged(Stack stack)
    {
        if (Object.ActiveInScene) Refresh();
    }

    void Refresh() => label.words = Words.Plain(string.Join('\n', Scenes.Every<State>().Select(static state => Line(state.Object))));

    static string Line(SceneObject state)
    {
        var depth = 0;
        for (var above = state.Parent; above is not null; above = above.Parent) depth++;
        return new string('-', depth) + state.Name;
    }
}
