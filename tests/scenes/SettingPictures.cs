using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>The islands of the first chapter, each in its hour and season, for people to look at.</summary>
public sealed class SettingPictures
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void An_island(int level)
    {
        Settings.Open(null);
        Settings.Set("LastLevel", level - 1);
        using var play = new Play("--size", "1920x1080");
        play.Until(() => IslandGameplayManager.HasInstance && IslandGameplayManager.Instance.currentIsland, 200);
        play.Until(() => Shader.Globals.GetFloat("_FogVeil") == 0, 30);
        play.Seconds(1);
        play.Save("setting-" + FirstChapter.Levels[level].levelSetting.sceneSetting!.Name.Replace(' ', '-').ToLowerInvariant());
    }
}
