namespace Qel.UISystem;

/// <summary>A control that keys and gamepads can put the focus on.</summary>
public interface IUINavigable
{
    /// <summary>The control's place tells which others lie to its left, above it and so on.</summary>
    Transform transform { get; }

    /// <summary>Whether the control can take the focus now.</summary>
    bool isNavigable { get; }

    bool hasFocus { get; }

    /// <summary>Whether a held stick may move the focus on from here; otherwise it has to be let go first.</summary>
    bool allowRepeatNavigation { get; }

    AudioEventReference focusSound { get; set; }

    AudioEventReference selectSound { get; set; }

    event Action? clicked;

    event Action<bool>? focusChanged;

    /// <summary>Heard when the control itself made use of a direction.</summary>
    event Action<Vector2>? navigationConsumed;

    /// <param name="previous">The control that had the focus until now.</param>
    void SetFocus(bool focused, IUINavigable? previous);

    /// <summary>Called by the submit action while the control has the focus.</summary>
    void Click();

    /// <summary>True if the control uses the direction itself, as a slider does, so that the focus stays.</summary>
    bool ConsumeNavigation(Vector2 direction);
}
