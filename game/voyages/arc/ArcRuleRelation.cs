namespace ArcConsistency;

/// <summary>Says what follows for its unknowns if the yes or no beside the rule is a yes.</summary>
public sealed class ArcRuleRelation : ArcRuleEnumerable
{
    public enum RelationMode
    {
        /// <summary>One of the unknowns has to be a yes, too.</summary>
        NeedsOne = 0,

        /// <summary>None of the unknowns may be a yes.</summary>
        CantHaveAny = 1,
    }

    public RelationMode mode;

    [NotCloned]
    public DomainBool relationBool { get; private set; } = null!;

    public override string? FindFault() => Missing(Get<DomainBool>(), "relationBool");

    public override void CreateArcs()
    {
        base.CreateArcs();
        relationBool = Get<DomainBool>()!;
        Arc.Create(relationBool, this);
    }

    public override bool Supports(Domain domain, float value)
    {
        if (relationBool.ValuesGiven(domain, value).Contains(0)) return true;
        foreach (var other in domains)
        {
            var values = other.ValuesGiven(domain, value);
            if (mode == RelationMode.NeedsOne && values.Contains(1)) return true;
            if (mode == RelationMode.CantHaveAny && values.TrueForAll(x => x == 1)) return false;
        }
        return mode != RelationMode.NeedsOne;
    }
}
