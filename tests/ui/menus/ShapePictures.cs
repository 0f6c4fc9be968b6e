using Qel.UISystem;
using Tests.Core;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>All large screens of the game, one after the other.</summary>
public sealed class ShapePictures : IDisposable
{
    static readonly string[] languages = ["German", "Russian", "Arabic", "Japanese", "Thai"];
    static readonly (int width, int height)[] shapes = [(1280, 720), (1280, 960), (1680, 720), (480, 800)];

    readonly Play play;

    public ShapePictures()
    {
        Settings.Open(null);
        LocalizationHelpers.Reset();
        play = new("--size", "1280x720") { isHidden = true };
    }

    /// <summary>Leaves the next test the language of the system.</summary>
    public void Dispose()
    {
        play.Dispose();
        LocalizationHelpers.Reset();
    }

    /// <summary>The check of all languages measures with the rooms that the English texts name, so no box may be smaller.</summary>
    [Fact]
    public void Texts_have_the_room_that_their_file_says()
    {
        var smaller = new SortedDictionary<string, string>();
        Visit(screen =>
        {
            foreach (var label in Scenes.Every<Label>())
                if (label.Object.ActiveInScene && TextCheck.TooSmall(label) is { } what)
                    smaller.TryAdd(what, $"{screen}: {label.Object.Path}");
        });
        Assert.True(smaller.Count == 0, string.Join("\n", smaller.Select(static one => $"{one.Key} ({one.Value})")));
    }

    /// <summary>A sheet for each screen and shape, in languages of every kind: <c>artifacts/shapes/….png</c>.</summary>
    [Fact]
    [Trait("Category", "Pictures")]
    public void Sheets() => Visit(screen =>
    {
        foreach (var (width, height) in shapes)
        {
            Screen.SetSize(width, height);
            var row = new List<Texture>();
            foreach (var language in languages)
            {
                LocalizationHelpers.SetLanguage(language);
                play.Frames(5);
                row.Add(play.Picture);
            }
            Artifacts.Save(Artifacts.Sheet(row, width < height ? 5 : 3), $"shapes/{screen}-{width}x{height}");
        }
        LocalizationHelpers.SetLanguage("English");
        Screen.SetSize(1280, 720);
        play.Frames(5);
    });

    void Visit(Action<string> see)
    {
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        Conquest.Win(5, play.WaitFor);
        play.Seconds(1);
        see("title");
        Open("settings", SettingsMenu.instance, "Panel/Tabs/Picture", "Panel/Tabs/Keys", "Panel/Tabs/Account");
        play.OpenChart();
        SuperUpgradesTestbed.Fill(DataManager.Player!);
        play.Seconds(1);
        see("chart");
        Open("training", SuperUpgradeMenu.instance, "Sheet/Slots/Class", "Sheet/Slots/Item");
        Open("collection", MetaInventoryMenu.instance);
        Open("handbook", HandBookUI.instance);
        HandBookUI.instance.Select(1, HandBookPage.Equip);
        Open("handbook-gear", HandBookUI.instance);
        Open("market", SuperUpgradeMenuShopContainer.instance);
        Open("news", NewsMenu.instance);
        Open("gifts", SignInUIContainer.instance);
        Open("harvest", CampaignMapOnHookContainer.instance);
        Open("bread", PhysicalAdCanvas.instance);
        Open("chapters", ChapterContainerUIMenu.instance);
        Open("chart-options", CampaignMapOptions.instance);

        CampaignMapUI.instance.Choose(CampaignManager.Instance.GetCampaign()!.levels[5]);
        play.WaitFor(static () => LoadoutUI.hasInstance && LoadoutUI.instance.isTop);
        play.Seconds(2);
        see("line-up");
        foreach (var raider in Proto.MonsterInfo.Instance._table)
        {
            if (!raider.NameKey.StartsWith("TABLE/RAIDER/")) continue;
            BattleNewEnemyUIMenu.instance.ShowEnemy(raider.number);
            play.Seconds(1);
            see($"raider-{raider.number}");
            BattleNewEnemyUIMenu.instance.OnSureBtnClick();
            play.Seconds(1);
        }

        // Presses parts of it, one after the other
        void Open(string name, UIMenu menu, params string[] parts)
        {
            menu.OpenMenu();
            play.WaitFor(() => menu.isOpen);
            play.Seconds(1);
            see(name);
            foreach (var part in parts)
            {
                menu.Object.Child(part)!.Get<UIClickable>()!.OnClick();
                play.Seconds(0.7);
                see($"{name}-{part[(part.LastIndexOf('/') + 1)..].ToLowerInvariant()}");
            }
            menu.CloseMenu();
            play.Seconds(1);
        }
    }
}
