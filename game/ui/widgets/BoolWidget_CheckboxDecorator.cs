namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the value of its row as a tick, which is there or not.</summary>
public sealed class BoolWidget_CheckboxDecorator : Component, Widget.IWidgetInit
{
    public BoolWidget widget = null!;
    public SceneObject checkmark = null!;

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

    void Show(bool value) => checkmark.Active = value;
}
