namespace Proto;

/// <summary>What opens only later. 1 is what the villages send.</summary>
public sealed class FunctionLockInfoItem : TableRow
{
    public List<int> LockType = [];   // [1, the island that has to be won]
}

public sealed class FunctionLockInfo : ConfigTable<FunctionLockInfo, FunctionLockInfoItem>;
