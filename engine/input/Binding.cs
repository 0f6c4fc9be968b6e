namespace Engine;

/// <summary>The direction of an action; a button has only the positive one.</summary>
public enum Pole { Positive, Negative }

/// <summary>A control that does an action. To change one: <c>binding.Map.Replace(binding, binding with { Control = key })</c>.</summary>
/// <param name="Pole">Which way the control drives the action. A whole axis drives it
/// both ways, and is turned round on the negative pole.</param>
/// <param name="Modifiers">Keys that must be held with it.</param>
public sealed record Binding(InputMap Map, InputAction Action, InputControl Control,
    Pole Pole = Pole.Positive, Modifiers Modifiers = Modifiers.None)
{
    internal bool Fits(Modifiers held) => (held & Modifiers) == Modifiers;

    /// <summary>Whether this binding goes before another one of the same control: it asks for more modifiers, and they are held.</summary>
    internal bool Outdoes(Binding other, Modifiers held) =>
        Control.Overlaps(other.Control) && Modifiers != other.Modifiers && other.Fits(Modifiers) && Fits(held);
}
