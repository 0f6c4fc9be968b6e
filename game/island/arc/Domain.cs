namespace ArcConsistency;

/// <summary>One unknown of a puzzle: the numbers that it may still be.</summary>
public abstract class Domain : Component
{
    public List<float> values = [];
}
