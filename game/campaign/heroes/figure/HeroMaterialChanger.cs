using ControlledRandomness;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Gives the layers right below it a material.</summary>
public sealed class HeroMaterialChanger : Component, MonoHero.IHeroSetup
{
    public Material material = null!;

    public bool HeroSetup(MonoHero figure, PropertyBank bank)
    {
        foreach (var child in Object.Children)
            if (child.Get<SpriteRenderer>() is { } renderer) renderer.Material = material;
        return true;
    }
}
