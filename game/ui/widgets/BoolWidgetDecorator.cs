namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the value of its row in a look of its own.</summary>
public abstract class BoolWidgetDecorator : Component, Widget.IWidgetInit
{
    public BoolWidget widget = null!;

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

    protected abstract void Show(bool value);
}
