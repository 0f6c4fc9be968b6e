namespace Qel.UISystem;

/// <summary>Answers one action of the menu it stands in. A <see cref="UIClickable"/> beside it is clicked by it.</summary>
public sealed class UIActionListener : Component
{
    public UIAction action = UIAction.Secondary;

    public event Action? fired;

    public void Fire() => fired?.Invoke();
}
