/*
 * Lists the distinct totals of one number from each of the rule's unknowns, built anew by
 * recursion whenever its initial values are asked for.
 */
namespace ArcConsistency;

/// <summary>The sums that the unknowns of the rule beside it can come to.</summary>
public sealed class DomainSum : Domain
{
    ArcRuleSum? sumRule;

    public ArcRuleSum SumRule =>
        sumRule = sumRule.Alive() ?? Get<ArcRuleSum>()
        ?? throw new InvalidOperationException($"{Object.Path}: a sum needs its rule beside it");

    protected override List<float> InitialValues()
    {
        var sums = new List<float>();
        CollectSums(0, 0);
        return sums;

        void CollectSums(float partial, int index)
        {
            if (index == SumRule.domains.Count)
            {
                // Two unknowns of 0 and 1 reach 1 twice, and keep 0, 1, 2.
                if (!sums.Contains(partial)) sums.Add(partial);
                return;
            }
            // Reading AllValues, not what is left, makes the order of resets irrelevant.
            foreach (var value in SumRule.domains[index].AllValues) CollectSums(partial + value, index + 1);
        }
    }
}
