namespace Varnhold.Skerrywar.UI;

/// <summary>A panel that appears and vanishes at once.</summary>
public sealed class UIVisibilityInstant : Component, IUIVisibility
{
    public bool visible
    {
        get => Object.Active;
        set => Object.Active = value;
    }

    public float alpha => visible ? 1 : 0;

    public void SetVisible(bool visible, bool instant) => Object.Active = visible;
}
