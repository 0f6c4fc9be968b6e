using Varnhold.Skerrywar.Chapter.Triangulation;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Draws the ways between the levels of a campaign: faint dots, over which dashes of ink run as soon as one can sail there. Ways on which
/// the raiders come fade away.
/// </summary>
public sealed class LinkSpawner : CampaignComponent, ICampaignGenerator
{
    /// <summary>Width of the strips on which dots and dashes are drawn, in units of the map. The ways bend within it.</summary>
    public float linkWidth = 6, arrowWidth = 6;

    /// <summary>How far the way to the next chapter keeps from its ends.</summary>
    const float beforeMarker = 6;

    static readonly Material dots = WayMaterial("Ways", 0), dashes = WayMaterial("Ways in ink", 1);

    readonly List<Link> links = [];
    VertexListGraphic linkGraphic = null!, arrowGraphic = null!;
    LevelSpawner levels = null!;
    LineFrontier? front;

    public IReadOnlyList<Link> Links => links;

    /// <summary>Whether the way to the next chapter is seen, and whether it is inked.</summary>
    public bool hasNextChapter, isNextChapterOpen;

    static Material WayMaterial(string name, float inked)
    {
        var material = new Material(Shader.Named("chart-way"), name);
        material.Set("_Inked", inked);
        return material;
    }

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign) => GenerateLinks(campaign);

    IEnumerator<GenInfo> GenerateLinks(Campaign campaign)
    {
        var chart = Get<Chart>()!;
        levels = Get<LevelSpawner>()!;
        front = campaign.GetBelow<LineFrontier>();
        (linkGraphic, arrowGraphic) = (chart.linkGraphic, chart.arrowGraphic);
        (linkGraphic.Material, arrowGraphic.Material) = (dots, dashes);
        foreach (var level in campaign.levels)
            foreach (var next in level.ForwardNeighbours)
            {
                links.Add(new(level, next));
                yield return new("LinkSpawner");
            }
    }

    /// <summary>Lets all ways follow what has become of their islands.</summary>
    /// <param name="speed">How quickly ink runs along them; nothing for at once.</param>
    public void Retarget(float? speed)
    {
        foreach (var link in links)
        {
            link.Retarget(speed ?? 1);
            if (speed is null) (link.arrowCurrent, link.standingCurrent) = (link.arrowTarget, link.standingTarget);
        }
    }

    /// <summary>Islands grow and shrink, and the ways end at their shores. So all strips are written anew; there are few.</summary>
    protected override void OnUpdate()
    {
        if (linkGraphic is not { IsRunning: true }) return;
        UpdateArrows();
        RefreshLinkQuads();
    }

    /// <summary>Lets ink run on along the ways.</summary>
    void UpdateArrows()
    {
        const float rate = 4, least = 0.3f, near = 0.00001f;
        foreach (var link in links)
        {
            if (!link.needsUpdate) continue;
            var step = link.speed * Time.RealDelta;
            if (Vector2.DistanceSquared(link.arrowCurrent, link.arrowTarget) < near)
            {
                (link.needsUpdate, link.arrowCurrent, link.standingCurrent) = (false, link.arrowTarget, link.standingTarget);
                continue;
            }
            link.arrowCurrent = Follow(link.arrowCurrent, link.arrowTarget);
            link.standingCurrent = Follow(link.standingCurrent, link.standingTarget);

            Vector2 Follow(Vector2 now, Vector2 target) =>
                Maths.MoveTowards(Maths.Lerp(now, target, Math.Min(rate * step, 1)), target, least * step);
        }
    }

    void RefreshLinkQuads()
    {
        linkGraphic.Clear();
        arrowGraphic.Clear();
        foreach (var link in links)
        {
            var alpha = Opacity(link);
            if (alpha < 0.01f) continue;
            AddWay(linkGraphic, link, linkWidth * alpha, default, alpha);
            if (Math.Max(link.arrowCurrent.X, link.arrowCurrent.Y) > 0) AddWay(arrowGraphic, link, arrowWidth, link.arrowCurrent, alpha);
        }
        if (hasNextChapter && links.Count > 0) AddWayOut();
    }

    /// <summary>
    /// How much of a way is seen, 0 to 1. Nobody sails where the raiders rule. A way into the clouds is there as soon as one of its ends
    /// is.
    /// </summary>
    internal float Opacity(Link link)
    {
        var depth = Math.Min(link.from.levelState.frontierDepth, link.to.levelState.frontierDepth);
        return Math.Clamp(depth - (front?.positionAnimator.Current ?? campaign!.save.vikingFrontierPosition), 0, 1)
            * Math.Max(levels.Find(link.from).shown, levels.Find(link.to).shown);
    }

    /// <summary>Draws a way from shore to shore.</summary>
    /// <param name="inked">How much of it is inked from either end.</param>
    internal void AddWay(VertexListGraphic graphic, Link link, float width, Vector2 inked, float alpha)
    {
        LevelVisuals from = levels.Find(link.from), to = levels.Find(link.to);
        var stretch = new Vector2(from.Reach(link.direction) / Chart.scale - Vector2.Distance(link.from.mapPosition, link.start),
            Vector2.Distance(link.start, link.to.mapPosition) - to.Reach(link.direction) / Chart.scale);
        AddStrip(graphic, link.start, link.end, width, stretch, inked, alpha);
    }

    /// <summary>Draws the way from the last island to the sign behind it, unless it is closed and would be a dot or two.</summary>
    void AddWayOut()
    {
        const float shortest = 4;
        var (last, marker) = (levels.spawnedLevels[^1], levels.nextChapterMarker.LocalPosition.XY() / Chart.scale);
        if (last.shown < 0.01f) return;
        var way = (marker - last.node.mapPosition).Normalised();
        var from = last.node.mapPosition + way * last.Reach(way) / Chart.scale;
        var to = marker - way * beforeMarker;
        if (!isNextChapterOpen && Vector2.Dot(to - from, way) < shortest) return;
        var stretch = new Vector2(0, Vector2.Distance(from, to));
        AddStrip(isNextChapterOpen ? arrowGraphic : linkGraphic, from, to, linkWidth, stretch, Vector2.One, last.shown);
    }

    /// <param name="stretch">The part of the strip that no island covers, in units from its start.</param>
    static void AddStrip(VertexListGraphic graphic, Vector2 start, Vector2 end, float width, Vector2 stretch, Vector2 inked, float alpha)
    {
        var (length, k) = (Vector2.Distance(start, end), graphic.vertices.Count);
        var way = (end - start) / length;
        var aside = new Vector2(way.Y, -way.X) * width / 2;
        Colour32 colour = Colour.White.WithAlpha(alpha);
        foreach (var (at, u) in (ReadOnlySpan<(Vector2, float)>)[(start, 0), (end, 1)])
            foreach (var side in (ReadOnlySpan<float>)[1, -1])
                graphic.vertices.Add(new((at + aside * side).WithZ(), default, new(u, side > 0 ? 0 : 1), colour)
                {
                    Uv1 = inked, Uv2 = new(u * length, -side * width / 2), Uv3 = stretch,
                });
        graphic.indices.AddRange([k, k + 1, k + 2, k + 2, k + 1, k + 3]);
    }
}
