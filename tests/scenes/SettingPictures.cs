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
        Settings.Set(StartScene.lastLevel, level - 1);
        using var play = new Play("--size", "96x54");   // nobody looks at the way there
        play.Until(() => IslandGameplayManager.HasInstance && IslandGameplayManager.Instance.islandStateTree.islandState.IsActive, 600);
        play.Until(() => Scenes.First<Opening>() is { isOver: true });
        Screen.SetSize(1280, 720);
        Screen.Samples = 4;
        play.Frames(3);
        play.Save("setting-" + FirstChapter.Levels[level].levelSetting.sceneSetting!.Name.Replace(' ', '-').ToLowerInvariant());
        Screen.Samples = 0;
    }
}
