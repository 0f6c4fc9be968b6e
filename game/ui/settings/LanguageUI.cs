namespace Varnhold.Skerrywar.UI;

/// <summary>The languages, each as it calls itself. Another one is seen at once on all that is open.</summary>
public sealed class LanguageUI : Component
{
    const float gap = 8, rowGap = 2;    // all nineteen fit into the page

    Rows<LanguageBtn> buttons = null!;

    public static void Fill(Transform page)
    {
        var grid = new SceneObject("Languages", new RectTransform())
        {
            new GridLayout { Columns = 2, CellSize = new((Widgets.row.X - gap) / 2, 76), Spacing = new(gap, rowGap) },
        };
        var list = new LanguageUI();
        list.buttons = new(grid, () => LanguageBtn.Build(LanguageSettings.SetLanguage));
        grid.Add(list);
        page.Object.Add(grid);
    }

    protected override void OnEnable()
    {
        LocalizationHelpers.LanguageChanged += Show;
        Show();
    }

    protected override void OnDisable() => LocalizationHelpers.LanguageChanged -= Show;

    void Show() => buttons.Show(LanguageSettings.Open, static language => (int)language,
        static (button, language) => button.Show(LanguageSettings.OwnNameOf(language), language));
}
