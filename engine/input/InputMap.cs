using System.Xml.Linq;

namespace Engine;

/// <summary>What the controls of one kind of device do. Written as a list:</summary>
/// <example><code>
/// new InputMap(ControllerKind.Keyboard, "Battle")
/// {
///     { "Pause", Key.P },
///     { "Screenshot", Key.F12, Modifiers.Shift },
///     { "CameraYaw", Key.Q, Key.E },              // negative, positive
/// }
/// </code></example>
/// <param name="category">What the map is for.</param>
/// <param name="layout">Which of several maps for the same thing it is.</param>
/// <param name="enabled">Whether the map's bindings count from the start.</param>
public sealed class InputMap(ControllerKind controller, string category = "Default", string layout = "Default", bool enabled = true)
    : IEnumerable<Binding>
{
    readonly List<Binding> bindings = [];
    Binding[] defaults = [];

    public ControllerKind Controller => controller;

    public string Category => category;

    public string Layout => layout;

    /// <summary>Switching a map on does not press what is held already; that starts with its next press.</summary>
    public bool Enabled { get; set; } = enabled;

    /// <summary>The player changed a binding: time to store it. Loading does not count.</summary>
    public event Action? Changed;

    public List<Binding>.Enumerator GetEnumerator() => bindings.GetEnumerator();

    IEnumerator<Binding> IEnumerable<Binding>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>An action that nothing does until the player chooses a control.</summary>
    public void Add(string action) => InputAction.Mention(action);

    public void Add(string action, InputControl control, Modifiers modifiers = Modifiers.None) =>
        Add(action, control, Pole.Positive, modifiers);

    public void Add(string action, InputControl negative, InputControl positive)
    {
        Add(action, negative, Pole.Negative, Modifiers.None);
        Add(action, positive, Pole.Positive, Modifiers.None);
    }

    void Add(string action, InputControl control, Pole pole, Modifiers modifiers)
    {
        if (control.Kind != controller) throw new ArgumentException($"{control} does not belong in a map for a {controller}");
        var mentioned = InputAction.Mention(action);
        mentioned.IsAxis |= pole == Pole.Negative || control.Range == AxisRange.Full;
        bindings.Add(new(this, mentioned, control, pole, modifiers));
        Changed?.Invoke();
    }

    /// <summary>Puts a changed binding in the place of the old one.</summary>
    public void Replace(Binding old, Binding changed)
    {
        var i = bindings.IndexOf(old);
        if (i < 0) throw new ArgumentException($"The map has no such binding of {old.Action.Name}");
        bindings[i] = changed with { Map = this };
        Changed?.Invoke();
    }

    public void Remove(Binding binding)
    {
        bindings.Remove(binding);
        Changed?.Invoke();
    }

    public void RestoreDefaults()
    {
        TakeDefaults();
        Changed?.Invoke();
    }

    /// <summary>A map of the player's own, whose defaults are the bindings of this one.</summary>
    internal InputMap Copy()
    {
        var copy = new InputMap(controller, category, layout, Enabled);
        copy.defaults = [.. bindings.Select(b => b with { Map = copy })];
        copy.TakeDefaults();
        return copy;
    }

    /// <summary>
    /// The map as it is stored: only what the player changed, as later versions may bring new actions and better defaults for the others.
    /// </summary>
    public string ToXml()
    {
        var map = new XElement("map", new XAttribute("controller", controller),
            new XAttribute("category", category), new XAttribute("layout", layout));
        foreach (var action in defaults.Concat(bindings).Select(b => b.Action).Distinct())
        {
            var own = bindings.Where(b => b.Action == action);
            if (own.SequenceEqual(defaults.Where(b => b.Action == action))) continue;
            map.Add(new XElement("action", new XAttribute("name", action.Name), own.Select(b => new XElement("bind",
                new XAttribute("control", b.Control),
                b.Pole == Pole.Negative ? new XAttribute("pole", b.Pole) : null,
                b.Modifiers != Modifiers.None ? new XAttribute("modifiers", b.Modifiers) : null))));
        }
        return map.ToString();
    }

    internal bool IsMeantBy(XElement stored) =>
        stored.Name == "map" && (string?)stored.Attribute("controller") == controller.ToString()
        && (string?)stored.Attribute("category") == category && (string?)stored.Attribute("layout") == layout;

    /// <summary>The defaults with the stored changes. An action whose entry makes no sense keeps its defaults.</summary>
    internal void Load(XElement stored)
    {
        TakeDefaults();
        var skipped = new List<string>();
        foreach (var entry in stored.Elements())
        {
            var name = (string?)entry.Attribute("name") ?? entry.Name.ToString();
            var changed = InputAction.Find(name) is { } action ? entry.Elements().Select(e => Read(action, e)).ToList() : [null];
            if (changed.Contains(null))
            {
                skipped.Add(name);
                continue;
            }
            bindings.RemoveAll(b => b.Action.Name == name);
            bindings.AddRange(changed!);
        }
        if (skipped.Count > 0) Log.Warning($"Some stored controls make no sense, so the usual ones hold: {string.Join(", ", skipped)}");
    }

    void TakeDefaults()
    {
        bindings.Clear();
        bindings.AddRange(defaults);
    }

    Binding? Read(InputAction action, XElement entry)
    {
        if (InputControl.Parse(controller, (string?)entry.Attribute("control") ?? "") is not { } control
            || !Enum.TryParse((string?)entry.Attribute("pole") ?? nameof(Pole.Positive), out Pole pole)
            || !Enum.TryParse((string?)entry.Attribute("modifiers") ?? nameof(Modifiers.None), out Modifiers modifiers)) return null;
        return new(this, action, control, pole, modifiers);
    }
}
