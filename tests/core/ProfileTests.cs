using Varnhold.Skerrywar;
using Varnhold.Skerrywar.ProfileInternals;

namespace Tests.Core;

public sealed class ProfileTests : WorldTest
{
    static readonly HeroUpgradeType things = new() { typeEnum = HeroUpgradeTypeEnum.Item },
        traits = new() { typeEnum = HeroUpgradeTypeEnum.Trait };
    readonly HeroUpgradeDefinition horn = new() { Name = "Horn", upgradeType = things };
    readonly HeroUpgradeDefinition giant = new() { Name = "Giant", upgradeType = traits };

    public ProfileTests()
    {
        Clean();
        Assets.Enter(horn);
        Assets.Enter(giant);
    }

    public override void Dispose()
    {
        Clean();
        base.Dispose();
    }

    static void Clean()
    {
        Profile.Reset();
        var folder = Path.GetDirectoryName(ProfileFiles.PathOf(""))!;
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Settings_keys_and_finds_outlive_the_program()
    {
        InputPlayer.DefaultMaps = [new InputMap(ControllerKind.Keyboard) { { "Wave", Key.W } }];
        LocalizationHelpers.SetLanguage("Japanese");
        (Profile.settings.sfxVolume, Profile.settings.displaySafeArea) = (3, 0.95f);
        Profile.SaveSettings();
        var map = InputPlayer.Get(0).Maps[0];
        map.Replace(map.Single(),
            map.Single() with { Control = new InputMap(ControllerKind.Keyboard) { { "Wave", Key.K } }.Single().Control });
        Profile.SaveControllerMaps(0);
        Profile.AddToMetaInventory(horn, 2, starting: true);
        Profile.user.stats.RecordKill(VikingType.Beserker);
        Profile.SetCompletionCount(CampaignDifficulty.Hard, 2);
        Profile.SaveUserSave();

        Profile.Reset();
        map.RestoreDefaults();
        Profile.GameInit();
        Assert.Equal((3, UserSettings.Language.Japanese, 0.95f),
            (Profile.settings.sfxVolume, Profile.settings.language, Profile.settings.displaySafeArea));
        LocalizationHelpers.SetLanguage("English");
        Assert.Contains("\"K\"", map.ToXml().ToString());
        Assert.True(Profile.user.inventory.TryGetEntry(horn, out var level, out _, out var isStarting));
        Assert.Equal((2, true, horn), (level, isStarting, Profile.user.inventory.startingItems.Single()));
        Assert.Equal((1, 1, 2),
            (Profile.user.stats.TotalKills(), Profile.user.stats.KillsOfType(VikingType.Beserker),
                Profile.GetCompletionCount(CampaignDifficulty.Hard)));
    }

    [Theory]
    [InlineData("\"QUICKselect\"", UserSettings.GamepadLayout.QuickSelect)]
    [InlineData("1", UserSettings.GamepadLayout.QuickSelect)]
    [InlineData("\"Renamed since 1\"", UserSettings.GamepadLayout.QuickSelect)]
    [InlineData("\"Something new\"", UserSettings.GamepadLayout.Classic)]
    [InlineData("99", UserSettings.GamepadLayout.Classic)]
    public void A_word_that_nobody_knows_costs_no_settings(string word, UserSettings.GamepadLayout understood)
    {
        (Profile.settings.sfxVolume, Profile.settings.gamepadLayout) = (3, UserSettings.GamepadLayout.QuickSelect);
        Profile.SaveSettings();
        ProfileFiles.Flush();
        var file = Directory.GetFiles(Path.GetDirectoryName(ProfileFiles.PathOf(""))!).Single();
        Assert.Contains("\"QuickSelect 1\"", File.ReadAllText(file));
        File.WriteAllText(file, File.ReadAllText(file).Replace("\"QuickSelect 1\"", word));
        Profile.Reset();
        Assert.Equal((3, understood), (Profile.settings.sfxVolume, Profile.settings.gamepadLayout));
    }

    [Fact]
    public void A_voyage_knows_how_long_it_was_played_in_all_runs()
    {
        var save = Profile.StartNewCampaign(1);
        save.prefs = save.prefs with { difficulty = CampaignDifficulty.Normal };
        save.levelStates.Add(new());
        save.savedPlayTime = 600;
        for (var run = 0; run < 2; run++)
        {
            Profile.SaveVoyage(atCheckpoint: false);
            Profile.Reset();
            Profile.ResumeVoyage(Profile.FindVoyage()!);
            Assert.InRange(Profile.campaign!.playTime, 600, 660);
        }
    }

    [Fact]
    public void An_upgrade_that_is_no_more_is_forgotten()
    {
        Profile.AddToMetaInventory(horn, 0, starting: true);
        Profile.AddToMetaInventory(giant, 0, starting: true);
        Profile.SaveUserSave();
        Profile.Reset();
        Assets.Clear();
        Assets.Enter(giant);
        Assert.Empty(Profile.user.inventory.startingItems);
        Assert.Equal([giant], Profile.user.inventory.startingTraits);
    }

    [Fact]
    public void A_voyage_goes_on_without_upgrades_that_are_no_more()
    {
        var (lost, kept) = (new SerializableHeroUpgrade("Lost", 0), new SerializableHeroUpgrade(horn));
        var hero = new CrewMember { gear = lost, trait = lost };
        var save = new CampaignSave
        {
            inventory = [lost, kept], levelStates = [new() { item = lost }, new() { item = kept }], crew = [hero],
        };
        Profile.ResumeVoyage(save);
        Assert.Equal([kept], save.inventory);
        Assert.Equal([null, kept], save.levelStates.Select(static level => level.item));
        Assert.Equal((null, null), (hero.gear, hero.trait));
    }

    [Theory]
    [InlineData("nonsense")]
    [InlineData("{\"sfxVolume\": \"loud\"}")]
    [InlineData("null")]
    public void A_broken_file_is_kept_aside_and_the_game_goes_on(string text)
    {
        var told = "";
        LoginHub.ShowMessageBox = (message, _, _, _, _, _) => told = message;
        var path = ProfileFiles.PathOf("settings");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        Assert.Equal(10, Profile.settings.sfxVolume);
        scene.Add(new SceneObject("Master") { new GameMaster() });
        Frames();
        LoginHub.ShowMessageBox = null;
        Assert.EndsWith("'settings'.", told);
        Profile.SaveSettings();
        ProfileFiles.Flush();
        Assert.Equal(text, File.ReadAllText(Directory.GetFiles(Path.GetDirectoryName(path)!, "settings.json.broken-*").Single()));
        Assert.True(File.Exists(path));

        foreach (var volume in new[] { 3, 4 })
        {
            Profile.settings.sfxVolume = volume;
            Profile.SaveSettings();
        }
        ProfileFiles.Flush();
        File.WriteAllText(path, text);
        for (var start = 0; start < 2; start++)
        {
            Profile.Reset();
            Assert.Equal(3, Profile.settings.sfxVolume);
        }
    }

    [Fact]
    public void What_is_better_or_differently_marked_counts_as_new()
    {
        var found = new MetaInventory();
        found.Merge(horn, 3, starting: false);
        found.ClearNew();
        foreach (var (level, starting, isNew, kept) in new[] { (1, false, false, 3),
            (4, false, true, 4), (4, false, false, 4), (2, true, true, 4) })
        {
            found.Merge(horn, level, starting);
            Assert.Equal((isNew, kept), (found.FindEntry(horn)!.isNew, found.FindEntry(horn)!.level));
            found.SetNew(horn, false);
        }
        Assert.False(found.TryGetEntry(giant, out var none, out _, out _));
        Assert.Equal(-1, none);
    }

    [Fact]
    public void A_reset_keeps_only_the_gamepad_as_it_was()
    {
        (Profile.settings.gamepadLayout, Profile.settings.musicVolume) = (UserSettings.GamepadLayout.QuickSelect, 1);
        Profile.ResetSettings(markDirty: true);
        Assert.Equal((UserSettings.GamepadLayout.QuickSelect, 10, true),
            (Profile.settings.gamepadLayout, Profile.settings.musicVolume, Profile.settings.dirty));
        Profile.ResetSettings(markDirty: false);
    }

    [Fact]
    public void A_campaign_is_as_far_as_the_player_has_come()
    {
        var campaign = Profile.StartNewCampaign(5);
        Assert.Equal((0, 5, CampaignDifficulty.NormalMode), (campaign.Progress, campaign.seed, campaign.prefs.difficulty));
        Assert.Equal(("campaign - -1.meta", Profile.user.campaignCount),
            (Profile.campaignMeta!.metaFileName, Profile.campaignMeta.campaignNumber));
        for (byte i = 0; i < 5; i++)
            campaign.levelStates.Add(new()
            {
                chapter = 1, index = i + 1, stepsFromStart = i, stepsFromEnd = (byte)(4 - i), connections = i < 4 ? [i + 1] : [],
            });
        Assert.Equal(0, campaign.Progress);
        campaign.levelStates[0].unlocked = campaign.levelStates[1].unlocked = true;
        Assert.Equal(2, campaign.ProgressPercent);
        (campaign.levelStates[1].playCount, campaign.levelStates[2].unlocked) = (1, true);
        Assert.Equal(0.25f, campaign.Progress);
        campaign.RebuildLevelIndex();
        Assert.Same(campaign.levelStates[2], campaign.FindLevelState(1, 3));
        Assert.Null(campaign.FindLevelState(2, 3));
        campaign.gameOverReason = GameOverReason.NoLevels;
        Assert.True(campaign is { gameOver: true, lostGame: true, wonGame: false });
    }
}
