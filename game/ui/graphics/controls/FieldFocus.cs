namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Lets a text field glow while it has the keyboard. With a <see cref="UINavigable"/> beside it keys and gamepads get there, too, and write
/// after a press. It also puts the text on the side where the player's language begins.
/// </summary>
public sealed class FieldFocus : Component, IReadable
{
    public InputField field = null!;
    public Look look = null!;

    UINavigable? way;
    bool hadFocus;

    protected override void OnCreate()
    {
        way = Get<UINavigable>();
        if (way is not null) way.clicked += field.Focus;
    }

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
        var hasFocus = field.IsFocused || way is { hasFocus: true };
        if (hasFocus == hadFocus) return;
        hadFocus = hasFocus;
        look.state = hadFocus ? ControlState.Focus : ControlState.Rest;
    }
}
