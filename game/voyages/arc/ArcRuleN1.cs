/*
 * Strikes numbers of a and of the listed unknowns when no choice of the rest meets the condition.
 * Supports starts a depth-first Search for each number of a. The search folds one number of each
 * listed unknown into a total that begins at 0.
 */
using InspectorExpressions;

namespace ArcConsistency;

/// <summary>
/// Ties one unknown to what its others add up to by a formula: as many raiders as the ships hold, whatever each of them needs.
/// </summary>
public sealed class ArcRuleN1 : ArcRuleEnumerable
{
    [ByValue]
    public sealed class Condition : ExpressionSerialized<Condition>
    {
        [Evaluator]
        public bool Holds(float a, float total, int index) => EvaluateBool(a, total, index);
    }

    [ByValue]
    public sealed class Iterator : ExpressionSerialized<Iterator>
    {
        [Evaluator]
        public float Next(float total, float value) => EvaluateFloat(total, value);
    }

    public Condition condition = new();
    public Iterator iterator = new() { expression = "total + value" };
    public Domain a = null!;

    public override string? FindFault() => Missing(a, "a") ?? condition.Compile() ?? iterator.Compile();

    public override void CreateArcs()
    {
        base.CreateArcs();
        Arc.Create(a, this);
    }

    public override bool Supports(Domain domain, float value)
    {
        foreach (var x in a.ValuesGiven(domain, value))
            if (Search(x, 0, 0, domain, value)) return true;
        return false;
    }

    /// <summary>
    /// With x = 5, 2 and 3 left for the first unknown, 2 for the second and the default iterator,
    /// the totals tested are 4, then 5.
    /// </summary>
    bool Search(float x, float total, int index, Domain asked, float value)
    {
        // No branch is cut earlier, as a formula may lower the total again.
        if (index == domains.Count) return condition.Holds(x, total, index);
        foreach (var y in domains[index].ValuesGiven(asked, value))
            if (Search(x, iterator.Next(total, y), index + 1, asked, value)) return true;
        return false;
    }
}
