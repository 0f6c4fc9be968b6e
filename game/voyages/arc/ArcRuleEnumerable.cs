namespace ArcConsistency;

/// <summary>A rule over any number of unknowns: those listed, and those found below it.</summary>
public abstract class ArcRuleEnumerable : ArcRule
{
    public enum DomainSource
    {
        /// <summary>The rule's own children.</summary>
        DirectChildren = 0,

        /// <summary>Everything below the rule.</summary>
        AllChildren = 1,

        Nowhere = 2,
    }

    public DomainSource addDomainsFrom;
    public List<Domain> domains = [];

    public override void CreateArcs()
    {
        foreach (var child in Object.Children)
        {
            if (!child.Active || addDomainsFrom == DomainSource.Nowhere) continue;
            var found = addDomainsFrom == DomainSource.AllChildren ? child.AllBelow<Domain>() : child.Components.OfType<Domain>();
            foreach (var domain in found)
                if (!domains.Contains(domain)) domains.Add(domain);
        }
        foreach (var domain in domains) Arc.Create(domain, this);
    }
}
