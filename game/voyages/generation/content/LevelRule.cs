using System.Text;
using ArcConsistency;

namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>The unknown beside the rule is at most as large as a number that depends on the level.</summary>
public sealed class LevelRule : ArcRule
{
    public LevelExpression condition = new();

    Domain domain = null!;
    LevelArcConsistency level = null!;
    int seed;

    public override string? FindFault() => Missing(Get<Domain>(), "domain") ?? condition.Compile();

    public override void CreateArcs()
    {
        domain = Get<Domain>()!;
        Arc.Create(domain, this);
        level = GetAbove<LevelArcConsistency>()!;
        seed = SaltOf(Object.Name);
    }

    public override bool Supports(Domain domain, float value) => value <= condition.Evaluate(level, seed);

    /// <summary>The salt of the noise that things with this name share.</summary>
    internal static int SaltOf(string name) => (int)Crc32.Of(Encoding.UTF8.GetBytes(name));
}
