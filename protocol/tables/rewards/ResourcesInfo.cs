namespace Proto;

/// <summary>A currency. The row is a ResourceId.</summary>
public sealed class ResourcesInfoItem : TableRow
{
    [Term] public string Name = "";
    [Picture] public string Icon = "";
    [Picture] public string top_icon = "";
    [Term] public string DesKey = "";
}

public sealed class ResourcesInfo : ConfigTable<ResourcesInfo, ResourcesInfoItem>;
