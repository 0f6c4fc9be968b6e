namespace Varnhold.Skerrywar;

/// <summary>What of the player's records has changed. The first five are currencies, numbered as in their table.</summary>
public enum PlayerChangeKind
{
    Gold = 1,
    Diamond,
    Physical,
    DivineEssence,
    Prosperity,
    ConnectorId = 100,
    Item,
    Name,
    Level,
    HeroVitality,
    BronzeBox,
    BigDiamonds,
    Task,
    AdAttack,
    SkipBattleReward,
}
