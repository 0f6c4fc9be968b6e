using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Voyages;

/// <summary>What developers ask for with <c>./play island</c>.</summary>
public sealed class IslandTrialTests : WorldTest
{
    [Theory]
    [InlineData("34 5", 34, 0, 0, "PIKEMEN 5, PIKEMEN 5, INFANTRY 5, ARCHERY 5")]
    [InlineData("34 9x3 archery 5 Pikemen 2 noautopause 9", 34, 9, 3, "ARCHERY 5, PIKEMEN 2")]
    [InlineData("3 4 infantry archery", 3, 0, 0, "INFANTRY 4, ARCHERY 4")]
    [InlineData("3 10 archery", 3, 0, 0, "ARCHERY 9")]
    [InlineData("12x9 archery", 1, 0, 0, "PIKEMEN 1, PIKEMEN 1, INFANTRY 1, ARCHERY 1")]
    public void Island_size_and_heroes_can_be_chosen(string words, int island, byte width, byte height, string heroes)
    {
        UpgradeTables.Prepare();
        Assert.Equal(island, IslandGenerationSetting.Read(words.Split(' ')).index);
        Assert.Equal((island + 9) / 10, IslandGenerationSetting.previewChapter);
        if (width == 0) Assert.Equal(IslandGenerationSetting.IslandSizeMode.AUTO, IslandGenerationSetting.sizeMode);
        else Assert.Equal((width, height), (IslandGenerationSetting.previewWidth, IslandGenerationSetting.previewHeight));
        var landing = IslandGenerationSetting.Muster().FindAll(static hero => hero.recruited);
        Assert.Equal(heroes.Split(", ").Order(), landing.Select(static hero => $"{hero.job} {hero.classLevel}").Order());
    }

    [Fact]
    public void An_island_can_be_as_large_as_on_a_voyage_and_left_in_peace()
    {
        var words = CommandLine.Arguments;
        CommandLine.Arguments = ["island", "34", "100%", "easy", "art"];
        using var play = new Play("--size", "320x180") { isHidden = true };
        CommandLine.Arguments = words;
        AllScenes.hasPlayer = false;
        play.WaitForBattle();
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        var (width, height) = (island.levelNode.levelState.width, island.levelNode.levelState.height);
        Assert.InRange(width * height, 11, 44);
        Assert.Equal(CampaignDifficulty.Easy, CampaignManager.Instance.GetCampaign()!.save.prefs.difficulty);
        play.Seconds(60);
        Assert.Empty(island.enemyFaction.agents);
    }

    [Fact]
    public void Who_loses_all_heroes_there_is_told_so_and_keeps_his_voyage()
    {
        var words = CommandLine.Arguments;
        CommandLine.Arguments = ["island", "2", "art"];
        using var play = new Play("--size", "320x180") { isHidden = true };
        CommandLine.Arguments = words;
        play.WaitForBattle();
        Profile.campaign!.isTrial = false;
        Profile.SaveVoyage(atCheckpoint: false);    // as if one were under way
        Profile.campaign.isTrial = true;
        var battle = IslandGameplayManager.Instance;
        foreach (var squad in battle.squadSelector.squads.ToList())
            foreach (var soldier in squad.agents.ToList()) soldier.Despawn();
        play.WaitFor(() => battle.endOfLevel.Result == LevelResult.Wiped);
        battle.levelLeaver.ContinueAfterLevel();
        play.WaitFor(static () => VoyageEndMenu.instance.isOpen);
        VoyageEndMenu.instance.leave();
        Assert.NotNull(Profile.FindVoyage());
    }
}
