using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>
/// An authored island to be tried at once, whatever the player has won: <c>./play island 34</c>, or <c>./play island 34 5</c> with heroes
/// who have come as far as level 5. <c>./play island 34 9x3 archery 5 pikemen</c> makes it 9 wide and 3 high, and names those who fight;
/// <c>70%</c> makes it as large as islands are so far on a voyage, <c>easy</c> leaves more time between the waves, and with <c>art</c>
/// nobody comes. Its chapter lies around it like a voyage, of which nothing is kept.
/// </summary>
static class IslandGenerationSetting
{
    public enum IslandSizeMode { AUTO, OVERRIDE, SIZE }

    public enum GenerationEditMode { PLAN_MODE, ART_MODE }

    /// <summary>The number of heroes who fight there unless somebody names them.</summary>
    const int heroes = 4;

    /// <summary>A skill has a third as many levels as a class.</summary>
    const int skillSteps = 4;

    const int bestLevel = 9;

    /// <summary>Who fights there: a class and how far it has come. The first heroes, if there are none.</summary>
    public static List<HeroPreviewDefinition> heroPreview { get; } = [];

    /// <summary>Whether the island has its own size, the one that was named, or one that suits a place on a voyage.</summary>
    public static IslandSizeMode sizeMode { get; private set; }

    public static byte previewWidth { get; private set; }

    public static byte previewHeight { get; private set; }

    /// <summary>That place, from 0 at the start to 1 at the end.</summary>
    public static float previewFactor { get; private set; }

    public static CampaignDifficulty currentDifficulty { get; private set; }

    /// <summary>Whether the island is there for a fight, or for somebody who looks after its looks.</summary>
    public static GenerationEditMode generationEditMode { get; private set; }

    /// <summary>How far heroes have come for whom nobody says it.</summary>
    static int usualLevel = 1;

    /// <summary>The chapter in which the level lies that was asked for.</summary>
    public static int previewChapter { get; private set; } = 1;

    /// <summary>That level; null once the player is there.</summary>
    public static LevelSetting? toLoadLevelSetting
    {
        get => isWanted ? field ??= Read([.. CommandLine.After("island")]) : null;
        private set;
    }

    static bool isWanted;

    /// <summary>Looks whether this start asks for an island.</summary>
    public static void ReadWords() => (isWanted, toLoadLevelSetting, generationEditMode) = (CommandLine.Has("island"), null, default);

    /// <param name="words">What stands behind "island". What makes no sense there is for others.</param>
    internal static LevelSetting Read(string[] words)
    {
        heroPreview.Clear();
        (sizeMode, usualLevel, currentDifficulty, generationEditMode) = (IslandSizeMode.AUTO, 1, CampaignDifficulty.Normal, default);
        var isNumbered = int.TryParse(words.FirstOrDefault(), CultureInfo.InvariantCulture, out var number);
        foreach (var word in words.Skip(isNumbered ? 1 : 0))
            if (int.TryParse(word, CultureInfo.InvariantCulture, out var level)) SetLevel(Math.Clamp(level, 1, bestLevel));
            else if (IslandSizeField.Parse(word) is { } size)
                (sizeMode, (previewWidth, previewHeight)) = (IslandSizeMode.OVERRIDE, size);
            else if (word.EndsWith('%') && int.TryParse(word[..^1], CultureInfo.InvariantCulture, out var way))
                (sizeMode, previewFactor) = (IslandSizeMode.SIZE, Math.Clamp(way / 100f, 0, 1));
            else if (word == "easy") currentDifficulty = CampaignDifficulty.Easy;
            else if (word == "art") generationEditMode = GenerationEditMode.ART_MODE;
            else if (Enum.TryParse<HeroClass>(word, ignoreCase: true, out var job) && job > HeroClass.MILITIA)
                heroPreview.Add(new() { ClassType = job, ClassLevel = usualLevel });
            else break;
        return ResolvePreviewChapter(isNumbered ? number : 1);

        static void SetLevel(int level)
        {
            if (heroPreview is [.., var last]) last.ClassLevel = level;
            else usualLevel = level;
        }
    }

    /// <summary>The first level, in place of one that there isn't.</summary>
    static LevelSetting defaultRuntimeLevelSetting => Chapters.LevelsOf(1)[0].levelSetting;

    /// <summary>Finds a level by its number in all chapters, and its chapter.</summary>
    static LevelSetting ResolvePreviewChapter(int number)
    {
        if (LevelBook.ReadAll(SceneSettings.Named).FirstOrDefault(level => level.levelSetting.index == number) is { } level)
        {
            previewChapter = level.chapterId;
            return level.levelSetting;
        }
        Log.Error($"Level Setting Index = {number} Referenced by No LevelToplolgy, it cann't be Previewed.");
        previewChapter = 1;
        return defaultRuntimeLevelSetting;
    }

    /// <summary>A record for the trial, which is never stored.</summary>
    public static CampaignSave Begin()
    {
        var save = Profile.StartNewCampaign(toLoadLevelSetting!.index);
        save.prefs = save.prefs with { difficulty = currentDifficulty };
        (save.isTrial, save.hasSetSail, save.crew) = (true, true, Muster());
        return save;
    }

    internal static List<CrewMember> Muster()
    {
        var crew = CrewMember.Muster();
        foreach (var hero in crew) hero.recruited = false;
        if (heroPreview.Count == 0)
            foreach (var hero in crew.Take(heroes)) Join(hero, usualLevel);
        foreach (var wanted in heroPreview)
            if (crew.Find(hero => !hero.recruited && hero.job == wanted.ClassType) is { } hero) Join(hero, wanted.ClassLevel);
        return crew;

        static void Join(CrewMember hero, int level) =>
            (hero.recruited, hero.classLevel, hero.skillLevel) = (true, level, 1 + level / skillSteps);
    }

    public static Campaign Open(CampaignSave save)
    {
        var campaign = Chapters.Open(save, previewChapter);
        foreach (var level in campaign.levels) (level.levelState.unlocked, level.levelState.heroId) = (true, 0);
        if (sizeMode != IslandSizeMode.AUTO && toLoadLevelSetting is { } wanted && Find(campaign, wanted) is { levelState: var island })
            (island.width, island.height) = sizeMode == IslandSizeMode.OVERRIDE ? (previewWidth, previewHeight)
                : VoyageSettings.islandSize.PickIslandSize(previewFactor);
        campaign.CountStepsFromUnlock();
        return campaign;
    }

    static LevelNode? Find(Campaign campaign, LevelSetting wanted) =>
        campaign.levels.Find(level => level.levelState.StoryID == wanted.index);

    /// <summary>The level on the chart, once.</summary>
    public static LevelNode? Take(Campaign campaign)
    {
        if (toLoadLevelSetting is not { } wanted) return null;
        isWanted = false;
        return Find(campaign, wanted);
    }
}
