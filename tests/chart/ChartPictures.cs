using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Charts;

/// <summary>The charts as players see them, for the eye: does one want to sail there?</summary>
[Trait("Category", "Pictures")]
public sealed class ChartPictures
{
    /// <param name="won">How many islands of the chapter are held.</param>
    [Theory]
    [InlineData(1, 0, 1920, 960, "English")]
    [InlineData(1, 1, 960, 480, "English")]
    [InlineData(1, 10, 1920, 960, "English")]
    [InlineData(3, 4, 1920, 960, "English")]
    [InlineData(3, 4, 1280, 960, "English")]
    [InlineData(3, 4, 2240, 960, "English")]
    [InlineData(3, 4, 1920, 960, "Arabic")]
    [InlineData(5, 5, 960, 480, "English")]
    [InlineData(6, 2, 960, 480, "English")]
    [InlineData(7, 6, 960, 480, "English")]
    [InlineData(8, 9, 960, 480, "English")]
    public void Chart(int chapter, int won, int width, int height, string language)
    {
        using var play = new Play("--size", $"{width}x{height}") { isHidden = true };
        LocalizationHelpers.SetLanguage(language);
        play.WaitFor(static () => DataManager.Player is not null);
        play.OpenChart();
        Turn(play, chapter, won);
        play.Save($"charts/{chapter}-{won}-{width}-{language}");
    }

    internal static void Turn(Play play, int chapter, int won)
    {
        Hold(chapter, won);
        SceneChanger.ChangeChapter(chapter);
        play.WaitForChart();
    }

    /// <summary>Lets the game believe that the player has come so far.</summary>
    static void Hold(int chapter, int won)
    {
        var player = DataManager.Player!;
        player.SetUnlockedChapterId(chapter);
        var levels = Enumerable.Range(1, chapter).SelectMany(Chapters.LevelsOf).ToList();
        var held = levels.Where(level => level.chapterId < chapter || level.index <= won).ToList();
        var open = levels.Where(level => held.Contains(level) || level.parent is null || held.Contains(level.parent));
        player.UpdateLevels(open.Select(level => new StoryInfo
        {
            StoryId = level.levelSetting.index, IsWin = held.Contains(level), Star = { Stars(level, held.Contains(level)) },
        }));

        foreach (var level in held.Where(static level => level.index % 3 == 0))
        {
            var house = IslandPlans.Find(level.levelSetting.index)!.houses[0].place;
            Settings.Set($"Ruins {level.levelSetting.index}", FormattableString.Invariant($"{house.X:0.#},{house.Z:0.#}"));
        }

        static int[] Stars(LevelTopology level, bool isHeld) => !isHeld ? [0, 0, 0] : level.index % 3 == 0 ? [1, 1, 0] : [1, 1, 1];
    }

    /// <summary>The raiders' front as it crosses the chart of a voyage.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Front(int position)
    {
        using var play = new Play("--size", "1280x640") { isHidden = true };
        play.OpenChart();
        Hold(3, 4);
        var campaign = Chapters.Open(new CampaignSave { vikingFrontierPosition = position }, 3);
        campaign.GetBelow<Chart>(inactive: true)!.Object.Destroy();
        campaign.Object.Add(Varnhold.Skerrywar.UI.Chart.Build(hasFront: true));
        for (var steps = CampaignManager.Instance.BuildCampaign(campaign); steps.MoveNext();) { }
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitForChart();
        play.Save($"charts/front-{position}");
    }

    /// <summary>What the player sees after a victory, half a second apart.</summary>
    [Fact]
    public void The_ship_sails_on()
    {
        const int columns = 2, rows = 5, smaller = 2, margin = 8;
        using var play = new Play("--size", "1280x640") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null);
        play.OpenChart();
        Turn(play, 3, 3);
        var campaign = CampaignManager.Instance.GetCampaign()!;
        campaign.lastPlayedLevel = campaign.levels[3];
        Hold(3, 4);
        play.isHidden = false;
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        var (width, height) = (Screen.Width / smaller, Screen.Height / smaller);
        var strip = new Texture(columns * (width + margin), rows * (height + margin));
        for (var i = 0; i < columns * rows; i++)
        {
            var picture = play.Picture;
            var (left, low) = (i % columns * (width + margin), (rows - 1 - i / columns) * (height + margin));
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++) strip[left + x, low + y] = picture[x * smaller, y * smaller];
            play.Seconds(0.45);
        }
        Artifacts.Save(strip, "charts/sailing-on");
    }
}
