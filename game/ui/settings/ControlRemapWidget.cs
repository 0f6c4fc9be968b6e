namespace Varnhold.Skerrywar.UI;

/// <summary>The cap of a key. A press on it asks for another key.</summary>
public sealed class ControlRemapWidget : Widget
{
    public const float height = 60;

    /// <summary>Least width of the room beside the letters, both sides together.</summary>
    const float side = 36;

    static readonly AudioEventReference selected = "UI/Menu/KeyValueSelection", assigned = "UI/Menu/KeyValueAssignment",
        taken = "UI/Menu/KeyValueFail", refused = "UI/Menu/KeyValueHardFail";

    public string action = "";
    public Pole pole;

    readonly Label keyName = Lettering.Name(default, 32);
    readonly ControlLook look = new() { relief = new(4, 7, default) };
    readonly RoundedBox clash = new()
    {
        Radius = RoundedBox.Round, Colour = Colour.Clear, Line = 7, LineColour = Palette.ember, CatchesPointer = false,
    };
    readonly LayoutElement size = new();

    int startedInFrame;

    /// <summary>The key that the cap shows.</summary>
    public Binding? binding { get; private set; }

    /// <summary>Whether the next key that is pressed becomes this one.</summary>
    public bool isListening { get; private set; }

    /// <summary>Told when the cap begins and ends to wait for a key.</summary>
    public event Action<bool>? listeningChanged;

    /// <summary>Told about a key that something else has too, or that can't be had.</summary>
    public event Action<Binding>? conflicted;

    /// <summary>Told when another key was chosen.</summary>
    public event Action? bindingAssigned;

    public static ControlRemapWidget Build(string action, Pole pole)
    {
        var cap = new ControlRemapWidget { action = action, pole = pole };
        cap.keyName.BestFit = false;
        // The area to press is no larger than the cap, since the next one is near
        var control = Controls.Control(pole == Pole.Positive ? action : action + " back", new RectTransform { SizeDelta = new(120) },
            cap.look, cap.HandleClick, new SceneObject("Name", Place.All()) { cap.keyName });
        control.Add(cap);
        control.Add(cap.size);
        control.Add(new SceneObject("Clash", Place.All(-3)) { cap.clash });
        return cap;
    }

    public override void Refresh()
    {
        var player = InputPlayer.Get(0);
        binding = KeyAssignmentHelpers.FindKeyboardBinding(player, action, pole);
        var hasConflict = binding is not null
            && KeyAssignmentHelpers.CheckConflicts(player, binding, out _) != AssignmentConflict.None;
        clash.Object.Active = hasConflict;
        keyName.Colour = hasConflict ? Palette.ember : Palette.ink;
        keyName.words = isListening ? "CONTROLS/KEYBOARD/LISTENING"
            : Words.Plain(binding is null ? "–" : KeyDisplayNames.Get(binding.Control));
        size.PreferredSize = new(Math.Max(height, keyName.PreferredWidth + side), height);
    }

    void HandleClick()
    {
        if (binding is null) UiSounds.Post(UiSounds.error);
        else if (!isListening) StartListening();
    }

    void StartListening()
    {
        UiSounds.Post(selected);
        startedInFrame = Time.Frame;
        Listen(true);
    }

    void Listen(bool on)
    {
        // Whoever pulls out his gamepad may have nothing else at hand that ends it
        if (on) InputHelpers.AddJoystickDisconnectedListener(GiveUp);
        else InputHelpers.RemoveJoystickDisconnectedListener(GiveUp);
        isListening = Get<UIClickable>()!.selected = on;
        Refresh();
        listeningChanged?.Invoke(on);
    }

    protected override void OnDisable()
    {
        if (isListening) Listen(false);
    }

    protected override void OnUpdate()
    {
        if (!isListening || Time.Frame == startedInFrame) return;    // the press that chose the cap is no answer
        if (Controllers.Keyboard[Key.Escape].Pressed || Controllers.Mouse.FirstPressed is not null || Controllers.Touches.Count > 0
            || Controllers.Gamepads.Any(static pad => pad.FirstPressed is not null))
            GiveUp();
        else if (KeyAssignmentHelpers.PollKeyAssignment(binding!) is { } wanted) Assign(wanted);
    }

    void GiveUp()
    {
        UiSounds.Post(UiSounds.back);
        Listen(false);
    }

    void Assign(Binding wanted)
    {
        var conflict = KeyAssignmentHelpers.CheckConflicts(InputPlayer.Get(0), wanted, out var other);
        if (other is not null) conflicted?.Invoke(other);
        if (conflict == AssignmentConflict.Hard)
        {
            UiSounds.Post(refused);
            look.Refuse();
            return;
        }
        UiSounds.Post(conflict == AssignmentConflict.Soft ? taken : assigned);
        if (wanted.Control != binding!.Control)
        {
            binding.Map.Replace(binding, wanted);
            Profile.SaveControllerMaps(0);
            bindingAssigned?.Invoke();
        }
        Listen(false);
    }
}
