using Varnhold.Skerrywar.Chapter.Triangulation;

namespace Varnhold.Skerrywar.UI;

/// <summary>The parts of a chart on which the raiders advance: what finds out where their front runs, and what is drawn of it.</summary>
sealed class RaidersFront
{
    /// <summary>Width of the strip on which the engraved edge of the raiders' sea is drawn, in units of the map.</summary>
    const float tideWidth = 34;

    static readonly Material engraving = Engraving();

    readonly VertexListGraphic behind = new() { Colour = Palette.ink, CatchesPointer = false },
        ahead = new() { Colour = Palette.paper.WithAlpha(0.16f), CatchesPointer = false };
    readonly LineFrontierGraphic commonLine = new() { Colour = Palette.ink.WithAlpha(0.09f) }, mainLine = new(),
        tide = new() { Material = engraving };

    readonly CampaignFrontierNumbers numbers = new();

    public RaidersFront()
    {
        const float faintWidth = 0.2f;
        commonLine.SetWidth(faintWidth);
        tide.SetWidth(tideWidth);
        waters = ChartSigns.Group("Known waters", Layer("Ahead", ahead), numbers.layer);
        sea = ChartSigns.Group("Raiders' sea",
            Layer("Behind", behind), Layer("Tide", tide), Layer("Line", commonLine), numbers.firstLayer, Layer("Front", mainLine));
    }

    /// <summary>The waters ahead of the raiders.</summary>
    public SceneObject waters { get; }

    /// <summary>The sea that they rule, with its edge.</summary>
    public SceneObject sea { get; }

    static Material Engraving()
    {
        var material = new Material(Shader.Named("chart-tide"), "Raiders' front");
        material.Set("_AlongFront", 1);
        return material;
    }

    static SceneObject Layer(string name, Graphic graphic) => new(name, new RectTransform()) { graphic };

    /// <summary>Adds what finds out where the front runs. The campaign's <see cref="CampaignLoops"/> has to come before.</summary>
    public void AddTo(SceneObject chart)
    {
        chart.Add(new LineFrontier { commonLine = commonLine, mainLine = mainLine, tide = tide });
        chart.Add(new CampaignBackground { behind = behind, ahead = ahead });
        chart.Add(numbers);
    }
}
