namespace Varnhold.Skerrywar;

/// <summary>The spots next to one.</summary>
public sealed class AdjacencyTargeter : Component, ITargeter
{
    /// <summary>The squad's own spot counts, too.</summary>
    public bool allowSelf;

    public bool IsTargetable(NavSpot from, NavSpot to, ref int reason) => from == to ? allowSelf : from.IsBeside(to);
}
