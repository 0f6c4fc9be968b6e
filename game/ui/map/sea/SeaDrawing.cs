namespace Varnhold.Skerrywar.UI;

/// <summary>What is engraved on the sea of a chart: the wind's rose with its lines, the name of the water, and the raiders' tide.</summary>
static class SeaDrawing
{
    /// <summary>Height of the wind rose's middle, in units of the interface.</summary>
    const float roseHeight = -430;

    /// <param name="islands">The part of the map where islands lie.</param>
    public static SceneObject Build(Rect islands, MapDecorSetting? decor)
    {
        var sea = new SceneObject("Sea", new RectTransform { LocalScale = new(1 / Chart.scale) });
        var width = islands.Width * Chart.scale;
        var middle = islands.Centre.X * Chart.scale;
        sea.Add(WindRose(new(middle - width * 0.12f, roseHeight), width));
        if (decor is not null)
            sea.Add(WaterName($"CHART/WATER/{decor.ChapterId}", new(middle + width * 0.17f, 40)));
        return sea;
    }

    /// <summary>The rose, and the lines that run from it over the whole chart.</summary>
    static SceneObject WindRose(Vector2 place, float width)
    {
        var lines = new RectTransform { SizeDelta = new(2 * width, 2000), LocalPosition = new(0, CompassLines.belowMiddle, 0) };
        var rose = ChartSigns.Group("Wind rose",
            new("Lines", lines) { new CompassLines { Colour = Palette.ink.WithAlpha(0.07f), CatchesPointer = false } },
            ChartSigns.Picture("wind-rose"));
        rose.Transform.LocalPosition = place.WithZ();
        return rose;
    }

    /// <summary>Letters that lie on the water, widely spaced where a script allows it.</summary>
    static SceneObject WaterName(string term, Vector2 place)
    {
        const float slope = 9;
        var words = Lettering.Plain(term, 54, Palette.softInk.WithAlpha(0.42f), TextAlignment.MiddleCentre);
        return new("Water", new RectTransform { LocalPosition = place.WithZ(), SizeDelta = new(1200, 90), LocalEuler = new(0, 0, slope) })
        {
            words,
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
