namespace Varnhold.Skerrywar;

/// <summary>Cuts lines off at the edges of a rectangle.</summary>
public static class SegmentClip
{
    /// <summary>Shortens a line to its part in the rectangle, edges included. False, and nothing changes, if it has none.</summary>
    /// <param name="t0">Where the new start lies on the old line: 0 to 1.</param>
    /// <param name="t1">Where the new end lies.</param>
    public static bool ClipSegment(Rect area, ref Vector2 p0, ref Vector2 p1, ref float t0, ref float t1)
    {
        var (from, to) = (0f, 1f);
        var way = p1 - p0;
        for (var axis = 0; axis < 2; axis++)
        {
            float toMin = area.Min[axis] - p0[axis], toMax = area.Max[axis] - p0[axis];
            if (way[axis] == 0)
            {
                if (toMin > 0 || toMax < 0) return false;
                continue;
            }
            var (enter, leave) = (toMin / way[axis], toMax / way[axis]);
            if (enter > leave) (enter, leave) = (leave, enter);
            (from, to) = (Math.Max(from, enter), Math.Min(to, leave));
        }
        if (from > to) return false;
        (p0, p1, t0, t1) = (p0 + way * from, p0 + way * to, from, to);
        return true;
    }
}
