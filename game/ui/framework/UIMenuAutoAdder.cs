namespace Qel.UISystem;

/// <summary>Lets a menu be open for as long as its object is on.</summary>
public sealed class UIMenuAutoAdder : Component
{
    UIMenu menu = null!;

    protected override void OnCreate() => menu = Get<UIMenu>()!;

    protected override void OnEnable() => menu.OpenMenu();

    protected override void OnDisable()
    {
        if (UIManager.HasInstance && UIManager.Instance.ContainsMenu(menu)) menu.CloseMenu();
    }
}
