using InspectorExpressions;

namespace ArcConsistency;

/// <summary>
/// Adds up its unknowns, one after another, by a formula. Some choice of them has to keep to one condition on the way and to another at the
/// end.
/// </summary>
public sealed class ArcRuleN : ArcRuleEnumerable
{
    [ByValue]
    public sealed class Condition : ExpressionSerialized<Condition>
    {
        [Evaluator]
        public bool Holds(float total, int index) => EvaluateBool(total, index);
    }

    [ByValue]
    public sealed class Iterator : ExpressionSerialized<Iterator>
    {
        [Evaluator]
        public float Next(float total, float value) => EvaluateFloat(total, value);
    }

    public Condition whileCondition = new() { expression = "1" };
    public Condition finalCondition = new();
    public Iterator iterator = new() { expression = "total + value" };

    public override string? FindFault() => whileCondition.Compile() ?? finalCondition.Compile() ?? iterator.Compile();

    public override bool Supports(Domain domain, float value) => Search(0, 0, domain, value);

    bool Search(float total, int index, Domain asked, float value)
    {
        if (!whileCondition.Holds(total, index)) return false;
        if (index == domains.Count) return finalCondition.Holds(total, index);
        foreach (var x in domains[index].ValuesGiven(asked, value))
            if (Search(iterator.Next(total, x), index + 1, asked, value)) return true;
        return false;
    }
}
