namespace Varnhold.Skerrywar;

/// <summary>Leads an agent around the houses that stand in his way.</summary>
/// <remarks>The shortest ways lead through houses, since the ground below them can be walked on.</remarks>
public struct Detour
{
    /// <summary>Seconds for which an agent remembers which way round he went, so that he does not turn back half-way.</summary>
    const float memory = 0.3f;

    /// <summary>Seconds after which an agent goes through the house after all, since others may block the way around it.</summary>
    const float patience = 1;

    /// <summary>When the detour began, and when it is over if no house stands in the way until then.</summary>
    double start, end;

    /// <summary>1 to go around clockwise as seen from above, −1 for the other way, 0 outside of any detour.</summary>
    int turn;

    public void Lead(NavPos place, ref Vector3 heading)
    {
        if (place.island is not { } island) return;
        if (Time.Now > end) (turn, start) = (0, Time.Now);
        var way = heading;
        foreach (var house in island.village.houses)
            if (TurnAside(house, place.position, ref way, ref turn)) end = Time.Now + memory;
        if (Time.Now < start + patience || heading.Equals(Vector3.Zero)) heading = way;
    }

    /// <summary>Turns a way that leads into a house's walls, so that it leads along them. Whoever is inside is led out.</summary>
    /// <param name="turn">1 to go around clockwise as seen from above, −1 for the other way, 0 to choose the shorter one.</param>
    /// <returns>Whether the house stands in the way.</returns>
    static bool TurnAside(House house, Vector3 place, ref Vector3 way, ref int turn)
    {
        const float reach = 0.1f, paceOut = 0.3f, leastShare = 0.0001f;
        var walls = house.worldBounds;
        var away = place - walls.Centre;
        var (from, half) = (away.ToGround2D(), walls.HalfSize.ToGround2D());
        var depth = half - Vector2.Abs(from);
        if (Math.Min(depth.X, depth.Y) < -reach || Math.Abs(away.Y) > 2 * walls.HalfSize.Y) return false;
        if (depth is { X: > 0, Y: > 0 })
        {
            var outward = Outward(from).FromGround2D();
            way += outward * (paceOut - Math.Min(0, Vector3.Dot(way, outward)));
            return true;
        }
        var pace = way.GroundLength();
        if (pace == 0) return false;

        // How far it is straight ahead to the walls, and until one would come out again
        var ahead = way.ToGround2D() / pace;
        var side = new Vector2(ahead.X < 0 ? -1 : 1, ahead.Y < 0 ? -1 : 1);
        ahead = side * Vector2.Max(Vector2.Abs(ahead), new(leastShare));
        Vector2 entries = (-side * half - from) / ahead, exits = (side * half - from) / ahead;
        float entry = Math.Max(entries.X, entries.Y), exit = Math.Min(exits.X, exits.Y);
        if (entry >= exit || exit <= 0 || entry > reach) return false;

        var wall = from + entry * ahead;
        var along = Outward(wall).Perpendicular();
        if (turn == 0) turn = Vector2.Dot(along, wall + from + exit * ahead) < 0 ? -1 : 1;
        way = (along * (turn * pace)).FromGround2D();
        return true;

        // The direction in which the wall looks that is nearest to a point
        Vector2 Outward(Vector2 point)
        {
            var left = half - Vector2.Abs(point);
            return left.X < left.Y ? new(point.X < 0 ? -1 : 1, 0) : new(0, point.Y < 0 ? -1 : 1);
        }
    }
}
