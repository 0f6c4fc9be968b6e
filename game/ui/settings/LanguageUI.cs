using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>The languages, each as it calls itself. Another one is seen at once on all that is open.</summary>
public sealed class LanguageUI : Component
{
    const float gap = 8, rowGap = 2;    // all nineteen fit into the page

    Rows<LanguageBtn> buttons = null!;
    int seen;

    /// <summary>The rows of the table, which comes with the first steps of the start. The settings may be ahead of it.</summary>
    static List<LanguageSettingInfoItem> Known => (TablesConfig.Loaded(nameof(LanguageSettingInfo)) as LanguageSettingInfo)?._table ?? [];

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

    protected override void OnUpdate()
    {
        if (seen != Known.Count) Show();
    }

    void Show()
    {
        var table = Known;
        seen = table.Count;
        buttons.Show(table.Where(static row => row.IsOpen == 1).OrderBy(static row => row.Order), static row => row.number,
            static (button, row) => button.Show(row.Name, (GameLanguage)row.number));
    }
}
