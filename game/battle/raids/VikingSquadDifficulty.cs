using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Makes raiders as strong as the server wants their kind to be in this battle.</summary>
public sealed class VikingSquadDifficulty : Component, ISquadSetup
{
    public void SquadSetup(Squad squad) => squad.onAgentSpawned += Strengthen;

    static void Strengthen(Agent raider)
    {
        if (!IslandGameplayManager.HasInstance || raider.Get<VikingAgent>() is not { } viking) return;
        if (!IslandGameplayManager.Instance.battleInstance.enemyLevels.TryGetValue(viking.kind, out var level)) return;
        if (EnemyLevelInfo.Instance.Find(level) is not { } row) return;
        raider.maxHealth *= 1 + row.AddHp / 1000f;
        raider.HealToFull();
        raider.damageMultiplier = 1 + row.AddAttack / 1000f;
    }
}
