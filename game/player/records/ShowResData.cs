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

    /// <summary>The term that says what it is for.</summary>
    public string? describe { get; }

    /// <summary>Name and amount in the player's language, such as "Gold key ×2".</summary>
    public string label => LocalizationHelpers.Translate(name ?? "") + (count > 1 ? $" ×{count}" : "");

    /// <param name="entry">The kind, the number and the count.</param>
    public ShowResData(int configId, List<int> entry) : base(configId, InfoKind.ShowRes)
    {
        (entryType, count) = ((ERewardType)entry[0], entry[2]);
        (icon, name, describe) = entryType switch
        {
            ERewardType.HeroType when HeroInfo.Instance.Find(entry[1]) is { } row =>
                (row.Sprite, row.Name, row.TraitesDesc.FirstOrDefault()),
            ERewardType.ItemType when ItemInfo.Instance.Find(entry[1]) is { } row => (row.Icon, row.Name, row.Describe),
            ERewardType.ResourceType when ResourcesInfo.Instance.Find(entry[1]) is { } row => (row.Icon, row.Name, row.DesKey),
            _ => ((string?)null, (string?)null, (string?)null),
        };
    }

    public static ShowResData Create(List<int> entry) => new(entry[1], entry);

    public static ShowResData Create(Thing thing) => Create([(int)thing.kind, thing.id, (int)thing.count]);
}
