namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a line to write in glow while it has the keyboard.</summary>
public sealed class FieldFocus : Component
{
    public InputField field = null!;
    public Look look = null!;

    protected override void OnUpdate() => look.state = field.IsFocused ? ControlState.Focus : ControlState.Rest;
}
