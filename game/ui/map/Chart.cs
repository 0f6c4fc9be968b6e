namespace Varnhold.Skerrywar.UI;

/// <summary>The sea chart of a chapter: a board that stands in the world, in the units of the menus.</summary>
public sealed class Chart : Component
{
    /// <summary>Units for one of those in which the table of levels tells the islands' places.</summary>
    static readonly Vector2 spread = new(34, 17);

    /// <summary>How far the raiders' sea reaches beyond what they have burnt. Before that, it keeps away from the first island.</summary>
    const float beyondLost = 230, beforeFirst = 470;

    static readonly LerpTowards flood = new(0.8f, 20);

    readonly SceneObject tide;

    /// <param name="fates">What has become of each level.</param>
    public Chart(IReadOnlyList<LevelTopology> levels, Func<LevelTopology, IslandFate> fates)
    {
        islands = [.. levels.Select(level => new ChartIsland(level, PlaceOf(level), fates(level), Cloth.tide.tone.light))];
        area = Rect.Between(levels.Select(PlaceOf).Aggregate(Vector2.Min), levels.Select(PlaceOf).Aggregate(Vector2.Max));
        SceneObject lights = ChartSigns.Group("Lights"), ways = ChartSigns.Group("Ways"), land = ChartSigns.Group("Islands");
        foreach (var (island, level) in islands.Zip(levels))
        {
            lights.Add(island.light);
            land.Add(island.Object);
            if (level.parent is not { } parent) continue;
            var before = islands[parent.index - 1];
            island.approach = before.place - island.place;
            ways.Add(new SceneObject("Way", new RectTransform()) { new SeaWay(before, island) });
        }
        tide = new("Tide", new RectTransform { SizeDelta = new(6000, 4000), LocalPosition = new(front, 0, 0) })
        {
            new RaidersTide { Colour = Palette.ink },
            ChartSigns.Ship("longship", new(-70, 290), 0.62f),
            ChartSigns.Ship("longship", new(60, -30), 1),
            ChartSigns.Ship("longship", new(-20, -380), 0.75f),
        };
        _ = new SceneObject("Chart", new RectTransform())
        {
            this, new Canvas { InWorld = true }, lights, WindRose(new(area.Centre.X, -430)), ways, tide, land,
        };
    }

    /// <summary>The islands, in the order of their levels.</summary>
    public IReadOnlyList<ChartIsland> islands { get; }

    /// <summary>The part of the chart where islands lie.</summary>
    public Rect area { get; }

    /// <summary>Where the raiders' sea ends.</summary>
    float front => islands.Where(static island => island.fate == IslandFate.Lost)
        .Select(static island => island.place.X + beyondLost).DefaultIfEmpty(area.X - beforeFirst).Max();

    static Vector2 PlaceOf(LevelTopology level) => new Vector2(level.x, level.y) * spread;

    /// <summary>The rose, and the lines that run from it over the whole chart.</summary>
    SceneObject WindRose(Vector2 place)
    {
        var lines = new RectTransform { SizeDelta = area.Size * 2, LocalPosition = new(0, CompassLines.belowMiddle, 0) };
        var rose = ChartSigns.Group("Wind rose",
            new("Lines", lines) { new CompassLines { Colour = Palette.ink.WithAlpha(0.07f), CatchesPointer = false } },
            ChartSigns.Picture("wind-rose"));
        rose.Transform.LocalPosition = place.WithZ();
        return rose;
    }

    protected override void OnUpdate()
    {
        var place = tide.Transform.LocalPosition;
        tide.Transform.LocalPosition = place with { X = flood.UpdateCurrent(place.X, front, Time.RealDelta) };
    }
}
