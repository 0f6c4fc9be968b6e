namespace Varnhold.Skerrywar.UI;

/// <summary>A found chest: the card for one that lay on the map.</summary>
public sealed class FindBoxContainer : UIScreen
{
    public const float width = 1000;

    public FindBoxUI m_findBoxUI = null!;

    public static SceneObject Build()
    {
        const float height = 880;
        var menu = new FindBoxContainer { beginsAtLamp = true };
        var content = FindBoxUI.Build();
        menu.m_findBoxUI = content.Get<FindBoxUI>()!;
        return Screens.Dialog("Found chest", menu, new(width, height), content);
    }

    public static void Open(FindBoxType box)
    {
        LoggerHelper.Info(box == FindBoxType.GOLD ? "OnClickGoldBox" : "OnClickDiamondBox");
        var menu = FindBoxContainer.instance;
        menu.m_findBoxUI.SetBoxType(box);
        menu.OpenMenu();
    }
}
