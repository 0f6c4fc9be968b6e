using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks what the player has bought in the market today.</summary>
public sealed class GetAllShopInfoCommand() : ReplyCommand<GetAllShopInfoResponse>("shop.allShopInfo")
{
    protected override void Apply(GetAllShopInfoResponse reply)
    {
        var sales = DataManager.Player!.sales;
        sales.Clear();
        foreach (var sold in reply.ShopInfo.SelectMany(static shop => shop.Goods)) sales[sold.GoodsId] = sold.BuyCount;
    }
}
