namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the value of its row as a tick, which is there or not.</summary>
public sealed class BoolWidget_CheckboxDecorator : BoolWidgetDecorator
{
    public SceneObject checkmark = null!;

    protected override void Show(bool value) => checkmark.Active = value;
}
