using ArcConsistency;

namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>The unknown beside the rule keeps to a condition that depends on the level.</summary>
public sealed class LevelRule1 : ArcRule
{
    public LevelExpression1 condition = new();

    LevelArcConsistency level = null!;
    int seed;

    public override string? FindFault() => Missing(Get<Domain>(), "domain") ?? condition.Compile();

    public override void CreateArcs()
    {
        Arc.Create(Get<Domain>()!, this);
        level = GetAbove<LevelArcConsistency>()!;
        seed = LevelRule.SaltOf(Object.Name);
    }

    public override bool Supports(Domain domain, float value) => condition.Evaluate(level, seed, value);
}
