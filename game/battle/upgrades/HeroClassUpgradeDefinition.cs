namespace Varnhold.Skerrywar;

/// <summary>
/// A hero's class. Its levels count from 1, so the first of <see cref="HeroUpgradeDefinition.levels"/> stands for no class.
/// </summary>
public sealed class HeroClassUpgradeDefinition : SquadUpgradeDefinition
{
    /// <summary>After each of so many levels, soldiers look better armed.</summary>
    const int levelsPerLook = 3;

    /// <summary>Terms for a squad of this class, by its level.</summary>
    public string[] squadLevelTerms = new string[4];

    /// <summary>Templates of the soldiers, the plainest first. They are made when they are first needed.</summary>
    public Lazy<Agent[]> minionAgentPrefab = new([]);

    public string SquadLevelTerm(int level) => squadLevelTerms[Math.Clamp(level, 0, squadLevelTerms.Length - 1)];

    public Agent MinionAt(int level) => minionAgentPrefab.Value.ClampedAt((level - 1) / levelsPerLook);

    public override void ApplyToFigure(MonoHero figure, int level)
    {
        figure.SetMinionTemplate(MinionAt(level));
        figure.SetLevel(level);
    }

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.level = level;
        foreach (var agent in squad.agents) agent.SetLevel(level);
        squad.onAgentCreated += agent => agent.SetLevel(level);
    }
}
