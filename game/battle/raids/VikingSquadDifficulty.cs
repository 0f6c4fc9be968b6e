using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Makes raiders as strong as the server wants their kind to be in this battle.</summary>
public sealed class VikingSquadDifficulty : Component, ISquadSetup
{
    static readonly DebugChannelGroup debugChannel = new("VikingSquadDifficulty");

    public void SquadSetup(Squad squad) => squad.onAgentSpawned += Strengthen;

    static void Strengthen(Agent raider)
    {
        if (!IslandGameplayManager.HasInstance || raider.Get<VikingAgent>() is not { } viking) return;
        if (!IslandGameplayManager.Instance.battleInstance.enemyLevels.TryGetValue(viking.kind, out var level)) return;
        if (EnemyLevelInfo.Instance.Find(level) is not { } row) return;
        raider.maxHealth *= 1 + row.AddHp / 1000f;
        raider.HealToFull();
        raider.damageMultiplier = 1 + row.AddAttack / 1000f;
        OnScreenDebug.Show(debugChannel, (int)viking.kind, 10, DebugVerbosity.Normal,
            $"{viking.kind} of level {level}: health {raider.maxHealth:0.00}, attack × {raider.damageMultiplier:0.00}");
    }
}
