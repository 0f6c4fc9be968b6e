using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A stack of things that the player has.</summary>
public sealed class ItemData : UuidRecord
{
    public long count;

    /// <summary>How many items are shown in one place.</summary>
    public int dumpCount { get; private set; }

    public ItemKind useType { get; private set; }
    public ItemEffect useEffectType { get; private set; }
    public ItemPlace jumpType { get; private set; }
    public string icon { get; private set; } = "";

    /// <summary>The terms of the item's name and description.</summary>
    public string name { get; private set; } = "";

    public string describe { get; private set; } = "";

    /// <summary>Where the player can get more of the item.</summary>
    public List<int> getPath { get; private set; } = [];

    public ItemData(int configId, long uuid, long count) : base(configId, uuid, InfoKind.Item)
    {
        this.count = count;
        LoadConfig(configId);
    }

    public ItemData(Protocol.Item item) : this(item.ConfigId, item.Uuid, item.Count) { }

    /// <summary>Makes a stack that is only shown.</summary>
    public static ItemData Create(int configId, long count) => new(configId, 0, count);

    /// <returns>The stack; null, with a line in the log, if the message makes no sense.</returns>
    public static ItemData? Build(Protocol.Item? item)
    {
        var wrong = item is null ? "(itemData == null)"
            : item.Uuid <= 0 ? "itemData.Uuid <= 0"
            : item.ConfigId <= 0 ? "itemData.configId <= 0" : null;
        if (wrong is null) return new(item!);
        LoggerHelper.Error("Try Build ItemData but Proto Data Invalid. " + wrong);
        return null;
    }

    public void UpdateFrom(Protocol.Item item) => count = item.Count;

    public void LoadConfig(int configId)
    {
        if (ItemInfo.Instance.Find(configId) is not { } row) return;
        (dumpCount, useType, useEffectType, jumpType) = (row.DumpCount, row.UseType, row.UseEffectType, row.JumpType);
        (icon, name, describe, getPath) = (row.Icon, row.Name, row.Describe, row.GetPath);
    }
}
