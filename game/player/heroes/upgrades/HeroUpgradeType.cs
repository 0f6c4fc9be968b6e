namespace Varnhold.Skerrywar;

/// <summary>How upgrades of one kind are shown, and whether new heroes can begin with one.</summary>
public sealed class HeroUpgradeType : DataAsset
{
    public HeroUpgradeTypeEnum typeEnum;

    // Terms
    public string nameTerm = "", descriptionTerm = "", unknownNameTerm = "", unknownDescriptionTerm = "";
    public string startItemLockedTerm = "", startItemUnlockedTerm = "";

    public bool canBeStartItem;
    public Sprite? mask, unknownIcon;
}
