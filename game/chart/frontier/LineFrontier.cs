using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>
/// The raiders' front on the chart of a voyage: the line up to which they rule, and fainter ones that show where it will lie next. All of
/// them run from the upper edge of the map to the lower one.
/// </summary>
public sealed class LineFrontier : CampaignComponent, ICampaignGenerator
{
    /// <summary>Opacity of the line that the raiders reach next.</summary>
    const float nextAlpha = 0.65f;

    /// <summary>A step of the raiders takes about a second and a half, so that one sees them come.</summary>
    static readonly LerpTowards advance = new(1.2f, 0.3f);

    static readonly int depthId = Shader.Id("_FrontierDepth"), darkenId = Shader.Id("_FrontierDarken");

    readonly AgentStateRoot states = new(4);

    /// <summary>The line that all others are copied from, and the one at the front.</summary>
    public LineFrontierGraphic commonLine = null!, mainLine = null!;

    /// <summary>The engraved edge of the raiders' sea, which goes along with the front.</summary>
    public LineFrontierGraphic tide = null!;

    public List<LineFrontierGraphic> lineGraphics { get; } = [];

    /// <summary>A row of points for each line; the line of depth 0 is row 4.</summary>
    public FrontierSample[,] samples { get; private set; } = new FrontierSample[0, 0];

    public int lineCount => samples.GetLength(0);

    /// <summary>Where the front is, where lines begin to fade, and how much darker the front is drawn.</summary>
    public FloatTargetAnimator positionAnimator { get; private set; } = null!;

    public FloatTargetAnimator fadeAnimator { get; private set; } = null!;

    public FloatTargetAnimator darkenAnimator { get; private set; } = null!;

    float fadePosition, darkenAmount;

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var step = new GenInfo("LineFrontier");
        samples = new FrontierLines(campaign.GetBelow<CampaignTriangles>()!).Trace(campaign.levels[^1].levelState.frontierDepth);
        yield return step;
        for (var i = 0; i < lineCount; i++)
        {
            var line = commonLine.Object.Clone(commonLine.Object.Parent!, $"{commonLine.Name} {i}").Get<LineFrontierGraphic>()!;
            lineGraphics.Add(line.Bind(this, i - FrontierLines.DepthMargin));
            yield return step;
        }
        commonLine.Object.Active = false;
        var front = campaign.save.vikingFrontierPosition;
        mainLine.Bind(this, front);
        positionAnimator = new("Front", mainLine.GetDepth, mainLine.SetDepth, states.rootState, advance);
        tide.Bind(this, front);
        positionAnimator.AddSetter(tide.SetDepth);
        positionAnimator.AddSetter(ShowFront);
        fadePosition = front + 1;
        fadeAnimator = new("Fade", () => fadePosition, value => fadePosition = value, states.rootState, advance);
        fadeAnimator.AddSetter(ShowNext);
        darkenAnimator = new("Darken", () => darkenAmount, value => darkenAmount = value, states.rootState, LerpTowards.standard);
        darkenAnimator.AddSetter(Darken);
        yield return step;
    }

    /// <summary>Whether the raiders have come further than the chart shows.</summary>
    public bool isBehindTimes => positionAnimator.Current < campaign!.save.vikingFrontierPosition - 0.01f;

    protected override void OnUpdate() => states.UpdateStates();

    /// <summary>Lets the front follow the raiders to where they are now.</summary>
    public void Advance()
    {
        var front = campaign!.save.vikingFrontierPosition;
        positionAnimator.SetTarget(front);
        fadeAnimator.SetTarget(front + 1);
    }

    /// <summary>How far a position has come towards a depth over the last step before it, 0 to 1.</summary>
    public static float ReachedFraction(float depth, float position) => Math.Clamp(position - depth + 1, 0, 1);

    void ShowFront(float position)
    {
        Shader.Globals.Set(depthId, position);
        foreach (var line in lineGraphics) line.Object.Active = position < line.GetDepth();
    }

    void ShowNext(float position)
    {
        foreach (var line in lineGraphics)
            line.Colour = line.Colour.WithAlpha(Maths.Lerp(commonLine.Colour.A, nextAlpha, ReachedFraction(line.GetDepth(), position)));
    }

    void Darken(float amount)
    {
        mainLine.SetWidth(Maths.Lerp(1, 2, amount));
        mainLine.Colour = Palette.ink.WithAlpha(Maths.Lerp(0.8f, 1, amount));
        Shader.Globals.Set(darkenId, amount);
    }
}
