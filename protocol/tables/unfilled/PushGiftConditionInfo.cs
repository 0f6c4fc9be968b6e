namespace Proto;

/// <summary>When a bundle is offered.</summary>
public sealed class PushGiftConditionInfoItem : TableRow
{
    public int ConditionType;
    public List<int> Params = [];
    public int Level;
    public int Priority;
}

public sealed class PushGiftConditionInfo : ConfigTable<PushGiftConditionInfo, PushGiftConditionInfoItem>;
