namespace Proto;

/// <summary>What raiders of a level have over those of the first.</summary>
public sealed class EnemyLevelInfoItem : TableRow
{
    public int AddHp;       // per mille
    public int AddAttack;   // per mille
}

public sealed class EnemyLevelInfo : ConfigTable<EnemyLevelInfo, EnemyLevelInfoItem>;
