using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Buys something in the market.</summary>
public sealed class BuyGoodsCommand(int shop, int goods)
    : ReplyCommand<BuyGoodsResponse>("shop.buyGoods", new BuyGoodsRequest { ShopId = shop, ItemId = goods, Count = 1 })
{
    protected override void Apply(BuyGoodsResponse reply)
    {
        var sales = DataManager.Player!.sales;
        sales[goods] = sales.GetValueOrDefault(goods) + 1;
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: true);
    }
}
