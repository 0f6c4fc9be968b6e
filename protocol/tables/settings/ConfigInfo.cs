namespace Proto;

/// <summary>A number, or some, that the whole game goes by. What the rows mean stands in docs/economy.md.</summary>
public sealed class ConfigInfoItem : TableRow
{
    public List<int> Params = [];
}

public sealed class ConfigInfo : ConfigTable<ConfigInfo, ConfigInfoItem>
{
    /// <summary>The numbers of one setting.</summary>
    public static List<int> Of(int setting) =>
        Instance.Find(setting)?.Params ?? throw new KeyNotFoundException($"{TablesConfig.PathOf(nameof(ConfigInfo))} has no row {setting}");
}
