namespace Varnhold.Skerrywar.UI;

/// <summary>The way between two levels on the chart, and how much of it is inked from either end.</summary>
public sealed class Link : IComparable<Link>
{
    /// <summary>How much of a way is inked that leads from a level behind the player to one that the player may sail to.</summary>
    const float towardsOpen = 0.8f;

    /// <summary>How much of the half-way across an island its ways reach under it.</summary>
    const float underIsland = 0.3f;

    public readonly LevelNode from, to;

    /// <summary>The ends of the way, in units of the map.</summary>
    public readonly Vector2 start, end;

    public readonly Vector2 direction;

    public readonly string name;

    /// <summary>How much of the way is inked from its first end, and from its second: now, and in the end.</summary>
    public Vector2 arrowCurrent, arrowTarget;

    /// <summary>1 for each end that the raiders have not taken.</summary>
    public Vector2 standingCurrent, standingTarget;

    public bool needsUpdate = true;

    /// <summary>How quickly ink runs along the way.</summary>
    public float speed = 1;

    public Link(LevelNode from, LevelNode to)
    {
        (this.from, this.to) = (from, to);
        direction = (to.mapPosition - from.mapPosition).Normalised();
        start = from.mapPosition + direction * underIsland * from.innerRadius;
        end = to.mapPosition - direction * underIsland * to.innerRadius;
        name = $"{from.Name} - {to.Name}";
        arrowCurrent = arrowTarget = ArrowTarget();
        RefreshStandingTarget();
    }

    public bool BothPlayed() => IsBehind(from) && IsBehind(to);

    /// <summary>Whether the player has the island behind him. On a voyage a lost one leads on, too.</summary>
    static bool IsBehind(LevelNode level) => level.campaign!.isChapter ? level.isWon : level.hasBeenPlayed;

    public LevelNode OtherEnd(LevelNode level) => level == from ? to : from;

    /// <summary>Ways are told apart from left to right.</summary>
    public int CompareTo(Link? other) => SortKey.CompareTo(other!.SortKey);

    float SortKey => from.mapPosition.X + to.mapPosition.X;

    /// <summary>How much of the way should be inked, as things stand.</summary>
    public Vector2 ArrowTarget()
    {
        if (BothPlayed()) return Vector2.One;
        if (LeadsOn(from, to)) return Towards(Vector2.UnitX, from);
        return LeadsOn(to, from) ? Towards(Vector2.UnitY, to) : Vector2.Zero;
    }

    static bool LeadsOn(LevelNode level, LevelNode next) => IsBehind(level) && next.isPlayable && !next.IsBehindFrontier;

    /// <summary>Ink comes from the other end as well while the raiders press on the first.</summary>
    static Vector2 Towards(Vector2 end, LevelNode level)
    {
        var pressure = (level.IsBehindFrontier ? 0.5f : 0) + (level.isThreatened ? 0.5f : 0);
        return Maths.Lerp(new Vector2(pressure), end, towardsOpen);
    }

    public void RefreshStandingTarget() => standingTarget = new(from.IsBehindFrontier ? 0 : 1, to.IsBehindFrontier ? 0 : 1);

    /// <summary>Lets ink run to where things stand now.</summary>
    public void Retarget(float speed)
    {
        this.speed = speed;
        arrowTarget = ArrowTarget();
        RefreshStandingTarget();
        needsUpdate = !arrowCurrent.Near(arrowTarget);
    }
}
