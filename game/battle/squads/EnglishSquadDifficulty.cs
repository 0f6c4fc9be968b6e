namespace Varnhold.Skerrywar;

/// <summary>Gives a hero's strength to each soldier who joins his squad.</summary>
public sealed class EnglishSquadDifficulty : Component, ISquadSetup, ISquadHeroSetup
{
    static readonly DebugChannelGroup debugChannel = new("EnglishSquadDifficulty");

    float healthFactor = 1, attackFactor = 1;

    public void SquadHeroSetup(Squad squad)
    {
        if (squad is not EnglishSquad { hero: { } hero }) return;
        (attackFactor, healthFactor) = (hero.attackMultiplier, hero.hpMultiplier);
        OnScreenDebug.Show(debugChannel, debugChannel.AutoChannel, 10, DebugVerbosity.Normal,
            $"{hero.GetLocalizedName()}: health × {healthFactor:0.00}, attack × {attackFactor:0.00}");
        Subscribe(squad);
    }

    public void SquadSetup(Squad squad) => Subscribe(squad);

    /// <summary>Listens to the squad, but only once, however often the squad gets ready.</summary>
    /// <remarks>Strength in only one thing doesn't count, so the first row of AttributeLevelInfo already gives a little of both.</remarks>
    void Subscribe(Squad squad)
    {
        if (healthFactor == 1 || attackFactor == 1) return;
        squad.onAgentSpawned -= ApplyTo;
        squad.onAgentSpawned += ApplyTo;
    }

    void ApplyTo(Agent agent)
    {
        agent.maxHealth *= healthFactor;
        agent.health = agent.maxHealth;
        agent.damageMultiplier = attackFactor;
    }
}
