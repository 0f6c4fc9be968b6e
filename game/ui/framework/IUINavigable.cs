namespace Qel.UISystem;

/// <summary>A control that keys and gamepads can put the focus on.</summary>
public interface IUINavigable
{
    /// <summary>Where it stands tells which control lies to its left, above it and so on.</summary>
    Transform transform { get; }

    /// <summary>It can take the focus now.</summary>
    bool isNavigable { get; }

    bool hasFocus { get; }

    /// <summary>A held stick may go on from here; otherwise it has to be let go first.</summary>
    bool allowRepeatNavigation { get; }

    AudioEventReference focusSound { get; set; }

    AudioEventReference selectSound { get; set; }

    event Action? clicked;

    event Action<bool>? focusChanged;

    /// <summary>The control itself made use of a direction.</summary>
    event Action<Vector2>? navigationConsumed;

    /// <param name="previous">Who had the focus until now.</param>
    void SetFocus(bool focused, IUINavigable? previous);

    /// <summary>The submit action, while it has the focus.</summary>
    void Click();

    /// <summary>True if the control uses the direction itself, as a slider does, so that the focus stays.</summary>
    bool ConsumeNavigation(Vector2 direction);
}
