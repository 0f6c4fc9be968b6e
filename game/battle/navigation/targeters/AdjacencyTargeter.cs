namespace Varnhold.Skerrywar;

/// <summary>Aims at the spots next to the squad's own.</summary>
public sealed class AdjacencyTargeter : Component, ITargeter
{
    /// <summary>Whether the squad's own spot counts, too.</summary>
    public bool allowSelf;

    public bool IsTargetable(NavSpot from, NavSpot to, ref int reason) => from == to ? allowSelf : from.IsBeside(to);
}
