/*
 * Ties a sum, itself an unknown, to the listed unknowns, and strikes numbers on both sides that no
 * complete addition bears out.
 */
namespace ArcConsistency;

/// <summary>The sum of its unknowns is an unknown itself, beside the rule. None of them may be negative.</summary>
public sealed class ArcRuleSum : ArcRuleEnumerable
{
    [NotCloned]
    public DomainSum sumDomain { get; private set; } = null!;

    public override void CreateArcs()
    {
        base.CreateArcs();
        sumDomain = Object.GetOrAdd<DomainSum>();
        Arc.Create(sumDomain, this);
    }

    public override bool Supports(Domain domain, float value)
    {
        foreach (var sum in sumDomain.ValuesGiven(domain, value))
            if (SumReaches(sum, 0, 0, domain, value)) return true;
        return false;
    }

    bool SumReaches(float target, float total, int index, Domain asked, float value)
    {
        // The exact comparison relies on DomainSum adding in the same order from 0, so that
        // rounding agrees.
        if (index == domains.Count) return total == target;
        // Cutting here relies on there being no negatives; an equal total goes on, since zeros may
        // follow.
        if (target < total) return false;
        foreach (var x in domains[index].ValuesGiven(asked, value))
            if (SumReaches(target, total + x, index + 1, asked, value)) return true;
        return false;
    }
}
