namespace Varnhold.Skerrywar;

/// <summary>What the server has fixed for one battle. Two infos are equal if the server has given them the same number.</summary>
public readonly struct BattleInstanceInfo : IEquatable<BattleInstanceInfo>
{
    readonly Dictionary<VikingType, int>? levels;

    public readonly long instanceId;

    /// <summary>Coins that all raiders carry together.</summary>
    public readonly int moneyRewardMax;

    /// <exception cref="ArgumentException">A kind of raiders is listed twice.</exception>
    public BattleInstanceInfo(long instanceId, IEnumerable<Protocol.MonsterInfo> monsters, int moneyCap)
    {
        (this.instanceId, moneyRewardMax) = (instanceId, moneyCap);
        levels = monsters.ToDictionary(static monster => (VikingType)monster.Type, static monster => monster.Level);
    }

    /// <summary>The level of each kind of raiders. Empty before the first battle.</summary>
    public IReadOnlyDictionary<VikingType, int> enemyLevels => levels ?? [];

    public bool Equals(BattleInstanceInfo other) => other.instanceId == instanceId;

    public override bool Equals(object? other) => other is BattleInstanceInfo info && Equals(info);

    public override int GetHashCode() => (int)instanceId;
}
