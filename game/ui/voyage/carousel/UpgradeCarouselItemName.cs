namespace Varnhold.Skerrywar.UI;

/// <summary>The name of an upgrade in a carousel.</summary>
public sealed class UpgradeCarouselItemName : UpgradeCarouselItem
{
    const float restAlpha = 0.85f, closedAlpha = 0.75f;

    // Set by the scene

    public Label label = null!;

    /// <summary>Words for a place without an upgrade.</summary>
    public string emptyString = "";

    /// <summary>How far a name slides on its way to the next place, as a part of its width.</summary>
    public float travelDist = 0.5f;

    public static SceneObject Build(Vector2 size, string nothing)
    {
        var name = new UpgradeCarouselItemName { label = Lettering.Name(default, Lettering.islandName), emptyString = nothing };
        return new("Name", new RectTransform { SizeDelta = size }) { name, name.label };
    }

    protected override void SetContent(HeroUpgradeDefinition? definition) => label.words = definition?.nameTerm ?? emptyString;

    protected override void Redraw()
    {
        var way = MathF.Sign(rect.LocalScale.X);    // a mirrored menu turns its words back
        rect.Pivot = new(0.5f - offset * travelDist * way, 0.5f);
        var strength = Math.Max(focus.amount, Math.Max(hover.amount, buttonDown.amount));
        var colour = Palette.ink.WithAlpha(Maths.Lerp(restAlpha, 1, strength) * Math.Clamp(1 - offset * offset, 0, 1)
            * (selectable ? 1 : closedAlpha));
        label.Colour = Colour.Lerp(colour, Colour.White, FlashAmount);
    }
}
