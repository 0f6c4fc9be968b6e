using Varnhold.Skerrywar.Chapter.Triangulation;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The sea chart of a campaign: a board that stands in the world, a unit of the map to a unit of the world. It is seen for as long as the
/// game is on the map.
/// </summary>
public sealed class Chart : CampaignComponent, ICampaignGenerator
{
    /// <summary>Units of the interface, in which all pictures are drawn, for one of the map.</summary>
    public const float scale = 20;

    /// <summary>How far the raiders' sea keeps from the first island, in units of the map. Single lines reach half as far.</summary>
    const float beforeFirst = 27;

    /// <summary>Far from where islands are built.</summary>
    public static readonly Vector3 place = new(0, 2000, 0);

    static readonly int seaId = Shader.Id("_ChartSea");

    readonly SceneObject sight = new("Sight", new RectTransform()), water = new("Water", new RectTransform());

    /// <summary>What lies on the chart, the lowest layer first.</summary>
    public SceneObject lightLayer { get; } = Layer("Lights");

    public SceneObject decorRoot { get; } = Layer("Decoration");

    public SceneObject mapImageLayer { get; } = Layer("Islands");

    public SceneObject nameLayer { get; } = Layer("Names");

    public VertexListGraphic linkGraphic { get; } = new() { CatchesPointer = false };

    public VertexListGraphic arrowGraphic { get; } = new() { CatchesPointer = false };

    public LevelSpriteBaker pictures { get; } = new();

    public OwnShip ship { get; } = new();

    readonly CampaignFog fog = new();

    readonly WayLights wayLights = new();

    /// <summary>The tone of the paper.</summary>
    public Colour sea { get; private set; } = Palette.sea;

    /// <summary>What shows the raiders' advance, on charts where they advance.</summary>
    RaidersFront? front;

    /// <summary>A chart that draws its campaign as soon as that has its levels.</summary>
    /// <param name="hasFront">Whether the raiders advance, as they do on a voyage. In a chapter they only wait at the chart's edge.</param>
    public static SceneObject Build(bool hasFront = false)
    {
        var chart = new Chart { front = hasFront ? new() : null };
        var board = new SceneObject("Chart", new RectTransform { LocalPosition = place })
        {
            chart, new LevelSpawner(), new CampaignTriangles(),
        };
        chart.front?.AddTo(board);
        board.Add(new LinkSpawner());
        board.Add(chart.wayLights);
        board.Add(chart.fog);
        board.Add(chart.water);
        board.Add(chart.sight);
        return board;
    }

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var islands = campaign.levels.Select(static level => level.mapPosition).ToArray();
        var area = Rect.Between(islands.Aggregate(Vector2.Min), islands.Aggregate(Vector2.Max));
        var decor = LevelBook.Decor(campaign.chapter);
        sea = decor?.maskColor ?? Palette.sea;
        SceneObject harbours = Layer("Ship"), sky = Layer("Sky");
        SceneObject[] parts =
        [
            .. front is null ? Array.Empty<SceneObject>() : [front.waters], lightLayer, decorRoot,
            wayLights.layer, new("Links", new RectTransform()) { linkGraphic }, new("Arrows", new RectTransform()) { arrowGraphic },
            new("Clouds", new RectTransform()) { fog.graphic },
            front?.sea ?? SeaDrawing.Tide(area.X - beforeFirst), mapImageLayer, harbours, nameLayer, sky,
        ];
        harbours.Add(ship.Object);
        water.Add(new Canvas { InWorld = true, SortingOrder = SeaDrawing.order });
        water.Add(SeaDrawing.Build(islands, decor, sky));
        sight.Add(new Canvas { InWorld = true });
        foreach (var part in parts) sight.Add(part);
        yield return new("Chart");
    }

    /// <summary>A layer for pictures, which are drawn in the units of the interface.</summary>
    static SceneObject Layer(string name) => new(name, new RectTransform { LocalScale = new(1 / scale) });

    protected override void OnCreate()
    {
        if (Stack.HasInstance) Stack.Instance.campaignState.ActiveChanged += Show;
        Show(Stack.HasInstance && Stack.Instance.campaignState.IsActive);
    }

    protected override void OnDestroy()
    {
        if (Stack.HasInstance) Stack.Instance.campaignState.ActiveChanged -= Show;
    }

    void Show(bool isSeen)
    {
        sight.Active = water.Active = isSeen;
        if (isSeen) Shader.Globals.Set(seaId, sea);
    }
}
