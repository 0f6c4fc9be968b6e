using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>All that the training can show, on three shapes of screen.</summary>
[Trait("Category", "Pictures")]
public sealed class TrainingPictures
{
    /// <summary>The first visit of somebody who can't pay for anything yet.</summary>
    [Theory, InlineData("960x480"), InlineData("480x800")]
    public void First_look(string size)
    {
        Settings.Open(null);
        using var play = new Play("--size", size) { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        DataManager.Player!.SetAttribute(PlayerChangeKind.Gold, 0);
        var menu = SuperUpgradeMenu.instance;
        List<Texture> looks = [];
        foreach (var language in (string[])["English", "German", "Arabic"])
        {
            LocalizationHelpers.SetLanguage(language);
            menu.OpenMenu();
            play.Seconds(1.5);
            looks.Add(play.Picture);
            menu.AllBelow<PortraitToken>()[0].button.OnClick();
            play.Seconds(1);
            looks.Add(play.Picture);
            menu.CloseMenu();
            play.Seconds(1);
        }
        Artifacts.Save(Artifacts.Sheet(looks, columns: 2), $"training/first-look-{size}");
    }

    [Fact]
    public void Every_place_of_a_hero()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var (menu, player) = (SuperUpgradeMenu.instance, DataManager.Player!);
        player.SetAttribute(PlayerChangeKind.Gold, 100);
        player.UpdateLevels([new() { StoryId = 2, IsWin = true, Star = { 1, 0, 0 } }]);
        var bar = SuperUpgradeBgContainerBtnManager.Build();
        TitleMenu.instance.Object.Add(bar);
        Save("first-chart");
        bar.Destroy();
        menu.OpenMenu();
        Save("first-place");
        menu.Object.Child("Sheet/Slots/Class")!.Get<UIClickable>()!.OnClick();
        Save("first-class");
        menu.CloseMenu();
        SuperUpgradesTestbed.Fill(player);
        menu.OpenMenu();
        foreach (var hero in (string[])["TABLE/HERO/1/NAME", "TABLE/HERO/4/NAME"])
        {
            Press(menu.Object.Child("List/Rows")!.AllBelow<PortraitToken>().First(token => token.hero == hero).button);
            foreach (var place in (string[])["Slots/Attack", "Slots/Skill", "Slots/Class", "Slots/Item", "Hero/Morale"])
            {
                Press(menu.Object.Child("Sheet/" + place)!.Get<UIClickable>()!);
                Save($"{hero[11]}-{place[(place.IndexOf('/') + 1)..]}");
                if (menu.Object.Child("Sheet/Info/Body/Rows/Choices") is not { Active: true } choices) continue;
                Press(choices.Children[0].Get<UIClickable>()!);
                Save($"{hero[11]}-{place[(place.IndexOf('/') + 1)..]}-choice");
            }
        }
        Press(menu.Object.Child("Sheet/Slots/Collection")!.Get<UIClickable>()!);
        Save("collection");
        Press(MetaInventoryMenu.instance.Object.Child("Body/Things/Item 4")!.Get<UIClickable>()!);
        Save("collection-gear");
        MetaInventoryMenu.instance.CloseMenu();
        ChangeJobUIMenu.instance.Show(1, 1,
            DataManager.Player!.GetHarbingersSorted().First(static hero => hero.classJob != Proto.HeroClass.MILITIA));
        Save("new-class");
        ChangeJobUIMenu.instance.CloseMenu();
        CampaignMapOnHookContainer.instance.OpenMenu();
        play.Seconds(1);
        player.OnStoryInfo(new()
        {
            GetGold = 3.5f, LastTimer = ServerClock.NowMs - 18_760_000, LastUpdateAutoTime = ServerClock.NowMs, AllGoldCount = 36,

            HouseInfo = { new HouseInfo { Type = 1, Count = 14 }, new HouseInfo { Type = 2, Count = 6 },
                new HouseInfo { Type = 3, Count = 3 } },
        });
        play.Seconds(1);
        Save("harvest");
        CampaignMapOnHookContainer.instance.CloseMenu();
        foreach (var (name, width, height) in ((string, int, int)[])[("4-3", 960, 720), ("16-9", 960, 540), ("21-9", 1260, 540)])
        {
            Screen.SetSize(width, height);
            Save(name);
        }

        void Press(UIClickable control)
        {
            control.OnClick();
            play.Seconds(0.2);
        }

        void Save(string name)
        {
            play.Seconds(0.6);
            play.Save($"training/{name}");
        }
    }
}
