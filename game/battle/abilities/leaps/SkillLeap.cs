namespace Varnhold.Skerrywar;

/// <summary>The leaps that an agent makes by one skill, with a ribbon behind him. He may have several such skills.</summary>
sealed class SkillLeap
{
    readonly Agent agent;
    readonly JumpComponent jump;
    JumpTrail trail;

    /// <summary>Whether the agent leaps by this skill, and not by another one of his.</summary>
    bool isUnderWay;

    /// <param name="landed">Called when the agent stands again.</param>
    /// <param name="flying">Called in each frame of a leap.</param>
    public SkillLeap(Agent agent, Action landed, Action? flying = null)
    {
        this.agent = agent;
        jump = agent.GetOrAddComponent<JumpComponent>();
        ((IAgentSetup)jump).Setup(agent);
        jump.jumpState.AddUpdate(() =>
        {
            if (!isUnderWay) return;
            trail.Follow(agent);
            flying?.Invoke();
        });
        jump.jumpState.onExit += () => trail.End();
        jump.Landed += () =>
        {
            if (!isUnderWay) return;
            isUnderWay = false;
            landed();
        };
    }

    public bool isFlying => jump.jumpState.isActive;

    public float remainingTime => jump.RemainingTime;

    public void Begin(NavPos landing, IProjectileSolver solver, AudioEventReference sound)
    {
        isUnderWay = true;
        jump.Jump(landing, solver);
        trail.Begin(agent);
        FightSounds.PlayCombatEvent(sound, agent);
    }
}
