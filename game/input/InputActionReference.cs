using Qel.Utilities;

namespace Qel.Input;

/// <summary>Something that players do, in a field: <c>readonly InputActionReference pause = "Pause";</c></summary>
public sealed class InputActionReference(string name) : LookupReference(name)
{
    protected override int Lookup() => InputAction.Mention(name).Id;

    public static implicit operator InputActionReference(string name) => new(name);
}
