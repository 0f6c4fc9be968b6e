namespace Varnhold.Skerrywar.UI;

/// <summary>The picture of an upgrade in a carousel.</summary>
public sealed class UpgradeCarouselItemIcon : UpgradeCarouselItem
{
    /// <summary>Way from one place to the next, in widths of an item.</summary>
    const float way = 0.6f;

    const float largest = 1.15f;

    // Set by the scene

    public MaskedSprite sprite = null!;
    public CanvasGroup canvasGroup = null!;

    /// <summary>The ring of an item that keys or a gamepad act on.</summary>
    static readonly MaskedSprite.BorderSettings fullBorder = new(Palette.lamp, 1, outlineWidth: 1),
        hiddenBorder = fullBorder with { width = 0, outlineWidth = 0 };

    public static SceneObject Build(float size)
    {
        var token = MaskedSprite.Build("Picture", new() { SizeDelta = new(size) });
        var item = new UpgradeCarouselItemIcon { sprite = token.Get<MaskedSprite>()!, canvasGroup = new() };
        return new("Upgrade", new RectTransform { SizeDelta = new(size) }) { item, item.canvasGroup, token };
    }

    protected override void SetContent(HeroUpgradeDefinition? definition)
    {
        if (definition is null) sprite.ClearGraphics();
        else sprite.SetUpgrade(definition, 0);
        sprite.level.Object.Parent!.Active = false;    // all begin with the first
        sprite.image.Colour = definition?.typeEnum == HeroUpgradeTypeEnum.Trait ? Palette.ink : Colour.White;
        (sprite.saturation, sprite.brightness) = selectable ? (1, 1) : (0.5f, 0.6f);
    }

    public override void UpdatePosition(float position, float target, bool snap)
    {
        base.UpdatePosition(position, target, snap);
        rect.LocalPosition = rect.LocalPosition with { X = offset * way * rect.Rect.Width };
        canvasGroup.Alpha = 1 - offset * offset;
        if ((Index - position) * (Index - target) <= 0) Object.SiblingIndex = int.MaxValue;    // what comes covers what goes
    }

    protected override void Redraw()
    {
        var middle = Math.Clamp((1 - Math.Abs(offset)) * 2 - 1, 0, 1);
        sprite.borders = [MaskedSprite.BorderSettings.Lerp(hiddenBorder, fullBorder, middle * middle * focus.amount)];
        var scale = Math.Min(largest, 1 + middle * (0.03f * hover.amount - 0.08f * buttonDown.amount) + 0.1f * FlashAmount)
            * (1 - 0.5f * offset * offset);
        sprite.Transform.LocalScale = new(scale, scale, 1);
    }
}
