namespace Varnhold.Skerrywar;

/// <summary>Makes a soldier the hero who leads a squad. While any of his soldiers is left, hits do the hero no harm.</summary>
public sealed class Standard : AgentComponent, IAttackResponder
{
    public enum StandardMode { Default = 0, ForceOn = 1, ForceOff = 2 }

    Squad? squad;

    public StandardMode mode { get; private set; }

    public bool IsProtected => mode switch
    {
        StandardMode.ForceOn => true,
        StandardMode.Default => squad is { agents.Count: > 1 },
        _ => false,
    };

    protected override void Setup()
    {
        var agent = GetAgent()!;
        if (GetEnglishSquad()?.hero?.monoHero is { } graphics) agent.spriteAnimator?.SetPartSprite(graphics.agentSpriteHero);
        if (agent.stun is { } stun) stun.SetDisableTriflowWhenDown(true);
        squad = GetSquad()!;
        squad.onAgentsChanged += ApplyProtection;
    }

    /// <summary>Keeps enemies from hunting a hero who is down and can't be hurt.</summary>
    void ApplyProtection()
    {
        if (GetAgent()?.stun is { } stun) stun.SetDisableTriflowWhenDown(IsProtected);
    }

    public void SetMode(StandardMode value)
    {
        if (value == mode) return;
        mode = value;
        ApplyProtection();
    }

    public void ModifyAttack(ref Attack attack)
    {
        if (IsProtected) attack.damage = 0;
    }

    protected override void OnDestroy()
    {
        if (squad is not null) squad.onAgentsChanged -= ApplyProtection;
    }
}
