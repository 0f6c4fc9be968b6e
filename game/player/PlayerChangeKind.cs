namespace Varnhold.Skerrywar;

/// <summary>The parts of the player's records that can change. The first five are currencies, numbered as in their table.</summary>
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
