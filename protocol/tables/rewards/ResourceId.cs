namespace Proto;

/// <summary>Currencies up to 100, then what is shown in their place now and then.</summary>
public enum ResourceId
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
