namespace Proto;

/// <summary>What raiders have over others. EnemyLevelInfo has taken its place.</summary>
public sealed class EnemyInfoItem : TableRow
{
    public int AddHp;
    public int AddAttack;
}

public sealed class EnemyInfo : ConfigTable<EnemyInfo, EnemyInfoItem>;
