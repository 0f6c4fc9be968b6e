namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a line to write in glow while it has the keyboard.</summary>
public sealed class FieldFocus : Component
{
    public InputField field = null!;
    public Look look = null!;

    bool hadFocus;

    protected override void OnUpdate()
    {
        if (field.IsFocused == hadFocus) return;
        hadFocus = field.IsFocused;
        look.state = hadFocus ? ControlState.Focus : ControlState.Rest;
    }
}
