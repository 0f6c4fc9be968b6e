using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>The picture of an upgrade and its level, on the control that holds it: see <see cref="Controls.Upgrade"/>.</summary>
public sealed class MaskedSprite : Component
{
    public Image image = null!;
    public Text level = null!;

    /// <param name="level">The upgrade's level; 0 is the first. It is not shown for upgrades with a single level.</param>
    public void SetUpgrade(HeroUpgradeDefinition definition, int level)
    {
        image.Sprite = definition.infoSprite
            ?? definition.AbilityPrefab?.GetBelow<ActiveAbility>(inactive: true)?._iconSprite ?? Pictures.Named("rune");
        image.Object.Active = true;
        this.level.Object.Parent!.Active = definition.numLevels > 1;
        this.level.Value = IntStringCache.GetNumber(level + 1);
    }

    public void SetUpgrade(SerializableHeroUpgrade upgrade) => SetUpgrade(upgrade.definition, upgrade.level);

    /// <summary>Shows an empty place.</summary>
    public void ClearGraphics() => image.Object.Active = level.Object.Parent!.Active = false;
}
