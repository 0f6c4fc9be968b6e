namespace Varnhold.Skerrywar.UI;

/// <summary>What something in the market takes at the moment: gems, a key, a film, or nothing.</summary>
public enum ShopBoxState { NONE = 0, NeedGold = 1, NeedProp = 2, AdFree = 3, Open = 4, SellOut = 5 }
