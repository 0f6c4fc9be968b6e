using Proto;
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
        Assert.All(squads,
            static squad => Assert.Equal((squad.hero!.harbinger!.classLevel, true), (squad.level, squad.hero.attackMultiplier > 1)));
        Assert.Equal(ConfigInfo.Of(102).Order(), squads.Select(static squad => squad.hero!.id).Order());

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
}
