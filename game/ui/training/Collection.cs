using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>How far the player knows all that there is for heroes.</summary>
static class Collection
{
    /// <summary>The best level that the player has seen, from 1; 0 for what he has never had.</summary>
    public static int LevelOf(PlayerData player, HeroUpgradeDefinition upgrade)
    {
        var heroes = player.GetHarbingersSorted();
        var known = Profile.user.inventory.FindEntry(upgrade) is { } met ? met.level + 1 : 0;    // from charts that are drawn anew
        return Math.Max(known, upgrade.typeEnum switch
        {
            HeroUpgradeTypeEnum.Skill => heroes.Max(hero => hero.skill is { } skill && skill.Id == upgrade.ConfigId ? skill.level : 0),
            HeroUpgradeTypeEnum.Item => Math.Max(heroes.Max(hero => hero.equip is { } gear && gear.Id == upgrade.ConfigId ? gear.level : 0),
                Enumerable.Range(1, upgrade.numLevels).LastOrDefault(level => player.CountItems(upgrade.ConfigId * 100 + level) > 0)),
            HeroUpgradeTypeEnum.Trait => heroes.Exists(hero => HasTrait(hero, upgrade.ConfigId)) ? 1 : 0,
            _ => 0,
        });
    }

    /// <summary>Keeps what the player knows now, so that he still does when a hero has changed his class.</summary>
    public static void Remember(PlayerData player)
    {
        var (known, hasNews) = (Profile.user.inventory, false);
        foreach (var upgrade in HeroUpgrades.All)
        {
            var level = LevelOf(player, upgrade) - 1;
            if (level <= (known.FindEntry(upgrade)?.level ?? -1)) continue;
            Profile.AddToMetaInventory(upgrade, level, known.IsStarting(upgrade));
            hasNews = true;
        }
        if (hasNews) Profile.SaveUserSave();
    }

    static bool HasTrait(HarbingerData hero, int trait) => HeroInfo.Instance.Find(hero.Id) is { } row
        && row.Traites.Index().Any(place => hero.traitUnlocked[place.Index] && place.Item!.list.Contains(trait));
}
