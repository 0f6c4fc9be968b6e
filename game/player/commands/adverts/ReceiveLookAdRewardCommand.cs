using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes the gems for every few films.</summary>
public sealed class ReceiveLookAdRewardCommand() : ReplyCommand<ReceiveLookAdRewardResponse>("advert.receiveLookAdReward")
{
    protected override void Apply(ReceiveLookAdRewardResponse reply)
    {
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: true);
        if (DataManager.Player is not { } player) return;
        player.adverts.CountClaim();
        player.adverts.ConsumeClaim();
    }
}
