namespace Varnhold.Skerrywar;

/// <summary>Aims at spots to which the squad can run straight over the ground.</summary>
public sealed class LineChargeTargeter : Component, ITargeter
{
    /// <summary>The longest run; heights don't count.</summary>
    public float maxRange = 4.5f;

    public bool IsTargetable(NavSpot from, NavSpot to, ref int reason) =>
        from != to
        && (from.navPos.worldPosition - to.navPos.worldPosition).Flatten().LengthSquared() < maxRange * maxRange
        && from.navPos.TriCast(to.navPos);
}
