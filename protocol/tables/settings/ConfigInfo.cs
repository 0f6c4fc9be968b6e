namespace Proto;

/// <summary>A number, or some, that the whole game goes by. What the rows mean stands in docs/economy.md.</summary>
public sealed class ConfigInfoItem : TableRow
{
    public List<int> Params = [];
}

public sealed class ConfigInfo : ConfigTable<ConfigInfo, ConfigInfoItem>;
