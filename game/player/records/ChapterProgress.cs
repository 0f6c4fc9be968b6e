using Proto;

namespace Varnhold.Skerrywar;

/// <summary>How far the player has come in a chapter.</summary>
public sealed class ChapterProgress
{
    readonly PlayerData player;
    readonly List<int> levels;

    public int chapterId { get; }

    /// <summary>The term of the chapter's name.</summary>
    public string name { get; }

    public string picture { get; }

    /// <summary>The colour in hexadecimal digits.</summary>
    public string maskColor { get; }

    public int maximumStars => 3 * levels.Count;
    public int earnedStars { get; private set; }
    public bool unlocked { get; private set; }

    public ChapterProgress(PlayerData player, ChapterInfoItem row)
    {
        (this.player, chapterId, name, picture, maskColor) = (player, row.number, row.name, row.tupian, row.MaskColor);
        levels = [.. LevelInfo.Instance._table.Where(level => level.ChapterBigIndex == chapterId).Select(level => level.number)];
        Refresh();
    }

    /// <summary>Brings the counts up to date.</summary>
    public void Refresh()
    {
        earnedStars = levels.Sum(level => player.FindLevelProgress(level)?.Stars.Count(star => star == 1) ?? 0);
        unlocked = player.unlockedChapterId >= chapterId;
    }
}
