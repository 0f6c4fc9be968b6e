using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>One of the things that a chest can hold.</summary>
/// <param name="chance">0 to 1.</param>
public readonly record struct ChestContent(ShowResData thing, float chance)
{
    /// <summary>All that a chest can hold, as the table has it.</summary>
    /// <param name="isLucky">With better luck the commonest thing is not among it.</param>
    public static List<ChestContent> Of(int chest, bool isLucky = false)
    {
        if (TreasureBoxInfo.Instance.Find(chest) is not { } box || ProduceInfo.Instance.Find(box.ProduceInfoId) is not { } row) return [];
        var weights = RewardManager.ProduceWeights(row);
        if (isLucky) weights[weights.IndexOf(weights.Max())] = 0;
        float sum = weights.Sum();
        return [.. RewardManager.ToShowResInfos(row.Product).Zip(weights, (thing, weight) => new ChestContent(thing, weight / sum))
            .Where(static content => content.chance > 0)];
    }

    /// <summary>What a chest mostly holds, the commonest last. All gear counts as one thing here, and so do all ribbons.</summary>
    public static List<(string picture, float chance)> Commonest(int chest, int count, bool isLucky) =>
        [.. Of(chest, isLucky).GroupBy(static content => content.kind)
            .Select(static kind => (picture: kind.First().thing.icon ?? "", chance: kind.Sum(static content => content.chance)))
            .OrderByDescending(static kind => kind.chance).Take(count).Reverse()];

    string kind => thing.entryType == ERewardType.ItemType
        && ItemInfo.Instance.Find(thing.Id) is { UseType: ItemKind.Ribbon or ItemKind.Gear } item
        ? $"items {item.UseType}" : thing.icon ?? "";
}
