namespace Varnhold.Skerrywar.UI;

/// <summary>Kinds of things that are sold for money.</summary>
public enum RechargeItemType { None = -1, Recharge = 0, FirstRecharge = 1, MonthCard = 2 }
