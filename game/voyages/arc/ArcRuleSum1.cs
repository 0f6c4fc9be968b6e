using InspectorExpressions;

namespace ArcConsistency;

/// <summary>
/// Keeps the sum of its unknowns between two limits that depend on another one, as many kinds of plants as a season bears. None of them may
/// be negative.
/// </summary>
public sealed class ArcRuleSum1 : ArcRuleEnumerable
{
    [ByValue]
    public sealed class SumCondition : ExpressionSerialized<SumCondition>
    {
        [Evaluator]
        public float Of(float a, int count) => EvaluateFloat(a, count);
    }

    public SumCondition min = new(), max = new();

    /// <summary>The unknown beside the rule, unless another one is named.</summary>
    public Domain a = null!;

    public override string? FindFault() => Missing(OrBeside(a), "a") ?? min.Compile() ?? max.Compile();

    public override void CreateArcs()
    {
        base.CreateArcs();
        Arc.Create(a = OrBeside(a)!, this);
    }

    public override bool Supports(Domain domain, float value)
    {
        foreach (var x in a.ValuesGiven(domain, value))
            if (SumWithin(min.Of(x, domains.Count), max.Of(x, domains.Count), 0, 0, domain, value)) return true;
        return false;
    }

    bool SumWithin(float low, float high, float total, int index, Domain asked, float value)
    {
        if (index == domains.Count) return low <= total && total <= high;
        if (total > high) return false;
        foreach (var x in domains[index].ValuesGiven(asked, value))
            if (SumWithin(low, high, total + x, index + 1, asked, value)) return true;
        return false;
    }
}
