/*
 * Holds one piece of gear in two layers: the level that the server sends, and the icon and terms
 * that the item table gives for that level. Both constructors and UpdateFrom end up in LoadConfig,
 * which must run after the level is set because the level is part of the row's number.
 * SetAttribute is the way in that tells listeners.
 */
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>The piece of gear that a hero carries.</summary>
public sealed class EquipData : InfoRecord
{
    const int maxLevel = 3;

    readonly ChangeListeners<EquipData, EquipAttr> listeners = new("Equip");
    int tier;
    long getTime;

    public int level { get; private set; }
    public string icon { get; private set; } = "";

    /// <summary>The terms of the gear's name and description.</summary>
    public string name { get; private set; } = "";

    public string describe { get; private set; } = "";
    public HeroUpgradeDefinition? definition { get; }

    public EquipData(int configId) : base(configId, InfoKind.Equip)
    {
        LoadConfig();
        definition = HeroUpgrades.Find(HeroUpgradeTypeEnum.Item, configId);
    }

    /// <summary>
    /// The chained constructor looks up the table at level 0; UpdateFrom then sets the real level
    /// and looks again.
    /// </summary>
    public EquipData(Protocol.Equip equip) : this(equip.ConfigId) => UpdateFrom(equip);

    public int GetMaxLevel() => maxLevel;

    /// <summary>
    /// The level here counts from 1; HarbingerData.Train takes 1 off for the campaign.
    /// </summary>
    public HeroUpgradeDefinitionWithLevel GetDefinitionWithLevel() => new(definition, level);

    public void UpdateFrom(Protocol.Equip equip)
    {
        level = equip.Level;
        LoadConfig();
    }

    /// <summary>Reads the table. At each level the gear looks like another item.</summary>
    void LoadConfig()
    {
        // Gear 12 at level 3 reads item 1203. If either row is missing, the former icon and terms
        // stay.
        if (EquipInfo.Instance.Find(Id) is null || ItemInfo.Instance.Find(Id * 100 + level) is not { } item) return;
        (icon, name, describe) = (item.Icon, item.Name, item.Describe);
    }

    public object? GetAttribute(EquipAttr attribute) => attribute switch
    {
        EquipAttr.Icon => icon,
        EquipAttr.NameKey => name,
        EquipAttr.Tier => tier,
        EquipAttr.Level => level,
        EquipAttr.MaxGrowthLevel => maxLevel,
        EquipAttr.ConfigId => Id,
        EquipAttr.GetTime => getTime,
        _ => null,
    };

    /// <summary>
    /// The value's type must match exactly: an int passed for GetTime fails in the cast to long.
    /// </summary>
    public void SetAttribute(EquipAttr attribute, object value)
    {
        // Read before the switch overwrites it, so that listeners get the former value and an
        // equal one stays silent.
        var old = GetAttribute(attribute);
        switch (attribute)
        {
            case EquipAttr.Icon: icon = (string)value; break;
            case EquipAttr.NameKey: name = (string)value; break;
            case EquipAttr.Tier: tier = (int)value; break;
            case EquipAttr.Level: level = (int)value; break;
            case EquipAttr.GetTime: getTime = (long)value; break;
        }
        if (!value.Equals(old)) listeners.Notify(this, attribute, value, old);
    }

    /// <summary>Adds a listener to one value. Only the level and the number can change.</summary>
    public void AddAttrListener(EquipAttr attribute, ChangeHandler<EquipData, EquipAttr>? handler)
    {
        if (attribute is EquipAttr.Level or EquipAttr.ConfigId) listeners.Add(attribute, handler);
        else LoggerHelper.Error($"Regist Equip Data {attribute} Changed, but {attribute} could Never Changed");
    }

    public void AddChangeListener(ChangeHandler<EquipData, EquipAttr> handler) => listeners.all += handler;
}
