/*
 * Keeps a number of one unknown only while the other two still have a pair that makes the
 * expression true.
 */
using InspectorExpressions;

namespace ArcConsistency;

/// <summary>A condition on three unknowns.</summary>
public sealed class ArcRule3 : ArcRule
{
    [ByValue]
    public sealed class Condition : ExpressionSerialized<Condition>
    {
        [Evaluator]
        public bool Holds(float a, float b, float c) => EvaluateBool(a, b, c);
    }

    public Condition condition = new();

    /// <summary>The first one may stand beside the rule.</summary>
    public Domain a = null!, b = null!, c = null!;

    /// <summary>
    /// A missing b or c has to be reported here, since CreateArcs uses both unchecked.
    /// </summary>
    public override string? FindFault() => Missing(OrBeside(a), "a") ?? Missing(b, "b") ?? Missing(c, "c") ?? condition.Compile();

    public override void CreateArcs()
    {
        Arc.Create(a = OrBeside(a)!, this);
        Arc.Create(b, this);
        Arc.Create(c, this);
    }

    public override bool Supports(Domain domain, float value)
    {
        // The asked unknown gives one number, so with 4 and 5 left for the others up to 20 triples
        // are tried.
        foreach (var x in a.ValuesGiven(domain, value))
            foreach (var y in b.ValuesGiven(domain, value))
                foreach (var z in c.ValuesGiven(domain, value))
                    if (condition.Holds(x, y, z)) return true;
        return false;
    }
}
