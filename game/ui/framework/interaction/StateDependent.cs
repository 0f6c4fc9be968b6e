using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>Shows its object while conditions over <see cref="State"/>s hold.</summary>
public sealed class StateDependent : StateListener
{
    IUIVisibility? visibility;

    public override void OnGameAwake()
    {
        visibility = Get<IUIVisibility>();
        base.OnGameAwake();
        visibility?.SetVisible(lastResult, instant: true);
    }

    protected override void OnRulesChanged(bool valid)
    {
        if (visibility is not null) visibility.SetVisible(valid, instant: false);
        else Object.Active = valid;
    }

    protected override void OnDisable() => visibility?.SetVisible(lastResult, instant: true);
}
