using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Somebody who plays: with keyboard and mouse, if it is the first one, and with the gamepads given to them.</summary>
public sealed class InputPlayer
{
    static readonly List<InputPlayer> players = [];

    readonly List<ActionState> actions = [];
    readonly List<InputMap> maps = [];
    Controller? lastController;

    InputPlayer(int id)
    {
        Id = id;
        foreach (var map in DefaultMaps) maps.Add(map.Copy());
    }

    /// <summary>What a game's controls do until the player changes them.</summary>
    public static IReadOnlyList<InputMap> DefaultMaps
    {
        get;
        set => field = players.Count == 0 ? value : throw new InvalidOperationException("The players already have their maps");
    } = [];

    public int Id { get; }

    /// <summary>The player's own copies of <see cref="DefaultMaps"/>. All gamepads share theirs.</summary>
    public IReadOnlyList<InputMap> Maps => maps;

    public ActionState this[int action]
    {
        get
        {
            while (actions.Count <= action) actions.Add(new(InputAction.All[actions.Count]));
            return actions[action];
        }
    }

    public ActionState this[string action] =>
        this[InputAction.Find(action)?.Id ?? throw new KeyNotFoundException($"No input map mentions an action \"{action}\"")];

    /// <summary>The device that this player used last; null before the first use.</summary>
    public Controller? LastController
    {
        get
        {
            Controller? last = null;
            if (Id == 0) last = Controllers.Keyboard.LastUse > Controllers.Mouse.LastUse ? Controllers.Keyboard : Controllers.Mouse;
            foreach (var pad in Controllers.gamepads)
                if (pad.Player == this && (last is null || pad.LastUse > last.LastUse)) last = pad;
            return last?.LastUse > 0 ? last : null;
        }
    }

    /// <summary>The player uses another device than before. Told before any update.</summary>
    public event Action<Controller?>? LastControllerChanged;

    /// <summary>The player was given a gamepad.</summary>
    public event Action<Gamepad>? GamepadAdded;

    /// <summary>The player with a number, from 0.</summary>
    public static InputPlayer Get(int id)
    {
        while (players.Count <= id) players.Add(new(players.Count));
        return players[id];
    }

    public Vector2 Axes(int x, int y) => new(this[x].Value, this[y].Value);

    /// <summary>All other bindings in enabled maps that the control of this one would set off.</summary>
    public IEnumerable<Binding> Conflicts(Binding binding) =>
        maps.Where(m => m.Enabled).SelectMany(m => m)
            .Where(b => b != binding && b.Control.Overlaps(binding.Control) && b.Modifiers == binding.Modifiers);

    /// <summary>Gives up the player's changes. Which maps are enabled stays.</summary>
    public void RestoreDefaults(ControllerKind kind)
    {
        foreach (var map in maps)
            if (map.Controller == kind) map.RestoreDefaults();
    }

    /// <summary>Takes over what <see cref="InputMap.ToXml"/> stored. False, with a line in the log, if that is of no use here.</summary>
    public bool LoadMap(string xml)
    {
        try
        {
            var stored = XElement.Parse(xml);
            if (maps.Find(m => m.IsMeantBy(stored)) is { } map)
            {
                map.Load(stored);
                return true;
            }
            Log.Warning($"There is no map for some stored controls, so they are left out: {stored.FirstAttribute}");
        }
        catch (XmlException e) { Log.Warning($"Stored controls can't be read, so they are left out: {e.Message}"); }
        return false;
    }

    internal void RaiseGamepadAdded(Gamepad pad) => GamepadAdded?.Invoke(pad);

    internal static void UpdateAll()
    {
        foreach (var player in players) player.Update();
        // The states of all players are up to date before the first handler asks for one.
        for (var i = 0; i < players.Count; i++) players[i].Raise();
    }

    internal static void Reset()
    {
        players.Clear();
        DefaultMaps = [];
    }

    void Update()
    {
        if (actions.Count < InputAction.All.Count) _ = this[InputAction.All.Count - 1];
        foreach (var action in actions) action.Begin();
        var held = Controllers.Keyboard.Modifiers;
        foreach (var map in maps)
        {
            if (!map.Enabled) continue;
            foreach (var binding in map)
                if (binding.Fits(held) && !(held != Modifiers.None && IsOutdone(binding, held))) Take(binding);
        }
        foreach (var action in actions) action.Settle();
    }

    void Take(Binding binding)
    {
        var action = actions[binding.Action.Id];
        switch (binding.Control.Kind)
        {
            case ControllerKind.Keyboard when Id == 0: action.Take(binding, Controllers.Keyboard); break;
            case ControllerKind.Mouse when Id == 0: action.Take(binding, Controllers.Mouse); break;
            case ControllerKind.Joystick:
                foreach (var pad in Controllers.gamepads)
                    if (pad.Player == this) action.Take(binding, pad);
                break;
        }
    }

    bool IsOutdone(Binding binding, Modifiers held)
    {
        foreach (var map in maps)
        {
            if (!map.Enabled) continue;
            foreach (var other in map)
                if (other.Outdoes(binding, held)) return true;
        }
        return false;
    }

    void Raise()
    {
        if (LastController != lastController)
        {
            lastController = LastController;
            try { LastControllerChanged?.Invoke(lastController); }
            catch (Exception e) { Log.Exception(e, nameof(LastControllerChanged)); }
        }
        for (var i = 0; i < actions.Count; i++) actions[i].Raise();
    }
}
