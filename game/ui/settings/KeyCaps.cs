namespace Varnhold.Skerrywar.UI;

/// <summary>Shows keys that always do the same, one for each of some actions.</summary>
public sealed class KeyCaps : Component
{
    const float height = 60, side = 22, edge = 7;

    /// <summary>The actions. None stands for the right mouse button, which sends squads.</summary>
    public string[] actions = [];

    protected override void OnEnable()
    {
        Object.DestroyChildren();
        if (actions.Length == 0) Add("Right", Marks.Mark(new() { SizeDelta = new(44) }, "mouse-right"));
        foreach (var action in actions)
            if (KeyAssignmentHelpers.FindKeyboardBinding(InputPlayer.Get(0), action, Pole.Positive) is { } binding)
                Add(KeyDisplayNames.Get(binding.Control));
    }

    void Add(string name)
    {
        var words = Lettering.Name(Words.Plain(name), 32);
        words.BestFit = false;
        Add(name, new SceneObject("Name", new RectTransform()) { words });
    }

    void Add(string name, SceneObject sign) =>
        Object.Add(new SceneObject(name, new RectTransform())
        {
            new RoundedBox { Radius = height / 2, Colour = Palette.paper, Line = 4, LineColour = Palette.ink, Edge = edge },
            new LayoutElement { MinSize = new(height, -1), PreferredSize = new(-1, height) },
            new RowLayout { Padding = new(side, 0, side, 0), Alignment = new(0.5f, 0.5f) },
            sign,
        });
}
