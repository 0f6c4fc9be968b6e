using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes the gift of one of the first seven days.</summary>
public sealed class ReceiveSevenDayRewardCommand(int day) : ReplyCommand<ReceiveSevenDayRewardResponse>(
    "activity.receiveSevenDayReward", new ReceiveSevenDayRewardRequest { Day = day })
{
    /// <summary>The day whose gift is introduced to the player, whatever it is.</summary>
    const int dayOfSomethingNew = 2;

    /// <summary>A gift that is shown on a card of its own, since the player may see its kind for the first time.</summary>
    public Reward? news { get; private set; }

    protected override void Apply(ReceiveSevenDayRewardResponse reply)
    {
        DataManager.Player?.signIn.receivedDays.Add(day);
        if (reply.RewardList?.Reward.FirstOrDefault() is { } first && IsNew(first)) news = first;
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: news is null);
    }

    bool IsNew(Reward gift) => gift.Hero is not null
        || gift.Item is { ConfigId: var item } && (day == dayOfSomethingNew
            || EquipInfo.Instance._table.Exists(row => row.Levels.Contains(item)));
}
