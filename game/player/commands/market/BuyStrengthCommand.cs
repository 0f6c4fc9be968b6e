using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Buys bread for gems.</summary>
public sealed class BuyStrengthCommand() : ReplyCommand<BuyStrengthResponse>("buy.buyStrength")
{
    protected override void Apply(BuyStrengthResponse reply)
    {
        DataManager.Player?.CountStaminaPurchase();
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: true);
    }
}
