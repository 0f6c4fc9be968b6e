using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.ProfileInternals;
using Varnhold.Skerrywar.UI;

namespace Tests.Player;

/// <summary>Starts the real game and plays until the player's own squads stand on his next island.</summary>
public sealed class FirstIslandTests
{
    [Fact]
    public void The_players_heroes_defend_his_island_and_what_he_chooses_is_kept()
    {
        Profile.Reset();
        using var play = Play.OnIsland(level: 1);
        var campaign = CampaignManager.Instance.GetCampaign()!;
        var level = campaign.activeLevel!.levelState;
        Assert.Equal((10, 2, 2),
            (campaign.levels.Count, level.index, level.levelTopology!.levelSetting.index));
        Assert.Same(campaign.save, Profile.campaign);

        var squads = campaign.activeLevel.island!.playerFaction.squads.OfType<EnglishSquad>().ToList();
        Assert.Equal(DataManager.Player!.GetHarbingersSorted().Select(static hero => hero.Id).Order(),
            squads.Select(static squad => squad.hero!.id).Order());
        Assert.All(squads, static squad =>
        {
            var level = squad.hero!.harbinger!.classLevel;
            Assert.Equal((level, level, true), (squad.level, squad.hero.GetClassLevel(), squad.hero.attackMultiplier > 1));
        });
        Assert.Equal(ConfigInfo.Of(Setting.FirstHeroes).Order(), squads.Select(static squad => squad.hero!.id).Order());

        play.Press(Key.Escape);
        play.Seconds(0.5);
        SettingsMenu.instance.OpenMenu();
        Profile.settings.musicVolume = 4;
        Profile.settings.Apply(markDirty: true);
        SettingsMenu.instance.CloseMenu();
        ProfileFiles.Flush();
        Assert.Contains("\"musicVolume\": 4", File.ReadAllText(ProfileFiles.PathOf("settings")));
        Profile.ResetSettings(markDirty: false);
        File.Delete(ProfileFiles.PathOf("settings"));
    }

    [Fact]
    public void What_a_hero_has_learnt_shows_in_his_next_battle()
    {
        Profile.Reset();
        using var play = new Play("--size", "320x180") { isHidden = true };
        Conquest.Win(1, play.WaitFor);
        var training = SuperUpgradeMenu.instance;
        training.OpenMenu();
        var hero = DataManager.Player!.GetHarbingersSorted()[0];
        training.Object.Child("Sheet/Slots/Class")!.Get<UIClickable>()!.OnClick();
        training.Object.Child("Sheet/Info/Body/Rows/Choices")!.Children[0].Get<UIClickable>()!.OnClick();
        var coins = DataManager.Player.GetGold().count;
        training.Object.Child("Sheet/Info/Buy")!.Get<UIClickable>()!.OnClick();
        play.WaitFor(static () => ChangeJobUIMenu.instance.isOpen);
        Assert.Equal((HeroClass.ARCHERY, coins - ClassJobInfo.Instance.Find(2)!.CostRes[0]!.list[2]),
            (hero.classJob, DataManager.Player.GetGold().count));
        ChangeJobUIMenu.instance.CloseMenu();
        training.CloseMenu();
        AllScenes.hasPlayer = false;
        play.WaitForBattle();
        var squads = CampaignManager.Instance.GetCampaign()!.activeLevel!.island!.playerFaction.squads.OfType<EnglishSquad>();
        Assert.Equal(1, squads.First(squad => squad.hero!.id == hero.Id).level);
    }
}
