namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Something that lies on a <see cref="RaidPlanningBoard"/>.</summary>
public abstract class RaidToken : Component
{
    /// <summary>The token's area, in its own space.</summary>
    public abstract Box bounds { get; }

    /// <summary>How deep the token lies in the tree; 1 for one that lies on the board itself.</summary>
    public abstract int depth { get; }

    /// <summary>What all raiders on the token cost.</summary>
    public abstract int unitCount { get; }

    public abstract int agentCount { get; }

    public virtual RaidToken? parentToken => null;

    public RaidPlanningBoard? board => GetAbove<RaidPlanningBoard>();

    public bool Contains(Vector3 point) => bounds.Contains(Transform.InverseTransformPoint(point));

    public bool CanHold(RaidToken other) => other.depth == depth + 1;

    /// <summary>Puts the token in order after it was moved or changed.</summary>
    public abstract void Validate();
}
