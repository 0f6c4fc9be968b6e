namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Something that lies on a <see cref="RaidPlanningBoard"/>.</summary>
public abstract class RaidToken : Component
{
    /// <summary>In its own space.</summary>
    public abstract Box bounds { get; }

    /// <summary>1 for what lies on the board itself.</summary>
    public abstract int depth { get; }

    /// <summary>What the raiders on it cost.</summary>
    public abstract int unitCount { get; }

    public abstract int agentCount { get; }

    public virtual RaidToken? parentToken => null;

    public RaidPlanningBoard? board => GetAbove<RaidPlanningBoard>();

    public bool Contains(Vector3 point) => bounds.Contains(Transform.InverseTransformPoint(point));

    public bool CanHold(RaidToken other) => other.depth == depth + 1;

    /// <summary>Keeps it tidy after it was moved or changed.</summary>
    public abstract void Validate();
}
