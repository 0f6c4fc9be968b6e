namespace Proto;

/// <summary>What a month card changes.</summary>
public sealed class PrivilegeInfoItem : TableRow
{
    public int Type;   // a PrivilegeKind
    public List<int> Params = [];
}

public sealed class PrivilegeInfo : ConfigTable<PrivilegeInfo, PrivilegeInfoItem>;
