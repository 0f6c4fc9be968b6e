using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Takes over what the server gives, and makes records of it that screens can show. A reward holds what the player has after it; how much
/// of that he has just won is told beside it, to be shown.
/// </summary>
public sealed class RewardManager : Singleton<RewardManager>
{
    public delegate void Menu(RewardList list, Action? onDone, int times);

    /// <summary>The screen that shows what was won, and calls back when it closes.</summary>
    [NotCloned] public Menu? menu;

    /// <param name="showMenu">
    /// Whether the player is shown what he has won. If not, or if that is nothing, <paramref name="onDone"/> is called at once.
    /// </param>
    /// <param name="times">How many times as much as usual it is. The amounts are marked with that.</param>
    public void ApplyRewards(RewardList? list, bool showMenu, Action? onDone = null, int times = 1)
    {
        if (list is null) return;
        foreach (var reward in list.Reward) ApplyReward(reward);
        if (showMenu) Show(list, onDone, times);
        else onDone?.Invoke();
    }

    /// <summary>Shows what the player has won and has already. If that is nothing, <paramref name="onDone"/> is called at once.</summary>
    public void Show(RewardList? list, Action? onDone = null, int times = 1)
    {
        if (menu is not null && list is { Reward.Count: > 0 }) menu(list, onDone, times);
        else onDone?.Invoke();
    }

    public void ApplyReward(Reward reward)
    {
        if (DataManager.Player is not { } player) return;
        switch (reward)
        {
            case { Type: ERewardType.ResourceType, Resource: { } resource }:
                player.SetAttribute((PlayerChangeKind)resource.ConfigId, resource); break;
            case { Type: ERewardType.ItemType, Item: { } item }: player.UpdateItem(item); break;
            case { Type: ERewardType.HeroType, Hero: { } hero }: player.UpdateHarbingers([hero]); break;    // a new one, mostly
        }
    }

    /// <summary>The record of what was won; null for kinds that can't be shown.</summary>
    public static InfoRecord? ToRewardInfo(Reward reward) => reward switch
    {
        { Type: ERewardType.ResourceType, Resource: { } resource } => ResourceData.Create(resource.ConfigId, reward.RewardCount),
        { Type: ERewardType.ItemType, Item: { } item } => ItemData.Create(item.ConfigId, reward.RewardCount),
        { Type: ERewardType.HeroType, Hero: { } hero } => HarbingerData.CreateDisplay(hero.ConfigId),
        _ => null,
    };

    /// <param name="sort">Whether heroes come before things and those before currencies. Otherwise the order is the server's.</param>
    public static List<InfoRecord> ToRewardInfos(IEnumerable<Reward> rewards, bool sort) =>
        Sorted(rewards.Select(ToRewardInfo).OfType<InfoRecord>(), sort);

    // The content of parcels, and prices

    public static List<RewardInfoRecord> BuildProduceInfos(ProduceInfoItem row) =>
        [.. Enumerable.Range(0, row.Product.Count).Select(entry => new RewardInfoRecord(row, entry))];

    public static List<InfoRecord> BuildProduceInfos(IEnumerable<ProduceInfoItem> rows, bool sort) =>
        Sorted(rows.SelectMany(BuildProduceInfos), sort);

    /// <summary>Chance of each entry, in hundredths of a per cent.</summary>
    public static List<int> ProduceWeights(params IEnumerable<ProduceInfoItem> rows) =>
        [.. rows.SelectMany(row => row.Product).Select(entry => entry!.list[3])];

    public static ShowResData ToShowResInfo(List<int> entry) => ShowResData.Create(entry);

    public static List<ShowResData> ToShowResInfos(IEnumerable<IntegerList?> entries) =>
        [.. entries.Select(entry => ToShowResInfo(entry!.list))];

    /// <summary>All that is in some parcels, by their rows of ProduceInfo.</summary>
    public static List<ShowResData> ThingsIn(IEnumerable<int> parcels) =>
        [.. parcels.SelectMany(static parcel => ToShowResInfos(ProduceInfo.Instance.Find(parcel)!.Product))];

    static List<InfoRecord> Sorted(IEnumerable<InfoRecord> records, bool sort) => [.. sort ? records.Order() : records];
}
