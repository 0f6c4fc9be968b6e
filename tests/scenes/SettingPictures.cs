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
        using var play = Play.OnIsland(level);
        Screen.SetSize(1280, 720);
        Screen.Samples = 4;
        play.Frames(3);
        play.Save("setting-" + FirstChapter.Levels[level].levelSetting.sceneSetting!.Name.Replace(' ', '-').ToLowerInvariant());
        Screen.Samples = 0;
    }
}
