namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Remembers what could be learnt when the player last left the training. What he let be there is no news to him any more.
/// </summary>
static class KnownLessons
{
    static readonly HashSet<(long hero, HeroUpgradeTypeEnum place)> left = [];

    static IEnumerable<(long hero, HeroUpgradeTypeEnum place)> At(HeroUpgradeTypeEnum place) =>
        SuperUpgradesManager.Instance.GetLineupHeroes().Where(hero => SlotToken.IsOpen(hero, place)).Select(hero => (hero.Uuid, place));

    /// <summary>Whether somebody of the line-up can learn something here that he couldn't then.</summary>
    public static bool HasNews(HeroUpgradeTypeEnum place) => At(place).Any(static lesson => !left.Contains(lesson));

    public static void Remember()
    {
        left.Clear();
        left.UnionWith(SuperUpgradeMenu.places.SelectMany(At));
        DataManager.changes++;    // the chart's dot follows
    }
}
