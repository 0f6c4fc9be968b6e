using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>An island in each hour and season, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class SettingPictures
{
    public static TheoryData<string> Settings => [.. SceneSettings.All.Select(static setting => setting.Name)];

    [Theory]
    [MemberData(nameof(Settings))]
    public void An_island(string setting)
    {
        using var play = Play.OnIsland(level: 2, setting: SceneSettings.Named(setting));
        Screen.SetSize(1280, 720);
        Screen.Samples = 4;
        play.Frames(3);
        play.Save("setting-" + setting.Replace(' ', '-').ToLowerInvariant());
        Screen.Samples = 0;
    }
}
