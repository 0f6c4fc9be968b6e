namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the keys that do something, as they are set now.</summary>
public sealed class KeyCaps : Component
{
    const float height = 60, side = 22, edge = 7;

    /// <summary>
    /// The actions whose keys are shown: one action with all its keys, the first and the last of several in a row, or three with a key
    /// each. None stands for the right mouse button, which sends squads whatever is set.
    /// </summary>
    public string[] actions = [];

    protected override void OnEnable()
    {
        Object.DestroyChildren();
        var caps = actions.Select(NamesOf).ToArray();
        if (caps.Length == 0) Add("Right", Marks.Mark(new() { SizeDelta = new(44) }, "mouse-right"));
        else if (caps.Length == 2) Add($"{caps[0][0]} – {caps[1][0]}");
        else
            foreach (var name in caps.Length == 1 ? caps[0] : caps.Select(static names => names[0])) Add(name);
    }

    /// <summary>Names of an action's keys. An action with two directions has a key for each.</summary>
    static string[] NamesOf(string action)
    {
        var map = InputPlayer.Get(0).Maps.First(static m => m.Controller == ControllerKind.Keyboard);
        var bindings = map.Where(b => b.Action.Name == action).ToArray();
        var directions = bindings.DistinctBy(static b => b.Pole).OrderBy(static b => b.Pole);
        var shown = directions.Select(static b => KeyDisplayNames.Get(b.Control)).ToArray();
        return shown.Length > 0 ? shown : ["–"];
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
