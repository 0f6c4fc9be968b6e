namespace Varnhold.Skerrywar.UI;

/// <summary>Tells others when its rectangle has got another size.</summary>
public sealed class UiBehaviorDelegates : Component
{
    public event Action? dimensionsChanged;

    protected override void OnRectChanged() => dimensionsChanged?.Invoke();
}
