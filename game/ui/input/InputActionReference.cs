using Qel.Utilities;

namespace Qel.Input;

/// <summary>Something that players do, in a field: <c>readonly InputActionReference pause = "Pause";</c></summary>
public sealed class InputActionReference(string name) : LookupReference(name)
{
    protected override int Lookup() => InputAction.Find(name)?.Id ?? throw new KeyNotFoundException($"No input map mentions an action \"{name}\"");

    public static implicit operator InputActionReference(string name) => new(name);
}
