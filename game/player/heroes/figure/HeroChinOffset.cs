using ControlledRandomness;
using SpriteComposing;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Moves a head so that all chins are at one height, whatever the jaw.</summary>
public sealed class HeroChinOffset : Component, MonoHero.IHeroSetup
{
    public float chinY = -0.92f;

    public bool HeroSetup(MonoHero figure, PropertyBank bank)
    {
        Object.Parent!.Transform.Position += new Vector3(0, chinY - Get<PsdGroup>()!.area.Y, 0);
        return true;
    }
}
