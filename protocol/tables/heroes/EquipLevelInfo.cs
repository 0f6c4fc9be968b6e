namespace Proto;

/// <summary>A level of a piece of gear. The row is piece × 100 + level, and so is the item that shows it.</summary>
public sealed class EquipLevelInfoItem : TableRow
{
    [RowOf<ItemInfo>] public List<int> ItemConfigId = [];
    [RowOf<EquipInfo>] public int EquipId;
    [Things] public List<int> UpgradeCost = [];   // to the next level
    public List<int> TraitId = [];
}

public sealed class EquipLevelInfo : ConfigTable<EquipLevelInfo, EquipLevelInfoItem>;
