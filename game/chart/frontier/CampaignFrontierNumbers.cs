using Qel.Utilities;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>
/// Numbers the lines that the raiders will reach, by turns above and below the islands where there is room. A number goes when the raiders
/// come there; the next one stands out, and so does the first as long as the raiders are still far away.
/// </summary>
public sealed class CampaignFrontierNumbers : CampaignComponent, ICampaignGenerator
{
    const float alpha = 0.35f, nextAlpha = 0.85f;

    /// <summary>How far from the outermost islands the numbers stand, and how far beside their lines, in units of the map.</summary>
    const float rim = 8, beside = 1.6f;

    /// <summary>How far before their front the edge of the raiders' sea covers the chart.</summary>
    const float tide = 10;

    const float size = 60;

    /// <summary>The layer in which the numbers hang, in units of the interface.</summary>
    public SceneObject layer { get; } = Layer("Numbers");

    /// <summary>The layer of the first number, above the clouds: it can be read as soon as a voyage begins.</summary>
    public SceneObject firstLayer { get; } = Layer("First number");

    static SceneObject Layer(string name) => new(name, new RectTransform { LocalScale = new(1 / Chart.scale) });

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var frontier = campaign.GetBelow<LineFrontier>()!;
        var next = campaign.levels.Max(static level => level.mapPosition.Y) + rim;
        var other = campaign.levels.Min(static level => level.mapPosition.Y) - rim;
        for (var depth = 0; depth < campaign.levels[^1].levelState.frontierDepth; depth++)
        {
            // Without room on either side it still keeps clear of the number before
            if (!HasRoom(next) && HasRoom(other)) (next, other) = (other, next);
            AddNumber(frontier, depth, PlaceOn(depth, next));
            (next, other) = (other, next);
            yield return new("CampaignFrontierNumbers");

            // Whether the number can be seen while the raiders are at the line before.
            bool HasRoom(float y) => PlaceOn(depth, y).X - PlaceOn(depth - 1, y).X > tide;
        }

        Vector2 PlaceOn(int depth, float y) => Enumerable.Range(0, frontier.samples.GetLength(1))
            .Select(column => frontier.samples[depth + FrontierLines.DepthMargin, column].position).MinBy(point => Math.Abs(point.Y - y));
    }

    void AddNumber(LineFrontier frontier, int depth, Vector2 place)
    {
        var text = IntStringCache.GetNumber(depth + 1);
        var label = Lettering.Name(Words.Plain(text), Lettering.note);
        var number = new SceneObject(text, new RectTransform { SizeDelta = new(size) }) { label };
        number.Transform.LocalPosition = ((place + new Vector2(beside, 0)) * Chart.scale).WithZ();
        (depth == 0 ? firstLayer : layer).Add(number);
        frontier.positionAnimator.AddSetter(front => number.Active = front < depth - 0.1f);
        frontier.fadeAnimator.AddSetter(position =>
            label.Colour = Palette.ink.WithAlpha(Maths.Lerp(alpha, nextAlpha, LineFrontier.ReachedFraction(depth, Math.Max(position, 0)))));
    }
}
