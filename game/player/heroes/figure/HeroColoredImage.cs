/*
 * Subscribes to one entry of the figure's colour table during setup, repaints at each change, and
 * unsubscribes when destroyed.
 */
using ControlledRandomness;
using SpriteComposing;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Gives its picture one of the colours of a hero's figure.</summary>
public sealed class HeroColoredImage : Component, MonoHero.IHeroSetup
{
    public string key = "";

    MonoHero? hero;

    public bool HeroSetup(MonoHero figure, PropertyBank bank)
    {
        hero = figure;
        // Throws if the table lacks the key.
        figure.colorTable[key].Subscribe(ApplyColor);
        return true;
    }

    void ApplyColor(Colour color)
    {
        if (IsDestroyed) return;
        Get<PsdGroup>()?.SetColor(color);
        // Keeps the renderer's own alpha, so a translucent layer stays translucent.
        if (Get<SpriteRenderer>() is { } renderer) renderer.Colour = color.WithAlpha(renderer.Colour.A);
    }

    protected override void OnDestroy() => hero?.colorTable[key].Unsubscribe(ApplyColor);
}
