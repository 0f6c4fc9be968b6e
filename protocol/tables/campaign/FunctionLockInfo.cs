namespace Proto;

/// <summary>A part of the game that opens only later. Row 1 is the coins that the villages send.</summary>
public sealed class FunctionLockInfoItem : TableRow
{
    public List<int> LockType = [];   // [1, the island that has to be won]
}

public sealed class FunctionLockInfo : ConfigTable<FunctionLockInfo, FunctionLockInfoItem>;
