using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>The chart of a voyage at its beginning and later on, to be looked at.</summary>
[Trait("Category", "Pictures")]
public sealed class VoyagePictures
{
    /// <summary>The chart of a voyage that has just begun.</summary>
    internal static Play Begin(string size, string seed, string language = "English")
    {
        var play = new Play("--size", size, "voyage", "1", seed) { isHidden = true };
        LocalizationHelpers.SetLanguage(language);
        play.OpenChart();
        return play;
    }

    [Theory]
    [InlineData("960x480")]
    [InlineData("960x720")]
    [InlineData("1120x480")]
    [InlineData("480x800")]
    public void What_comes_along_and_what_heroes_learn(string size)
    {
        using var play = Begin(size, "5");
        var save = Profile.campaign!;
        foreach (var known in (string[])["Item 1", "Item 4", "Trait 13", "Trait 5"])
            Profile.AddToMetaInventory(Assets.Find<HeroUpgradeDefinition>(known)!, 0, starting: true);
        VoyageStartMenu.instance.Open(static () => { });
        Save("start-empty");
        VoyageStartMenu.instance.AllBelow<UpgradeCarousel>()[0].Next();
        play.Seconds(0.15);
        play.isHidden = false;
        play.Frames(2);
        play.Save($"voyage/{size}-start-turning");
        play.isHidden = true;
        VoyageStartMenu.instance.AllBelow<UpgradeCarousel>()[1].Next();
        Save("start");
        VoyageStartMenu.instance.AllBelow<UpgradeCarousel>()[0].OpenInventory();
        Save("collection");
        MetaInventoryMenu.instance.CloseMenu();
        VoyageStartMenu.instance.CloseMenu();

        save.coinBank = 23;
        foreach (var found in (string[])["Consumable 1", "Consumable 2", "Consumable 2", "Item 4", "Item 7"])
            save.inventory.Add(new(found, 0));
        (save.heroes[1].sortiesUsed, save.heroes[2].IsAlive, save.heroes[2].deathLevelIndex) = (1, false, 11);
        var menu = VoyageTrainingMenu.instance;
        foreach (var (i, hero) in save.heroes.Take(3).Index())
        {
            menu.Open(hero);
            Save($"training-{i}");
            menu.Object.Child("Sheet/Slots/Item")!.Get<UIClickable>()!.OnClick();
            Save($"things-{i}");
            menu.Object.Child("Sheet/Info/Body/Rows/Choices")!.Children[0].Get<UIClickable>()!.OnClick();
            Save($"thing-{i}");
            menu.CloseMenu();
        }

        void Save(string name)
        {
            play.Seconds(1.5);
            play.isHidden = false;
            play.Frames(2);
            play.Save($"voyage/{size}-{name}");
            play.isHidden = true;
        }
    }

    [Theory, InlineData("English"), InlineData("German"), InlineData("Arabic")]
    public void Charts(string language)
    {
        using var play = Begin("960x540", "5", language);
        play.Save($"voyage/{language}-first");
        var campaign = CampaignManager.Instance.GetCampaign()!;
        var save = campaign.save;
        foreach (var level in campaign.levels.Take(20))
        {
            (level.levelState.unlocked, level.levelState.isWon, level.levelState.playCount) = (true, level.index != 9, 1);
            level.levelState.flagHero = level.index % 3 == 0 ? 1 : 10;
            foreach (var next in level.Neighbours) next.levelState.unlocked = true;
            if (level.Hero is { } hero) hero.recruited = true;
        }
        save.vikingFrontierPosition = 4;
        save.heroes[1].sortiesUsed = 1;
        save.heroes[2].IsAlive = false;
        foreach (var found in (string[])["Consumable 1", "Consumable 2"]) save.inventory.Add(new(found, 0));
        campaign.CountStepsFromUnlock();
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitForChart();
        play.Save($"voyage/{language}-later");
        CampaignMapUI.instance.cameraController.JumpTo(campaign.levels[6]);
        play.Seconds(2);
        play.Save($"voyage/{language}-front");

        foreach (var reason in (GameOverReason[])[GameOverReason.VikingFrontier, GameOverReason.Won])
        {
            (save.gameOverReason, campaign.lastPlayedLevel) = (reason, campaign.levels[reason == GameOverReason.Won ? ^1 : 12]);
            var last = campaign.levels[^1].levelState;
            (last.unlocked, last.isWon, last.playCount) = (true, reason == GameOverReason.Won, 1);
            campaign.CountStepsFromUnlock();
            Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
            play.WaitForChart();
            play.Seconds(6);
            play.Save($"voyage/{language}-end-{reason}");
            VoyageEndMenu.instance.CloseMenu();
        }
    }

    /// <summary>One row for each language: the start, the chart, a night, and both ends.</summary>
    [Fact]
    public void All_screens_in_five_languages()
    {
        var sheet = new List<Texture>();
        foreach (var language in (string[])["German", "Russian", "Arabic", "Japanese", "Thai"])
        {
            using var play = Begin("1280x720", "5", language);
            var campaign = CampaignManager.Instance.GetCampaign()!;
            var (save, chart) = (campaign.save, Varnhold.Skerrywar.Stack.Instance.campaignState);
            Profile.AddToMetaInventory(Assets.Find<HeroUpgradeDefinition>("Item 4")!, 0, starting: true);
            Profile.AddToMetaInventory(Assets.Find<HeroUpgradeDefinition>("Trait 5")!, 0, starting: true);
            VoyageStartMenu.instance.Open(static () => { });
            foreach (var carousel in VoyageStartMenu.instance.AllBelow<UpgradeCarousel>()) carousel.Next();
            play.Seconds(2);
            Keep("start");
            VoyageStartMenu.instance.CloseMenu();

            foreach (var level in campaign.levels.Take(14))
            {
                (level.levelState.unlocked, level.levelState.isWon, level.levelState.playCount) = (true, level.index != 9, 1);
                foreach (var next in level.Neighbours) next.levelState.unlocked = true;
                if (level.Hero is { } hero) hero.recruited = true;
            }
            (save.coinBank, save.vikingFrontierPosition, save.heroes[1].sortiesUsed) = (23, 2, 1);
            foreach (var found in (string[])["Consumable 1", "Consumable 2"]) save.inventory.Add(new(found, 0));
            campaign.CountStepsFromUnlock();
            chart.Restart();
            play.WaitForChart();
            play.Seconds(8);
            Keep("chart");
            save.vikingFrontierPosition++;
            chart.Restart();
            play.WaitForChart();
            play.Seconds(1);
            Keep("night");

            foreach (var reason in (GameOverReason[])[GameOverReason.VikingFrontier, GameOverReason.Won])
            {
                (save.gameOverReason, save.hasCheckpoint) = (reason, reason != GameOverReason.Won);
                campaign.lastPlayedLevel = campaign.levels[reason == GameOverReason.Won ? ^1 : 12];
                save.lastPlayedLevelIdx = campaign.lastPlayedLevel.index;
                (campaign.levels[^1].levelState.unlocked, campaign.levels[^1].levelState.isWon) = (true, reason == GameOverReason.Won);
                campaign.CountStepsFromUnlock();
                chart.Restart();
                play.WaitForChart();
                play.Seconds(8);
                Keep($"end-{reason}");
                VoyageEndMenu.instance.CloseMenu();
            }

            void Keep(string name)
            {
                play.isHidden = false;
                play.Frames(2);
                sheet.Add(play.Picture);
                play.Save($"voyage-languages/{language}-{name}");
                play.isHidden = true;
            }
        }
        Artifacts.Save(Artifacts.Sheet(sheet, columns: 5), "voyage-languages/sheet");
    }

    [Theory]
    [InlineData("English"), InlineData("German"), InlineData("Russian"), InlineData("Arabic"), InlineData("Japanese"), InlineData("Thai")]
    public void The_last_island(string language)
    {
        using var play = Begin("960x540", "9", language);
        var campaign = CampaignManager.Instance.GetCampaign()!;
        campaign.save.hasSetSail = true;
        foreach (var level in campaign.levels)
            (level.levelState.unlocked, level.levelState.isWon) = (true, level != campaign.levels[^1]);
        CampaignMapUI.instance.Choose(campaign.levels[^1]);
        AllScenes.hasPlayer = false;    // nobody has to be told who comes
        play.WaitForBattle();
        AllScenes.hasPlayer = true;
        IslandGameplayManager.Instance.endOfLevel.ReportWon();
        var card = IslandUIManager.Current.GetBelow<VictoryCardUI>(inactive: true)!;
        play.Until(() => card.Object.ActiveInScene);
        play.Seconds(6);
        play.Save($"voyage/{language}-card");
        card.OnNormalRewardClick();
        var screen = IslandUIManager.Current.GetBelow<WonGameScreen>(inactive: true)!;
        play.Until(() => screen.isOpen);
        play.Seconds(2);
        play.Save($"voyage/{language}-won");
        play.Seconds(6);
        play.Save($"voyage/{language}-credits");
        screen.AllBelow<UIClickable>().First(static control => control.Object.Name == "Continue").OnClick();
        play.Until(static () => VoyageEndMenu.instance.isOpen);
        play.Seconds(8);
        play.Save($"voyage/{language}-told");
    }
}
