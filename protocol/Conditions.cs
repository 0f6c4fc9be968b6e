using Proto;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>What has to be done before something opens. The server insists on it, and the game says it beforehand.</summary>
public static class Conditions
{
    /// <summary>So many heroes can fight in one battle.</summary>
    public const int mostHeroes = 4;

    /// <summary>The traits of a hero that his level in his class has woken.</summary>
    public static IEnumerable<int> TraitsOf(int hero, int classLevel)
    {
        if (HeroInfo.Instance.Find(hero) is not { } row) return [];
        return row.Traites.Where((_, place) => row.TraitesLock[place] is { list: [1, var level, ..] } && classLevel >= level)
            .SelectMany(static traits => traits!.list);
    }

    internal static SkillLevelInfoItem? SkillRow(int skill, int level) => SkillLevelInfo.Instance.Find(skill * 100 + level);

    /// <summary>What opens a level of a skill: a level in the hero's class, or the island that has to be won. The other one is 0.</summary>
    public static (int classLevel, int island) OfSkill(int skill, int level) => SkillRow(skill, level)?.SkillUnLock switch
    {
        [1, var exceeded, ..] => (exceeded + 1, 0),
        [2, var island, ..] => (0, island),
        _ => (int.MaxValue, 0),
    };

    public static bool IsSkillOpen(int skill, int level, int classLevel, Func<int, bool> isWon)
    {
        var (needed, island) = OfSkill(skill, level);
        return island > 0 ? isWon(island) : classLevel >= needed;
    }

    /// <summary>The island that has to be won, and the stars that the player needs altogether, before he can go on to a chapter.</summary>
    public static (int island, int stars)? OfChapter(int chapter) =>
        ChapterInfo.Instance.Find(chapter) is { } row
            && LevelInfo.Instance._table.FindLast(level => level.ChapterBigIndex == chapter - 1) is { } last
            ? (last.number, row.UnlockNeedStars) : null;

    /// <summary>The island whose victory opens a function of the game; 0 for none.</summary>
    public static int IslandThatOpens(GameFunction function) =>
        FunctionLockInfo.Instance.Find((int)function)?.LockType is [1, var island, ..] ? island : 0;

    public static bool IsOpen(GameFunction function, Func<int, bool> isWon) =>
        IslandThatOpens(function) is > 0 and var island && isWon(island);
}
