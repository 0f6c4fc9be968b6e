using ArcConsistency;

namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>Keeps the sum of the unknowns below it between two limits that depend on the level.</summary>
public sealed class LevelRuleSum : ArcRuleEnumerable
{
    public LevelExpression min = new(), max = new();

    LevelArcConsistency protoLevel = null!;
    int seed;

    public override string? FindFault() => min.Compile() ?? max.Compile();

    public override void CreateArcs()
    {
        base.CreateArcs();
        protoLevel = GetAbove<LevelArcConsistency>()!;
        seed = LevelRule.SaltOf(Object.Name);
    }

    public override bool Supports(Domain domain, float value)
    {
        var (low, high) = (min.Evaluate(protoLevel, seed), max.Evaluate(protoLevel, seed));
        return Search(0, 0);

        bool Search(int index, float sum)
        {
            if (index == domains.Count) return low <= sum && sum <= high;
            foreach (var x in domains[index].ValuesGiven(domain, value))
                if (Search(index + 1, sum + x)) return true;
            return false;
        }
    }
}
