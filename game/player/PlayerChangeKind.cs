using Proto;

namespace Varnhold.Skerrywar;

/// <summary>The parts of the player's records that can change, numbered as in the table of resources.</summary>
public enum PlayerChangeKind
{
    Gold = ResourceId.Gold,
    Diamond = ResourceId.Diamond,
    Physical = ResourceId.Physical,
    DivineEssence = ResourceId.DivineEssence,
    Prosperity = ResourceId.Prosperity,
    ConnectorId = ResourceId.ConnectorId,
    Item = ResourceId.Item,
    Name = ResourceId.Name,
    Level = ResourceId.Level,
    HeroVitality = ResourceId.HeroVitality,
    BronzeBox = ResourceId.BronzeBox,
    BigDiamonds = ResourceId.BigDiamonds,
    Task = ResourceId.Task,
    AdAttack = ResourceId.AdAttack,
    SkipBattleReward = ResourceId.SkipBattleReward,
}
