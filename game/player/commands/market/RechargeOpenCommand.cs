using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Tells the server that the player looks at what is sold for money.</summary>
public sealed class RechargeOpenCommand() : GameCommand("recharge.Open", new RechargeOpenRequest(), showLoading: false);
