namespace Varnhold.Skerrywar.UI;

/// <summary>On or off.</summary>
public sealed class BoolWidget : ValueWidget<bool>
{
    public void Toggle() => TrySetValue(!Value);
}
