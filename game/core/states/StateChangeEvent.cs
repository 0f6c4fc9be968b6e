namespace Varnhold.Skerrywar;

/// <summary>Does what the scene has wired when the conditions begin or cease to hold.</summary>
public sealed class StateChangeEvent : StateListener
{
    public BoundEvent whenTrue = new(), whenFalse = new();

    protected override void OnRulesChanged(bool valid) => (valid ? whenTrue : whenFalse).Invoke();
}
