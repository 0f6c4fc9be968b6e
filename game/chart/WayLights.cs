namespace Varnhold.Skerrywar.UI;

/// <summary>Lights the ways from an island that has pointer or focus, so that one sees where it leads.</summary>
public sealed class WayLights : CampaignComponent
{
    const float width = 6;

    static readonly Material glow = LightMaterial();

    readonly ElementPool<PoolableListGraphic> pool = new();
    readonly Dictionary<LevelVisuals, PoolableListGraphic> lit = [];

    /// <summary>The layer in which they lie.</summary>
    public SceneObject layer { get; } = new("Lights of ways", new RectTransform());

    static Material LightMaterial()
    {
        var material = new Material(Shader.Named("chart-way"), "Lights of ways");
        material.Set("_Inked", 1);
        material.Set("_Ink", Palette.glow);
        material.Set("_Thickness", 1.1f);
        return material;
    }

    protected override void OnCreate() => pool.Init(PoolableListGraphic.CreatePoolableListGraphic(layer));

    protected override void OnUpdate()
    {
        var levels = Get<LevelSpawner>()!.spawnedLevels;
        for (var i = 0; i < levels.Count; i++)    // foreach would make garbage in each frame
            if (levels[i].isHovered != lit.ContainsKey(levels[i])) Switch(levels[i]);
    }

    void Switch(LevelVisuals level)
    {
        if (lit.Remove(level, out var old))
        {
            old.SetFadeIn(false);
            return;
        }
        var light = lit[level] = pool.Get();
        light.SetFadeIn(true);
        var graphic = light.Graphic(glow);
        graphic.Clear();
        var ways = Get<LinkSpawner>()!;
        foreach (var way in ways.Links)
            if (way.from == level.node || way.to == level.node) ways.AddWay(graphic, way, width, Vector2.One, ways.Opacity(way));
    }
}
