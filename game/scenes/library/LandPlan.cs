namespace Varnhold;

/// <summary>A storey of a column of ground seen from above: which parts of the cell stand how high, and where these meet.</summary>
/// <remarks>
/// Each corner rules over its quarter of the cell, so that borders run through the middles of the sides and fit those of
/// the next cell. In the middle of the cell they go round the bend in an arc, always of the same size: that lets cells
/// above and below meet, too, and leaves a way for one soldier where two corners face each other.
/// </remarks>
sealed class LandPlan
{
    public const float bend = 0.28f;

    /// <summary>
    /// A part of the cell without a border in it: 0 is air or water, 1 ground in the middle of the cell, 2 solid up to its
    /// ceiling.
    /// </summary>
    public readonly record struct Zone(int height, Vector2[] outline);

    /// <summary>A line between two zones, with the ways down at its ends. They turn along an arc.</summary>
    public readonly record struct Border(Vector2 a, Vector2 b, Vector2 downAtA, Vector2 downAtB, int high, int low)
    {
        public Vector2 down => (downAtA + downAtB).Normalised();
    }

    /// <summary>
    /// One upright facet of a cliff, along the border between two zones. Facets beside each other agree on the way down where
    /// they meet.
    /// </summary>
    public readonly record struct Facet(Vector2[] foot, Vector2 down, Vector2 downAtFirst, Vector2 downAtLast, int high, int low);

    public readonly List<Zone> zones = [];
    public readonly List<Border> borders = [];
    public readonly List<Facet> facets = [];

    readonly int[] outer = new int[4];

    /// <summary>The zones next to the middle of the cell, inside the arc.</summary>
    readonly int[] inner = new int[4];

    /// <param name="storey">The number of the column's cell, from 0.</param>
    /// <param name="arcSteps">The number of straight pieces that make a bend.</param>
    public LandPlan(Land land, int storey, bool isJoined, int arcSteps = 4)
    {
        for (var i = 0; i < 4; i++)
        {
            outer[i] = Math.Clamp(land[i] - storey, 0, 2);
            inner[i] = (IsSolidInside(land, i, storey, isJoined) ? 1 : 0) + (IsSolidInside(land, i, storey + 1, isJoined) ? 1 : 0);
        }
        for (var i = 0; i < 4; i++) AddQuarter(i, arcSteps);
        // The lines between the quarters: south, north, west and east of the middle
        AddLine(0, 1, new(0, -1));
        AddLine(2, 3, new(0, 1));
        AddLine(0, 2, new(-1, 0));
        AddLine(1, 3, new(1, 0));
    }

    LandPlan() { }

    /// <summary>A cliff along x with a gap in it, into which steps can lead.</summary>
    public static LandPlan Notched(int low, int high, float halfWidth)
    {
        var plan = new LandPlan();
        plan.zones.Add(new(low,
            [new(-0.5f, -0.5f), new(0, -0.5f), new(0.5f, -0.5f), new(0.5f, 0), new(halfWidth, 0), new(-halfWidth, 0), new(-0.5f, 0)]));
        plan.zones.Add(new(low, [new(-halfWidth, 0), new(halfWidth, 0), new(halfWidth, 0.5f), new(0, 0.5f), new(-halfWidth, 0.5f)]));
        foreach (var side in (float[])[-1, 1])
        {
            Vector2 corner = new(side * halfWidth, 0), rim = new(side / 2, 0), back = new(side * halfWidth, 0.5f);
            plan.zones.Add(new(high, [corner, rim, new(side / 2, 0.5f), back]));
            Vector2 south = -Vector2.UnitY, inwards = new(-side, 0), between = (south + inwards).Normalised();
            plan.AddStraight(rim, corner, south, high, low);
            plan.AddStraight(corner, back, inwards, high, low);
            plan.facets[^2] = plan.facets[^2] with { downAtLast = between };
            plan.facets[^1] = plan.facets[^1] with { downAtFirst = between };
            plan.borders.Add(new(corner, corner, -Vector2.UnitY, new(-side, 0), high, low));   // turf goes round the corner
        }
        return plan;
    }

    /// <summary>Takes away the columns in the middle of a cliff along x, for something else to stand there.</summary>
    public void Open() =>
        facets.RemoveAll(static facet => facet.high == 2 && Math.Abs(facet.foot[0].X) <= bend && Math.Abs(facet.foot[^1].X) <= bend);

    /// <summary>
    /// Whether a quarter is solid where it touches the middle: corners that stand alone are rounded off, and nooks filled.
    /// </summary>
    static bool IsSolidInside(Land land, int corner, int storeys, bool isJoined)
    {
        bool self = land[corner] > storeys, beside = land[corner ^ 1] > storeys,
            across = land[corner ^ 2] > storeys, opposite = land[corner ^ 3] > storeys;
        if (self) return beside || across || opposite && isJoined;
        return beside && across && (opposite || isJoined);
    }

    /// <summary>The direction from the middle of the cell into a quarter.</summary>
    static Vector2 Towards(int corner) => new(corner % 2 == 0 ? -1 : 1, corner / 2 == 0 ? -1 : 1);

    void AddQuarter(int corner, int arcSteps)
    {
        var towards = Towards(corner);
        var arc = new Vector2[arcSteps + 1];
        var away = new Vector2[arcSteps + 1];
        for (var i = 0; i <= arcSteps; i++)
        {
            var (sin, cos) = MathF.SinCos(i / (float)arcSteps * MathF.PI / 2);
            arc[i] = towards * bend * new Vector2(1 - sin, 1 - cos);
            away[i] = towards * -new Vector2(sin, cos);
        }
        Vector2 east = towards * new Vector2(0.5f, 0), north = towards * new Vector2(0, 0.5f);
        if (outer[corner] == inner[corner])
        {
            zones.Add(new(outer[corner], [towards / 2, east, arc[0], Vector2.Zero, arc[^1], north]));
            return;
        }
        zones.Add(new(outer[corner], [towards / 2, east, .. arc, north]));
        zones.Add(new(inner[corner], [Vector2.Zero, .. arc]));
        var isBulge = outer[corner] > inner[corner];
        int high = Math.Max(outer[corner], inner[corner]), low = Math.Min(outer[corner], inner[corner]);
        for (var i = 0; i < arcSteps; i++)
        {
            var (a, b) = isBulge ? (away[i], away[i + 1]) : (-away[i], -away[i + 1]);
            borders.Add(new(arc[i], arc[i + 1], a, b, high, low));
        }
        var half = arcSteps / 2;
        var sign = isBulge ? 1 : -1;
        facets.Add(new(arc[..(half + 1)], sign * away[half / 2], sign * away[0], sign * away[half], high, low));
        facets.Add(new(arc[half..], sign * away[half + half / 2], sign * away[half], sign * away[^1], high, low));
    }

    /// <summary>The line from the middle of the cell to the middle of a side.</summary>
    void AddLine(int first, int second, Vector2 outwards)
    {
        Add(inner[first], inner[second], 0, bend);
        Add(outer[first], outer[second], bend, 0.5f);

        void Add(int heightOfFirst, int heightOfSecond, float from, float to)
        {
            if (heightOfFirst == heightOfSecond) return;
            var down = ((Towards(second) - Towards(first)) / 2) * (heightOfFirst > heightOfSecond ? 1 : -1);
            int high = Math.Max(heightOfFirst, heightOfSecond), low = Math.Min(heightOfFirst, heightOfSecond);
            AddStraight(outwards * from, outwards * to, down, high, low);
        }
    }

    void AddStraight(Vector2 a, Vector2 b, Vector2 down, int high, int low)
    {
        borders.Add(new(a, b, down, down, high, low));
        facets.Add(new([a, b], down, down, down, high, low));
    }
}
