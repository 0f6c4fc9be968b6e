using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes the gift of one of the first seven days.</summary>
public sealed class ReceiveSevenDayRewardCommand(int day) : ReplyCommand<ReceiveSevenDayRewardResponse>(
    "activity.receiveSevenDayReward", new ReceiveSevenDayRewardRequest { Day = day })
{
    /// <summary>The day whose gift is introduced to the player, whatever it is.</summary>
    const int dayOfSomethingNew = 2;

    /// <summary>
    /// Whether the gift gets a card of its own if nothing else comes with it: the player may see its kind for the first time.
    /// </summary>
    public bool isNews { get; private set; }

    protected override void Apply(ReceiveSevenDayRewardResponse reply)
    {
        DataManager.Player?.signIn.receivedDays.Add(day);
        if (reply.RewardList?.Reward.FirstOrDefault() is { } first) isNews = IsNew(first);
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: false);
    }

    bool IsNew(Reward gift) => gift.Hero is not null
        || gift.Item is { ConfigId: var item } && (day == dayOfSomethingNew
            || EquipInfo.Instance._table.Exists(row => row.Levels.Contains(item)));
}
