using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>
/// An authored island to be tried at once, whatever the player has won: <c>./play island 34</c>, or <c>./play island 34 5</c> with heroes
/// who have come as far as level 5. Its chapter lies around it like a voyage, of which nothing is kept.
/// </summary>
static class IslandGenerationSetting
{
    /// <summary>The number of heroes who fight there.</summary>
    const int heroes = 4;

    /// <summary>A skill has a third as many levels as a class.</summary>
    const int skillSteps = 4;

    /// <summary>The chapter in which the level lies that was asked for.</summary>
    public static int previewChapter { get; private set; } = 1;

    /// <summary>That level; null once the player is there.</summary>
    public static LevelSetting? toLoadLevelSetting
    {
        get => isWanted ? field ??= Find() : null;
        private set;
    }

    static bool isWanted;

    /// <summary>Looks whether this start asks for an island.</summary>
    public static void ReadWords() => (isWanted, toLoadLevelSetting) = (CommandLine.Has("island"), null);

    static LevelSetting Find()
    {
        var number = Numbers().FirstOrDefault(1);
        if (LevelBook.ReadAll(SceneSettings.Named).FirstOrDefault(level => level.levelSetting.index == number) is { } level)
        {
            previewChapter = level.chapterId;
            return level.levelSetting;
        }
        Log.Error($"Level Setting Index = {number} Referenced by No LevelToplolgy, it cann't be Previewed.");
        return Chapters.LevelsOf(1)[0].levelSetting;
    }

    static IEnumerable<int> Numbers() => CommandLine.After("island")
        .TakeWhile(static word => int.TryParse(word, CultureInfo.InvariantCulture, out _))
        .Select(static word => int.Parse(word, CultureInfo.InvariantCulture));

    /// <summary>A record for the trial, which is never stored.</summary>
    public static CampaignSave Begin()
    {
        var (save, level) = (Profile.StartNewCampaign(toLoadLevelSetting!.index), Math.Clamp(Numbers().Skip(1).FirstOrDefault(1), 1, 10));
        save.prefs = save.prefs with { difficulty = CampaignDifficulty.Normal };
        (save.isTrial, save.hasSetSail, save.crew) = (true, true, CrewMember.Muster());
        foreach (var (place, hero) in save.crew.Index())
            (hero.recruited, hero.classLevel, hero.skillLevel) = (place < heroes, level, 1 + level / skillSteps);
        return save;
    }

    public static Campaign Open(CampaignSave save)
    {
        var campaign = Chapters.Open(save, previewChapter);
        foreach (var level in campaign.levels) (level.levelState.unlocked, level.levelState.heroId) = (true, 0);
        campaign.CountStepsFromUnlock();
        return campaign;
    }

    /// <summary>The level on the chart, once.</summary>
    public static LevelNode? Take(Campaign campaign)
    {
        if (toLoadLevelSetting is not { } wanted) return null;
        isWanted = false;
        return campaign.levels.Find(level => level.levelState.StoryID == wanted.index);
    }
}
