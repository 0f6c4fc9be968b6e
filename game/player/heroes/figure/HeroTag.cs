using ControlledRandomness;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Shows its object only while the hero is "Alive", or "Dead".</summary>
public sealed class HeroTag : Component, MonoHero.IHeroSetup
{
    public string key = "";

    public bool HeroSetup(MonoHero figure, PropertyBank bank)
    {
        figure.RegisterTagged(key, Object);
        return true;
    }
}
