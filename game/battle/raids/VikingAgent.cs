namespace Varnhold.Skerrywar;

/// <summary>Makes an agent a raider of a certain kind, and remembers whose blow was the last.</summary>
public sealed class VikingAgent : AgentComponent, IAttackResponder
{
    /// <summary>Heard when a raider has left a battle, dead or fled.</summary>
    public static event Action<VikingType>? onRemoved;

    public VikingType kind = VikingType.Sword;

    /// <summary>The kind of raiders, as levels call for it.</summary>
    public VikingReference? reference;

    /// <summary>What the raider drops when he dies.</summary>
    [NotCloned] public int goldValue;

    readonly WeakRef<Squad> lastHitter = new();

    /// <summary>What the raider costs in the plan of a raid.</summary>
    public int raidCost => reference.Alive()?.bountyCost ?? 0;

    protected override void Setup()
    {
        var agent = GetAgent()!;
        agent.dead.onEnter += () =>
        {
            Profile.RecordKill(kind);
            if (EnemyGoldDropManager.HasInstance) EnemyGoldDropManager.Instance.Drop(agent.Object, goldValue);
            (lastHitter.Target as EnglishSquad)?.PlayKillSound(this);
        };
        agent.Despawning += () =>
        {
            (lastHitter.Target as EnglishSquad)?.RecordKill(this);
            onRemoved?.Invoke(kind);
            lastHitter.Target = null;
        };
    }

    /// <summary>Called when a fall or the sea has killed the raider.</summary>
    public void ReportFall() => lastHitter.Target.Alive()?.ReportKill(null, GetAgent()!);

    public void ModifyAttack(ref Attack attack) => lastHitter.Target = attack.squad;
}
