namespace Varnhold.Skerrywar.UI;

/// <summary>A row that is on or off.</summary>
public sealed class BoolWidget : ValueWidget<bool>
{
    public void Toggle() => TrySetValue(!Value);
}
