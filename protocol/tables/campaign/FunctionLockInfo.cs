namespace Proto;

/// <summary>A part of the game that opens only later. The row is a GameFunction.</summary>
public sealed class FunctionLockInfoItem : TableRow
{
    public List<int> LockType = [];   // [1, the island that has to be won]
}

public sealed class FunctionLockInfo : ConfigTable<FunctionLockInfo, FunctionLockInfoItem>;
