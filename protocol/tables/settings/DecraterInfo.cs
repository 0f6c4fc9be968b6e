namespace Proto;

/// <summary>Pictures of decorations.</summary>
public sealed class DecraterInfoItem : TableRow
{
    [Picture] public string tupian = "";
}

public sealed class DecraterInfo : ConfigTable<DecraterInfo, DecraterInfoItem>;
