namespace Proto;

/// <summary>What the player is told when the server refuses something.</summary>
public sealed class ErrorCodeInfoItem : TableRow
{
    [Term] public string Key = "";
}

public sealed class ErrorCodeInfo : ConfigTable<ErrorCodeInfo, ErrorCodeInfoItem>;
