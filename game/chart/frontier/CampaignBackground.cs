using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>
/// The ground of a voyage's chart: the sea that the raiders rule, in ink, and the waters ahead, as far as the player knows them. Where they
/// meet, both follow the front.
/// </summary>
public sealed class CampaignBackground : CampaignComponent, ICampaignGenerator
{
    /// <summary>A front that was never drawn.</summary>
    const int never = -99;

    static readonly Colour burning = Colour.Lerp(Palette.ink, Palette.ember, 0.15f);

    /// <summary>The triangles of either ground, as developers see them.</summary>
    static readonly Colour gizmoColor0 = Palette.ember, gizmoColor1 = Colour.White;

    static readonly int seaId = Shader.Id("_Sea");

    public VertexListGraphic behind = null!, ahead = null!;

    CampaignTriangles triangulation = null!;
    LineFrontier lineFrontier = null!;
    int builtFrontierStep = never;
    bool isWhole;

    /// <summary>Which levels were seen when the ground was last built: a bit for each.</summary>
    ulong seen;

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        (triangulation, lineFrontier) = (campaign.GetBelow<CampaignTriangles>()!, campaign.GetBelow<LineFrontier>()!);
        foreach (var graphic in (VertexListGraphic[])[behind, ahead])
        {
            foreach (var vertex in triangulation.vertices) graphic.vertices.Add(Corner(vertex.position));
            graphic.vertices.AddRange(new Vertex[FrontierLines.SampleCount]);
        }
        AddHome();
        yield return new("CampaignBackground");
        lineFrontier.positionAnimator.AddSetter(OnFrontierMoved);
        lineFrontier.fadeAnimator.AddSetter(OnFrontierFaded);
        isWhole = true;
        yield return new("CampaignBackground");
    }

    /// <summary>The raiders' sea gets the colour of fire when they reach the first island, and keeps it.</summary>
    void OnFrontierFaded(float position)
    {
        behind.Colour = Colour.Lerp(Palette.ink, burning, Math.Clamp(position, 0, 1));
        lineFrontier.tide.Material.Set(seaId, behind.Colour);
        lineFrontier.mainLine.Colour = behind.Colour;
    }

    /// <summary>Adds the corners of the sea beyond the map, where the raiders come from.</summary>
    void AddHome()
    {
        const float width = 300, overlap = 1;
        Vector2 low = triangulation.vertices.Select(static vertex => vertex.position).Aggregate(Vector2.Min),
            high = triangulation.vertices.Select(static vertex => vertex.position).Aggregate(Vector2.Max);
        foreach (var x in (float[])[low.X - width, low.X + overlap])
            behind.vertices.AddRange([Corner(new(x, low.Y)), Corner(new(x, high.Y))]);
    }

    static Vertex Corner(Vector2 place) => new(place.WithZ(), default, place);

    /// <summary>Lets the edge of both grounds follow the front.</summary>
    void OnFrontierMoved(float position)
    {
        var row = Math.Clamp(position + FrontierLines.DepthMargin, 0, lineFrontier.lineCount - 1);
        var (first, second) = ((int)MathF.Floor(row), (int)MathF.Ceiling(row));
        for (var i = 0; i < FrontierLines.SampleCount; i++)
        {
            var point = lineFrontier.samples[first, i].Towards(lineFrontier.samples[second, i], row - first);
            behind.vertices[triangulation.vertices.Count + i] = ahead.vertices[triangulation.vertices.Count + i] = Corner(point.position);
        }
        if ((int)MathF.Round(position) != builtFrontierStep) seen = 0;
        behind.MarkVerticesDirty();
        ahead.MarkVerticesDirty();
    }

    protected override void OnLateUpdate()
    {
        if (!isWhole || !behind.IsRunning) return;    // a chart may be seen before all of it is there
        var now = 1ul;
        foreach (var level in campaign!.levels) now = now << 1 | (level.isWithinView ? 1ul : 0);
        if (now == seen) return;
        seen = now;
        RebuildIndices();
    }

    void RebuildIndices()
    {
        var step = builtFrontierStep = (int)MathF.Round(lineFrontier.positionAnimator.Current);
        var home = behind.vertices.Count - 4;
        behind.indices.Clear();
        behind.indices.AddRange([home, home + 1, home + 2, home + 2, home + 1, home + 3]);
        ahead.indices.Clear();
        var corners = triangulation.vertices;
        for (var i = 0; i < triangulation.triangles.Count; i += 3)
        {
            int u = triangulation.triangles[i], v = triangulation.triangles[i + 1], w = triangulation.triangles[i + 2];
            if (Math.Max(Math.Max(corners[u].depth, corners[v].depth), corners[w].depth) <= step) behind.indices.AddRange([u, v, w]);
            else if (Math.Min(Math.Min(corners[u].depth, corners[v].depth), corners[w].depth) > step
                && (IsSeen(u) || IsSeen(v) || IsSeen(w)))
                ahead.indices.AddRange([u, v, w]);
        }
        AddFront(Math.Clamp(step + FrontierLines.DepthMargin, 0, lineFrontier.lineCount - 1));
        behind.MarkVerticesDirty();
        ahead.MarkVerticesDirty();
    }

    /// <summary>Shows developers for a frame which triangles the grounds are made of.</summary>
    public void DrawGizmos()
    {
        foreach (var (ground, colour) in ((VertexListGraphic, Colour)[])[(behind, gizmoColor0), (ahead, gizmoColor1)])
        {
            for (var i = 0; i < ground.indices.Count; i += 3)
                for (var side = 0; side < 3; side++) DebugLines.Draw(Corner(i + side), Corner(i + (side + 1) % 3), colour);

            Vector3 Corner(int index) => ground.Transform.TransformPoint(ground.vertices[ground.indices[index]].Position);
        }
    }

    bool IsSeen(int vertex) => campaign!.levels[triangulation.vertices[vertex].levelIndex].isWithinView;

    /// <summary>Fills the triangles through which the front runs, on either side of it.</summary>
    void AddFront(int row)
    {
        for (var i = 0; i < FrontierLines.SampleCount - 1; i++)
        {
            var (here, next) = (lineFrontier.samples[row, i], lineFrontier.samples[row, i + 1]);
            int f = triangulation.vertices.Count + i, g = f + 1;
            if (here.indexA != next.indexA) behind.indices.AddRange([next.indexA, here.indexA, f]);
            behind.indices.AddRange([next.indexA, f, g]);
            if (here.indexB != next.indexB) ahead.indices.AddRange([here.indexB, next.indexB, f]);
            ahead.indices.AddRange([next.indexB, g, f]);
        }
    }
}
