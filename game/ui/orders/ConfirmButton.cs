namespace Varnhold.Skerrywar;

/// <summary>
/// A button that has to be pressed twice. Only one thing in the game waits for its second press at a time, and a press beside it calls it
/// off.
/// </summary>
public class ConfirmButton : Component, IslandGameplayManager.IAwake
{
    static readonly AudioEventReference askSound = "UI/ConfirmButtonAsk", confirmSound = "UI/ConfirmButtonConfirm";
    static Component? current;

    /// <summary>Whether the button can be armed. One that is armed can always be confirmed.</summary>
    public bool interactable = true;

    /// <summary>Seen while the button waits for the second press.</summary>
    public SceneObject? askMarker;

    /// <summary>The one that waits for an answer: a button, or anything else that must be alone in it.</summary>
    public static Component? Current => current.Alive();

    public bool IsCurrent => Current == this;

    public static void SetCurrent(Component? value)
    {
        var before = Current;
        if (before == value) return;
        current = value;
        (before as ConfirmButton)?.Disarm();
        (value as ConfirmButton)?.Arm();
    }

    protected virtual void Confirm() => UiSounds.Post(confirmSound);

    protected virtual void Disarm()
    {
        if (askMarker is not null) askMarker.Active = false;
    }

    protected virtual void Arm()
    {
        UiSounds.Post(askSound);
        if (askMarker is not null) askMarker.Active = true;
    }

    protected override void OnCreate()
    {
        if (Get<UIPointerReceiver>() is { } receiver) receiver.click += (_, _) => Press();
        else LoggerHelper.Warning($"{Name} needs a pointer receiver");
    }

    public void OnAwake(IslandGameplayManager manager) => manager.pointerRationalizer.Click += (_, _) => CallOff();

    protected override void OnEnable()
    {
        if (askMarker is not null) askMarker.Active = false;
    }

    protected override void OnDisable() => CallOff();

    void CallOff()
    {
        if (IsCurrent) SetCurrent(null);
    }

    public void Press()
    {
        if (IsCurrent)
        {
            Confirm();
            SetCurrent(null);
        }
        else if (interactable) SetCurrent(this);
    }
}
