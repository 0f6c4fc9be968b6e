namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the number of its row on a scale, along which it can be pulled.</summary>
public sealed class IntWidget_SliderDecorator : Component, Widget.IWidgetInit
{
    public IntWidget widget = null!;
    public Slider slider = null!;
    public ScaleBar bar = null!;

    public void OnWidgetInit(Widget widget)
    {
        this.widget.ValueChanged += Show;
        this.widget.Refreshed += Show;
        slider.Changed += Pull;
    }

    protected override void OnDestroy()
    {
        widget.ValueChanged -= Show;
        widget.Refreshed -= Show;
        slider.Changed -= Pull;
    }

    void Pull(float value)
    {
        var wish = Maths.Round(value);
        if (wish != widget.Value) widget.TrySetValue(wish);
        Show(widget.Value);
    }

    void Show(int value)
    {
        (slider.Min, slider.Max) = (widget.min, widget.max);
        slider.Value = value;
        bar.Amount = slider.Fraction;
    }
}
