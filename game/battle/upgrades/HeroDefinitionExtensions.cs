namespace Varnhold.Skerrywar;

/// <summary>Finds what a hero could buy next, and how he is shown.</summary>
public static class HeroDefinitionExtensions
{
    /// <summary>All upgrades that cost something.</summary>
    static readonly Lazy<List<HeroUpgradeDefinition>> purchasable =
        new(static () => [.. Assets.All<HeroUpgradeDefinition>().Where(definition => definition.levels.Any(level => level.cost > 0))]);

    /// <summary>Finds the cheapest next level of an upgrade. Those that cost nothing don't count.</summary>
    public static bool FindCheapestUpgrade(this HeroDefinition hero, out HeroUpgradeDefinition? definition, out int level, out int cost) =>
        Find(hero, int.MaxValue, int.MaxValue, static (price, best) => price < best, out definition, out level, out cost);

    public static int CheapestUpgradeCost(this HeroDefinition hero) =>
        hero.FindCheapestUpgrade(out _, out _, out var cost) ? cost : int.MaxValue;

    /// <summary>Finds the dearest next level that the player can pay.</summary>
    public static bool FindBestUpgradeWithin(this HeroDefinition hero, out HeroUpgradeDefinition? definition, out int level, out int cost,
        int budget) =>
        Find(hero, budget, int.MinValue, static (price, best) => price > best, out definition, out level, out cost);

    /// <summary>What that one costs; -1 if he can buy nothing.</summary>
    public static int BestUpgradeCostWithin(this HeroDefinition hero, int budget) =>
        hero.FindBestUpgradeWithin(out _, out _, out var cost, budget) ? cost : -1;

    static bool Find(HeroDefinition hero, int budget, int worst, Func<int, int, bool> isBetter,
        out HeroUpgradeDefinition? definition, out int level, out int cost)
    {
        (definition, level, cost) = (null, -1, worst);
        foreach (var candidate in purchasable.Value)
        {
            var next = hero.GetUpgradeLevel(candidate) + 1;
            if (!candidate.CanPurchaseLevel(hero, next)) continue;
            var price = hero.GetPrice(candidate, next);
            if (price <= 0 || price > budget || !isBetter(price, cost)) continue;
            (definition, level, cost) = (candidate, next, price);
        }
        return definition is not null;
    }

    /// <summary>The hero's colour, half as strong.</summary>
    public static Colour BannerColor(this HeroDefinition hero)
    {
        var (hue, saturation, value) = hero.color.ToHsv();
        return Colour.FromHsv(hue, saturation / 2, value);
    }

    /// <summary>The term for a squad of the hero's class and level.</summary>
    public static string ClassLevelTerm(this HeroDefinition hero) =>
        (hero.classUpgrade?.definition as HeroClassUpgradeDefinition)?.SquadLevelTerm(hero.GetClassLevel())
        ?? "UPGRADES/GENERIC/LEVEL_CLASS/MILITIA";
}
