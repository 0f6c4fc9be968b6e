/*
 * Keeps a number of one unknown only while some number left for the other makes the expression
 * true.
 */
using InspectorExpressions;

namespace ArcConsistency;

/// <summary>A condition on two unknowns.</summary>
public sealed class ArcRule2 : ArcRule
{
    [ByValue]
    public sealed class Condition : ExpressionSerialized<Condition>
    {
        [Evaluator]
        public bool Holds(float a, float b) => EvaluateBool(a, b);
    }

    public Condition condition = new();

    /// <summary>The first one may stand beside the rule.</summary>
    public Domain a = null!, b = null!;

    public override string? FindFault() => Missing(OrBeside(a), "a") ?? Missing(b, "b") ?? condition.Compile();

    public override void CreateArcs()
    {
        // Written back because Supports reads the field itself.
        Arc.Create(a = OrBeside(a)!, this);
        Arc.Create(b, this);
    }

    /// <summary>
    /// For a &gt; b with 2 and 3 left for b, 3 passes on (3, 2) and 2 fails twice.
    /// </summary>
    public override bool Supports(Domain domain, float value)
    {
        foreach (var x in a.ValuesGiven(domain, value))
            foreach (var y in b.ValuesGiven(domain, value))
                if (condition.Holds(x, y)) return true;
        return false;
    }
}
