using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes over something that was bought and has arrived.</summary>
public sealed class RechargeAwardPushHandler() : PushHandler<RechargeAwardResponse>("push.rechargeAward")
{
    protected override void Apply(RechargeAwardResponse message)
    {
        if (message.RechargeInfo is { } bought) DataManager.Instance.UpdateRechargeData(bought);
        RewardManager.Instance.ApplyRewards(message.Rewards, showMenu: true);
        if (message.RechargeInfo is { RechargeId: Proto.Recharges.monthCard })
            LoginHub.ShowNotice?.Invoke("UI/Recharge/MonthCard/GetTips", NoticeStyle.Purchase);
    }
}
