using ControlledRandomness;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Gives a material to the layers right below it.</summary>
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
