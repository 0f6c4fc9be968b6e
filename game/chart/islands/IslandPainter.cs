namespace Varnhold.Skerrywar.UI;

/// <summary>Draws an island as a small model: flat washes, ink around whatever stands out, and lines along the shores.</summary>
/// <param name="scale">Units of the chart for a cell of the island.</param>
/// <param name="year">The time of year, 0 to 1, from one winter to the next.</param>
/// <param name="ruins">Where houses have burnt, seen from above.</param>
sealed class IslandPainter(IslandPlan plan, float scale, float year, params Vector2[] ruins)
{
    const float inkWidth = 2.8f, rimWidth = 2.5f;

    /// <summary>The lines along the shore: how far they are from it, and how much ink they take.</summary>
    static readonly (float distance, float ink)[] shoreLines = [(66, 0.11f), (43, 0.2f), (25, 0.32f), (11, 0.5f)];

    static readonly Colour rock = Colour.Hex("d3c6b2"), shadedRock = Colour.Hex("9f968b");

    /// <summary>What grows there has the colours of the season, whatever the weather will be like in the battle.</summary>
    readonly Mood colours = year switch { < 0.1f or > 0.9f => Mood.Winter, < 0.4f => Mood.Morning, < 0.65f => Mood.Noon, _ => Mood.Dusk };

    /// <summary>The edges of all land of at least so many storeys.</summary>
    readonly Rim.Point[][][] rims = [.. Enumerable.Range(0, plan.highest + 1).Select(storeys => Rim.Around(plan, storeys).ToArray())];

    Brush brush = null!;

    bool hasSnow => colours == Mood.Winter;

    /// <summary>How much larger than the land houses and trees are drawn. On a small picture nobody would see them otherwise.</summary>
    float growth => 1.1f + 9 / scale;

    float treeHeight => 0.75f * growth * scale;

    /// <summary>What the picture covers. The island's middle is the origin, at the height of the beach.</summary>
    public Rect area
    {
        get
        {
            var points = from storeys in Enumerable.Range(1, plan.highest)
                         from loop in rims[storeys]
                         from point in loop
                         select At(point.place, storeys - 1);
            var (min, max) = (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
            var shore = new Vector2(shoreLines[0].distance + scale / 4);
            return Rect.Between(min - shore, max + Vector2.Max(shore, new(0, treeHeight)));
        }
    }

    /// <summary>The height of the nearest point of the shore.</summary>
    public float coast => rims[1].SelectMany(static loop => loop).Min(point => At(point.place, 0).Y);

    public Vector2[] roofs => [.. plan.houses.Select(house => At(house.place.ToGround2D(), house.place.Y + house.size.Y * growth))];

    public Vector2 summit => At(plan.summit.ToGround2D(), plan.summit.Y);

    public void Paint(Brush brush)
    {
        this.brush = brush;
        PaintBeach();
        for (var storeys = 2; storeys <= plan.highest; storeys++) PaintPlateau(storeys);
        PaintThings();
    }

    Vector2 At(Vector2 place, float height) => ChartView.Of(place, height) * scale;

    /// <summary>All land of at least so many storeys, seen from above.</summary>
    Shape Land(int storeys) => new(rims[storeys].Select(loop => Array.ConvertAll(loop, point => point.place * scale)));

    Shape LaidDown(Shape land, float height) => land.Through(ChartView.Ground(height * scale));

    /// <summary>Sand around the whole island, and a meadow wherever there is room for one.</summary>
    void PaintBeach()
    {
        const float beyondCliffs = 0.12f, sandDepth = 0.15f, beach = 0.5f, roundness = 0.25f, turfDepth = 0.08f;
        var land = Land(1);
        var sand = land.Grown(beyondCliffs * scale);
        Shape top = LaidDown(sand, 0), foot = LaidDown(sand, -sandDepth);
        foreach (var (distance, ink) in shoreLines) brush.LineAround(foot, distance, 2.6f, Palette.ink.WithAlpha(ink));
        brush.Outline(foot, 40, Palette.paper.WithAlpha(0.9f), blur: 7);
        brush.Outline(foot, 2 * inkWidth, Palette.ink);
        brush.Outline(top, 2 * inkWidth, Palette.ink);
        brush.Fill(foot, Shaded(colours.Sand));
        brush.Fill(top, colours.Sand);
        brush.Within(top, () =>
        {
            var meadow = land.Grown(-(beach + roundness) * scale).Grown(roundness * scale);
            brush.Fill(LaidDown(meadow, -turfDepth), colours.GrassSide);
            brush.Fill(LaidDown(meadow, 0), Grass(1));
            PaintShadow(2);
        });
    }

    /// <summary>Level ground on cliffs.</summary>
    void PaintPlateau(int storeys)
    {
        var top = LaidDown(Land(storeys), storeys - 1);
        brush.Outline(top, 2 * inkWidth, Palette.ink);
        PaintCliffs(storeys);
        brush.Fill(top, Grass(storeys));
        brush.Within(top, () =>
        {
            brush.Outline(top, 2 * rimWidth, hasSnow ? Colour.White : colours.GrassRim);
            PaintShadow(storeys + 1);
        });
    }

    /// <summary>Columns of rock below a cap of turf, the farthest first. The light comes from the left.</summary>
    void PaintCliffs(int storeys)
    {
        const float turfDepth = 0.15f, unevenness = 0.5f;
        var columns = (from loop in rims[storeys]
                       from column in Rim.Pieces(loop)
                       where IsSeen(column.start, column.end)
                       orderby Vector2.Dot(column.start.place, ChartView.away) descending
                       select column).ToArray();
        var cliffs = new Shape(columns.Select(column => Wall(column.start, column.end, FootOf(column.start), storeys - 1)));
        brush.Outline(cliffs, 2 * inkWidth, Palette.ink);
        brush.Fill(cliffs, shadedRock);
        foreach (var (from, to) in columns)
        {
            var way = (to.place - from.place).Normalised();
            var shade = Maths.SmoothStep(-0.5f, 0.6f, Vector2.Dot(new(way.Y, -way.X), ChartView.right));
            var uneven = Noise.At(from.place.X * 5.3f, from.place.Y * 5.3f) - 0.5f;
            brush.Fill(new(Wall(from, to, FootOf(from), storeys - 1)), Colour.Lerp(rock, shadedRock, shade + 0.2f * uneven));
            brush.Fill(new(Wall(from, to, storeys - 1 - turfDepth * (1 + unevenness * uneven), storeys - 1)),
                Colour.Lerp(colours.GrassSide, Shaded(colours.GrassSide), shade));
        }

        static float FootOf(Rim.Point point) => Math.Max(point.beyond - 1, 0);
    }

    /// <summary>Whether a wall below this piece of a rim looks towards the eye.</summary>
    static bool IsSeen(Rim.Point from, Rim.Point to) => Vector2.Dot(to.place - from.place, ChartView.right) > 0;

    Vector2[] Wall(Rim.Point from, Rim.Point to, float foot, float top) =>
        [At(from.place, foot), At(to.place, foot), At(to.place, top), At(from.place, top)];

    /// <summary>The shadow of all land of at least so many storeys on the ground below.</summary>
    void PaintShadow(int storeys)
    {
        const float length = 0.4f, softness = 0.05f;
        if (storeys > plan.highest) return;
        var moved = Land(storeys).Through(Matrix3x2.CreateTranslation(ChartView.right * length * scale));
        brush.Fill(LaidDown(moved, storeys - 2), Palette.ink.WithAlpha(0.16f), blur: softness * scale);
    }

    /// <summary>Each storey is a little lighter than the one below.</summary>
    Colour Grass(int storeys) => hasSnow ? Mood.Snow : Colour.Lerp(colours.Grass, colours.WarmGrass, storeys / 4f);

    static Colour Shaded(Colour colour) => Colour.Lerp(colour, Palette.ink, 0.15f);

    /// <summary>Draws what stands on the land, the farthest first.</summary>
    void PaintThings()
    {
        var miniatures = new Miniatures(brush, At, hasSnow);
        var things = new List<(Vector3 place, Action paint)>();
        foreach (var stairs in plan.stairs) things.Add((stairs.foot, () => miniatures.Stairs(stairs)));
        foreach (var house in plan.houses)
            things.Add((house.place, IsRuin(house) ? () => miniatures.Ruin(house, growth) : () => miniatures.House(house, growth)));
        foreach (var tree in Grove.On(plan)) things.Add((tree, () => miniatures.Tree(tree, treeHeight)));
        foreach (var (place, paint) in things.OrderByDescending(static thing => Vector2.Dot(thing.place.ToGround2D(), ChartView.away)))
            brush.Within(Before(place), paint, outside: true);
    }

    bool IsRuin(IslandPlan.Building house) =>
        Array.Exists(ruins, ruin => Vector2.Distance(ruin, house.place.ToGround2D()) < house.size.X / 2);

    /// <summary>The higher land that stands between a place and the eye.</summary>
    Shape Before(Vector3 place)
    {
        var (faces, limit) = (new List<Vector2[]>(), Vector2.Dot(place.ToGround2D(), ChartView.away));
        for (var storeys = (int)place.Y + 2; storeys <= plan.highest; storeys++)
            foreach (var loop in rims[storeys])
            {
                faces.Add(Array.ConvertAll(loop, point => At(point.place - ChartView.away * Math.Max(0, Beyond(point)), storeys - 1)));
                foreach (var (from, to) in Rim.Pieces(loop))
                    if (IsSeen(from, to) && Beyond(from) < 0 && Beyond(to) < 0) faces.Add(Wall(from, to, storeys - 2, storeys - 1));
            }
        return new(faces);

        float Beyond(Rim.Point point) => Vector2.Dot(point.place, ChartView.away) - limit;
    }
}
