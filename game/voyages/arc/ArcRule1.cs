/*
 * Keeps a number of its one unknown only if the compiled expression holds for it; CreateArcs
 * settles which unknown that is before Supports runs.
 */
using InspectorExpressions;

namespace ArcConsistency;

/// <summary>A condition on one unknown.</summary>
public sealed class ArcRule1 : ArcRule
{
    [ByValue]
    public sealed class Condition : ExpressionSerialized<Condition>
    {
        [Evaluator]
        public bool Holds(float a) => EvaluateBool(a);
    }

    public Condition condition = new();

    /// <summary>The unknown beside the rule, unless another one is named.</summary>
    public Domain a = null!;

    public override string? FindFault() => Missing(OrBeside(a), "a") ?? condition.Compile();

    public override void CreateArcs() => Arc.Create(a = OrBeside(a)!, this);

    /// <summary>
    /// The arc made above belongs to a, so ValuesGiven yields just the asked value and one
    /// evaluation decides.
    /// </summary>
    public override bool Supports(Domain domain, float value)
    {
        foreach (var x in a.ValuesGiven(domain, value))
            if (condition.Holds(x)) return true;
        return false;
    }
}
