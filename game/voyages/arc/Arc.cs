namespace ArcConsistency;

/// <summary>Ties an unknown to a rule that concerns it. Stands beside the unknown.</summary>
public sealed class Arc : Component
{
    [NotCloned]
    public Domain domain { get; private set; } = null!;

    [NotCloned]
    public ArcRule rule { get; private set; } = null!;

    /// <summary>Whether the arc waits to be looked at again.</summary>
    internal bool queued;

    public static Arc Create(Domain domain, ArcRule rule) => domain.Object.Add(new Arc { domain = domain, rule = rule });

    public void Register()
    {
        domain.arcs.Add(this);
        rule.arcs.Add(this);
        if (!rule.connectedDomains.Contains(domain)) rule.connectedDomains.Add(domain);
    }
}
