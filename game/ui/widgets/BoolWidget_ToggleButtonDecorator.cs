namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the value of its row as a switch.</summary>
public sealed class BoolWidget_ToggleButtonDecorator : Component, Widget.IWidgetInit
{
    public BoolWidget widget = null!;
    public SwitchLook look = null!;

    public void OnWidgetInit(Widget widget)
    {
        this.widget.ValueChanged += Show;
        this.widget.Refreshed += Show;
        Show(this.widget.Value);
    }

    protected override void OnDestroy()
    {
        widget.ValueChanged -= Show;
        widget.Refreshed -= Show;
    }

    void Show(bool value) => look.isOn = value;
}
