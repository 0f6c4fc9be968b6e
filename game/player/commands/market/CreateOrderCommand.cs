using System.Globalization;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Orders something that is sold for money, and lets the player pay for it. What he has bought comes as a push.</summary>
public sealed class CreateOrderCommand(int recharge, PlatformBase.PurchaseCallback onDone)
    : ReplyCommand<CreateOrderResponse>("recharge.createOrder", new CreateOrderRequest { RechargeId = recharge })
{
    protected override void Apply(CreateOrderResponse reply) =>
        PlatformSettings.Instance.Platform?.Pay(recharge.ToString(CultureInfo.InvariantCulture), reply.Token, onDone);
}
