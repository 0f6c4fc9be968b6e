namespace Varnhold.Skerrywar.UI;

/// <summary>Remembers whose flag flies over an island: that of the hero who led the squads there when it was last won.</summary>
static class Flags
{
    static string SettingOf(LevelNode level) => $"Flag {level.levelState.StoryID}";

    public static void Plant(LevelNode level, HeroDefinition hero)
    {
        if (level.campaign!.isChapter) Settings.Set(SettingOf(level), hero.id);
        else level.levelState.flagHero = hero.id;
    }

    /// <summary>The colour of the flag. Where nobody remembers, as on another device, the first heroes take turns.</summary>
    public static Colour Of(LevelNode level)
    {
        const int firstHeroes = 3;
        var hero = level.campaign!.isChapter ? Settings.GetInt(SettingOf(level)) : level.levelState.flagHero;
        return Portraits.Of(hero > 0 ? hero : 1 + level.index % firstHeroes).cloth.tone.light;
    }
}
