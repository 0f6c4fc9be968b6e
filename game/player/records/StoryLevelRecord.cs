using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>How the player has done on one island, with what the tables say about it.</summary>
public sealed class StoryLevelRecord : InfoRecord
{
    readonly LevelInfoItem row;

    /// <summary>Heard when the server has told something new about the island.</summary>
    public event Action<StoryLevelRecord>? Changed;

    public bool Won { get; private set; }

    /// <summary>One number for each condition: 1 if it has been met.</summary>
    public List<int> Stars { get; }

    public List<int> StarConditions => row.StarConditions;
    public List<int> FirstReward => row.FirstReward;
    public List<int> NormalReward => row.NormalReward;
    public List<IntegerList?> StarReward => row.StarReward;

    /// <summary>The kinds of raiders with their strength.</summary>
    public List<IntegerList?> Enemies => row.Enemies;

    public List<IntegerList?> TraitesRewards => row.TraitesRewards;

    /// <summary>The terms of the conditions.</summary>
    public List<string> StarConditionTexts { get; }

    public int ChapterBigIndex => row.ChapterBigIndex;
    public int ChapterSmallIndex => row.ChapterSmallIndex;

    StoryLevelRecord(StoryInfo story, LevelInfoItem row) : base(story.StoryId, InfoKind.Level)
    {
        this.row = row;
        (Won, Stars) = (story.IsWin, [.. story.Star]);
        StarConditionTexts = row.StarConditions.ConvertAll(condition => StarCondtionInfo.Instance.Find(condition)?.ConditonDesc ?? "");
    }

    /// <returns>The record; null, with a line in the log, if the message makes no sense or there is no such island.</returns>
    public static StoryLevelRecord? FromStoryInfo(StoryInfo? story)
    {
        if (story is null) LoggerHelper.Error("Try Build storyInfo but Proto Data Invalid. (storyInfo == null)");
        else if (story.StoryId <= 0) LoggerHelper.Error("Try Build storyInfo but Proto Data Invalid. TruestoryInfo.StoryId <= 0");
        else if (LevelInfo.Instance.Find(story.StoryId) is { } row) return new(story, row);
        else LoggerHelper.Error($"The server speaks of level {story.StoryId}, which this game doesn't have");
        return null;
    }

    public void UpdateFrom(StoryInfo story)
    {
        Won = story.IsWin;
        Stars.Clear();
        Stars.AddRange(story.Star);
        Changed?.Invoke(this);
    }
}
