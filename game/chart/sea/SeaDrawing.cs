namespace Varnhold.Skerrywar.UI;

/// <summary>
/// What is engraved on the sea of a chart: the wind's rose with its lines, the name of the water, what swims there, and the raiders' tide.
/// </summary>
static class SeaDrawing
{
    /// <summary>The order in which it is drawn: after the paper, before all else on the chart.</summary>
    public const int order = -1;

    /// <param name="islands">Where islands lie, in units of the map.</param>
    /// <param name="sky">A layer above all others, for birds.</param>
    public static SceneObject Build(Vector2[] islands, MapDecorSetting? decor, SceneObject sky)
    {
        var area = Rect.Between(islands.Aggregate(Vector2.Min), islands.Aggregate(Vector2.Max));
        var sea = new SceneObject("Sea", new RectTransform { LocalScale = new(1 / Chart.scale) });
        var open = OpenWaters(islands, area);
        sea.Add(WindRose(Take(static place => place.Y < 0), area.Width * Chart.scale));
        if (decor is null) return sea;
        sea.Add(WaterName($"CHART/WATER/{decor.ChapterId}", Take(static place => place.Y > 0)));
        foreach (var figure in decor.ImageSettings)
        {
            var place = figure.pos * Chart.scale ?? Take(static _ => true);
            if (Feathers(figure.sprite) is { } colour) sky.Add(ChartBirds.Build(place, colour));
            else if (figure.sprite == "net-float") sea.Add(NetFloat.Build(place, order));
            else
            {
                var drawn = ChartSigns.Ship(figure.sprite, place, 0.9f * figure.size);
                var picture = drawn.Children[0];
                picture.Transform.LocalEuler = new(0, 0, figure.eulerAngel);    // the swell turns what is around it
                if (!figure.shadowSize.Equals(default))
                    picture.Add(new Shadow { Offset = figure.shadowSize, Colour = Palette.ink.WithAlpha(0.3f) });
                sea.Add(drawn);
            }
        }
        return sea;

        Vector2 Take(Func<Vector2, bool> isWanted)
        {
            const float apart = 26;
            var place = open.Find(place => isWanted(place));
            open.RemoveAll(other => Vector2.Distance(place, other) < apart);
            return place * Chart.scale;
        }
    }

    static Colour? Feathers(string figure) => figure switch
    {
        "gulls" => Colour.White,
        "crows" => Palette.softInk,
        "sparrows" => Colour.Hex("b98a6c"),
        _ => null,
    };

    /// <summary>The places with the most room around them, the widest first.</summary>
    static List<Vector2> OpenWaters(Vector2[] islands, Rect area)
    {
        const float step = 4, height = 16, pull = 0.05f, words = 14;    // below each island stand its name and its stars
        var places = from column in Enumerable.Range(1, (int)(area.Width / step) - 1)
                     from side in new[] { -height, height }
                     select new Vector2(area.X + column * step, side);
        return [.. places.OrderByDescending(place =>
            islands.Min(island => Vector2.Distance(place, Nearest(island, place.Y))) - pull * Math.Abs(place.X - area.Centre.X))];

        static Vector2 Nearest(Vector2 island, float height) => island with { Y = Math.Clamp(height, island.Y - words, island.Y) };
    }

    /// <summary>The rose, and the lines that run from it over the whole chart.</summary>
    static SceneObject WindRose(Vector2 place, float width)
    {
        var lines = new RectTransform { SizeDelta = new(2 * width) };
        var rose = ChartSigns.Group("Wind rose",
            new("Lines", lines) { new CompassLines { Colour = Palette.ink.WithAlpha(0.07f), CatchesPointer = false } },
            ChartSigns.Picture("wind-rose"));
        rose.Transform.LocalPosition = place.WithZ();
        return rose;
    }

    /// <summary>Letters that lie on the water.</summary>
    static SceneObject WaterName(string term, Vector2 place)
    {
        const float slope = 9;
        var words = Lettering.Plain(term, 54, Palette.softInk.WithAlpha(0.42f), TextAlignment.MiddleCentre);
        return new("Water", new RectTransform { LocalPosition = place.WithZ(), SizeDelta = new(1200, 90), LocalEuler = new(0, 0, slope) })
        {
            words, new WaterLettering(),
        };
    }

    /// <param name="front">Where the raiders' sea ends, in units of the map.</param>
    public static SceneObject Tide(float front)
    {
        // The shader counts from the front, in units of the interface: lines reach 300 before it, and behind it soon all is ink.
        var reach = new Rect(-2600, -1200, 2900, 2400);
        return new("Tide", new RectTransform { LocalPosition = new(front, 0, 0), LocalScale = new(1 / Chart.scale) })
        {
            new SceneObject("Lines", new RectTransform()) { new FrontierGraphic { uvRect = reach, drawRect = reach } },
            ChartSigns.Ship("longship", new(-60, 300), 0.62f),
            ChartSigns.Ship("longship", new(10, -40), 0.95f),
            ChartSigns.Ship("longship", new(-30, -390), 0.72f),
        };
    }
}
