namespace ArcConsistency;

/// <summary>Something that has to hold between the unknowns of a puzzle.</summary>
public abstract class ArcRule : Component
{
    [NotCloned]
    public List<Arc> arcs { get; } = [];

    [NotCloned]
    public List<Domain> connectedDomains { get; } = [];

    /// <summary>Ties the rule to every unknown that it concerns.</summary>
    public virtual void CreateArcs() { }

    /// <summary>Whether the rule can still be met if an unknown has this value.</summary>
    public abstract bool Supports(Domain domain, float value);

    /// <summary>What is wrong with the rule as it was written, before anything is solved; null for a good rule.</summary>
    public virtual string? FindFault() => null;

    /// <summary>Who names no unknown means the one beside the rule.</summary>
    protected Domain? OrBeside(Domain? named) => named.Alive() ?? Get<Domain>();

    protected static string? Missing(Domain? domain, string name) => domain.IsAlive() ? null : $"It has no unknown \"{name}\"";
}
