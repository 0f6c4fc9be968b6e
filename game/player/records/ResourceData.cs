using Proto;

namespace Varnhold.Skerrywar;

/// <summary>One of the player's currencies.</summary>
public sealed class ResourceData : InfoRecord
{
    public double count;

    public string icon { get; private set; } = "";

    /// <summary>The terms of the currency's name and description.</summary>
    public string name { get; private set; } = "";

    public string describe { get; private set; } = "";

    public ResourceData(int configId, long amount) : base(configId, InfoKind.Resource)
    {
        count = amount;
        LoadConfig(configId);
    }

    public static ResourceData Create(int configId, long amount) => new(configId, amount);

    public void LoadConfig(int configId)
    {
        if (ResourcesInfo.Instance.Find(configId) is { } row) (icon, name, describe) = (row.Icon, row.Name, row.DesKey);
        else if (ItemInfo.Instance.Find(configId) is { } item) icon = item.Icon;
        else LoggerHelper.Error($"There is no resource and no item {configId}");
    }

    public static explicit operator long(ResourceData resource) => (long)resource.count;
}
