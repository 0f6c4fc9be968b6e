namespace Varnhold.Skerrywar.UI;

/// <summary>Tells others when its rectangle gets another size.</summary>
public sealed class UiBehaviorDelegates : Component
{
    public event Action? dimensionsChanged;

    protected override void OnRectChanged() => dimensionsChanged?.Invoke();
}
