using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class OpeningTests
{
    [Theory]
    [InlineData(0, "Spring morning")]
    [InlineData(1, "Summer noon")]
    [InlineData(2, "Autumn dusk")]
    [InlineData(3, "Winter")]
    [InlineData(4, "Night")]
    [InlineData(5, "Rain")]
    public void Leads_to_another_island_each_time(int level, string setting)
    {
        using var play = Play.OnIsland(level, setting: SceneSettings.Named(setting));
        var campaign = CampaignManager.Instance.GetCampaign()!;
        Assert.Equal(campaign.levels[level], campaign.activeLevel);
        Assert.Null(Scenes.First<TitleView>());
        play.Save($"islands/{setting.Replace(' ', '-').ToLowerInvariant()}");
    }

    [Fact]
    public void All_the_way_there_is_painted_and_then_one_can_look_around()
    {
        using var play = Play.OnIsland(level: 0, isHidden: false);
        var camera = LevelCamera.Instance;
        var (yaw, height) = (camera.Yaw, camera.ViewHeight);
        play.Drag(new(40, 45), new(120, 45));
        play.Seconds(1);
        Assert.NotEqual(yaw, camera.Yaw, 20f);
        InputQueue.TurnWheel(new(0, 1));
        play.Seconds(1);
        Assert.NotEqual(height, camera.ViewHeight, 0.1f);
    }
}
