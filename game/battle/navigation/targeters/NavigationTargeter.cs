namespace Varnhold.Skerrywar;

/// <summary>Aims at spots that are a short walk away.</summary>
public sealed class NavigationTargeter : Component, ITargeter
{
    /// <summary>Whether the squad's own spot counts, however short the way may be.</summary>
    public bool allowSelf;

    public float distance = 1.8f;

    public bool IsTargetable(NavSpot from, NavSpot to, ref int reason)
    {
        if (allowSelf && from == to) return true;
        if (Vector3.DistanceSquared(from.vertex.position, to.vertex.position) > distance * distance) return false;
        return to.distanceField.SampleDistance(from.vertex) < distance || from.navPos.TriCast(to.navPos);
    }
}
