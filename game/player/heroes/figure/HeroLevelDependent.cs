using ControlledRandomness;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Shows its object only on heroes of some levels. The first two levels count as 0.</summary>
public sealed class HeroLevelDependent : Component, MonoHero.IHeroSetup
{
    public int minLevel, maxLevel = 3;

    public bool HeroSetup(MonoHero figure, PropertyBank bank)
    {
        ApplyLevel(figure.heroRecord!.classUpgrade?.level ?? 0);
        figure.onLevelChanged += ApplyLevel;
        return true;
    }

    void ApplyLevel(int level)
    {
        var shown = Math.Max(0, level - 1);
        if (!IsDestroyed) Object.Active = minLevel <= shown && shown <= maxLevel;
    }
}
