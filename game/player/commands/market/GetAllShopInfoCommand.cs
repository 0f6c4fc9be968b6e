using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks what the player has bought in the market today.</summary>
public sealed class GetAllShopInfoCommand() : ReplyCommand<GetAllShopInfoResponse>("shop.allShopInfo");
