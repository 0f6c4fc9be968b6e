namespace Proto;

/// <summary>A piece of gear that a hero carries.</summary>
public sealed class EquipInfoItem : TableRow
{
    [RowOf<EquipLevelInfo>] public List<int> Levels = [];
}

public sealed class EquipInfo : ConfigTable<EquipInfo, EquipInfoItem>;
