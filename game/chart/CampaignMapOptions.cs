namespace Varnhold.Skerrywar.UI;

/// <summary>The chart's menu, which leads to the settings and to the title.</summary>
public sealed class CampaignMapOptions : GeneratedMenu
{
    static readonly Vector2 card = new(620, 560);

    /// <summary>Heard when the player wants to see the title again.</summary>
    public event Action? titleWanted;

    public static SceneObject Build()
    {
        const float spacing = 24;
        var menu = new CampaignMapOptions
        {
            _wantsBackButton = false, widgetParent = Place.All(Panels.largeInset),
            textButtonPrefab = Widgets.Button(width: card.X - 2 * Panels.largeInset),
        };
        return Screens.Dialog("Chart options", menu, card, new SceneObject("Rows", menu.widgetParent)
        {
            new ColumnLayout { Spacing = spacing, Alignment = new(0.5f, 0.5f) },
        });
    }

    protected override void BuildWidgets()
    {
        base.BuildWidgets();
        AddButton("CHART/STAY", Leave, template: Widgets.Button(card.X - 2 * Panels.largeInset, leads: true));
        AddButton("SETTINGS/TITLE", () =>
        {
            CloseMenu();
            CampaignMapUI.instance.ToggleSettings();
            return true;
        });
        AddButton("CHART/TO_TITLE", () =>
        {
            CloseMenu();
            titleWanted?.Invoke();
            return true;
        });
    }

    bool Leave()
    {
        CloseMenu();
        return true;
    }

    /// <summary>The key that opens the menu also closes it, but not in the same frame.</summary>
    public override void OpenMenu()
    {
        if (!closedStamp.isCurrentFrame) base.OpenMenu();
    }

    public override void CloseMenu()
    {
        if (!openedStamp.isCurrentFrame) base.CloseMenu();
    }
}
