namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the value of its row as a switch.</summary>
public sealed class BoolWidget_ToggleButtonDecorator : BoolWidgetDecorator
{
    public SwitchLook look = null!;

    protected override void Show(bool value) => look.isOn = value;
}
