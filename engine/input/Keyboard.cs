namespace Engine;

public sealed class Keyboard() : Controller(ControllerKind.Keyboard, "Keyboard", Keys)
{
    internal const int Keys = 512;

    public ButtonState this[Key key] => State(key);

    /// <summary>Which of these keys are held, on either side.</summary>
    public Modifiers Modifiers =>
        Either(Key.LeftShift, Key.RightShift, Modifiers.Shift)
        | Either(Key.LeftControl, Key.RightControl, Modifiers.Control)
        | Either(Key.LeftAlt, Key.RightAlt, Modifiers.Alt);

    private protected override bool IsSilent => Typing.IsOn;

    Modifiers Either(Key left, Key right, Modifiers modifier) => IsHeld((int)left) || IsHeld((int)right) ? modifier : Modifiers.None;
}
