namespace Proto;

/// <summary>A kind of house.</summary>
public sealed class HouseTypeInfoItem : TableRow
{
    public int HouseType;
    [Picture] public string HouseIcon = "";
}

public sealed class HouseTypeInfo : ConfigTable<HouseTypeInfo, HouseTypeInfoItem>;
