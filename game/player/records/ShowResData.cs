using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>A price or a gift from the tables, ready to be shown.</summary>
public sealed class ShowResData : UuidRecord
{
    public long count { get; }
    public ERewardType entryType { get; }

    /// <summary>The picture; null for kinds that have none, as is the name.</summary>
    public string? icon { get; }

    /// <summary>The term of the name.</summary>
    public string? name { get; }

    /// <summary>Name and amount in the player's language, such as "Gold key ×2".</summary>
    public string label => LocalizationHelpers.Translate(name ?? "") + (count > 1 ? $" ×{count}" : "");

    /// <param name="entry">The kind, the number and the count.</param>
    public ShowResData(int configId, List<int> entry) : base(configId, InfoKind.ShowRes)
    {
        (entryType, count) = ((ERewardType)entry[0], entry[2]);
        (icon, name) = entryType switch
        {
            ERewardType.HeroType when HeroInfo.Instance.Find(entry[1]) is { } row => (row.Sprite, row.Name),
            ERewardType.ItemType when ItemInfo.Instance.Find(entry[1]) is { } row => (row.Icon, row.Name),
            ERewardType.ResourceType when ResourcesInfo.Instance.Find(entry[1]) is { } row => (row.Icon, row.Name),
            _ => ((string?)null, (string?)null),
        };
    }

    public static ShowResData Create(List<int> entry) => new(entry[1], entry);

    public static ShowResData Create(Thing thing) => Create([(int)thing.kind, thing.id, (int)thing.count]);
}
