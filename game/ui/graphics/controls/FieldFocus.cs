namespace Varnhold.Skerrywar.UI;

/// <summary>Lets a text field glow while it has the keyboard, and puts its text on the side where the player's language begins.</summary>
public sealed class FieldFocus : Component, IReadable
{
    public InputField field = null!;
    public Look look = null!;

    bool hadFocus;

    protected override void OnEnable() => KeepReadable();

    public void KeepReadable()
    {
        Mirror.TurnBack(field);
        var isTurned = field.Transform.LocalScale.X < 0;
        field.Text.Direction = isTurned ? TextDirection.RightToLeft : default;
        if (field.Placeholder is { } hint) hint.Alignment = isTurned ? TextAlignment.MiddleRight : TextAlignment.MiddleLeft;
    }

    protected override void OnUpdate()
    {
        if (field.IsFocused == hadFocus) return;
        hadFocus = field.IsFocused;
        look.state = hadFocus ? ControlState.Focus : ControlState.Rest;
    }
}
