namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>
/// Covers a campaign's map with triangles whose corners know how far the raiders have to advance to reach them: the levels, a band around
/// them, and a frame far outside.
/// </summary>
public sealed class CampaignTriangles : CampaignComponent, ICampaignGenerator
{
    /// <summary>How far the band lies outside the levels: straight away from them, and up or down.</summary>
    const float away = 2.4f, aside = 3.6f;

    /// <summary>
    /// How far the frame lies outside the map, and how far its outer corners lie beyond that. On the left it is so little that players see
    /// the raiders' sea from the beginning.
    /// </summary>
    static readonly Vector2 margin = new(30, 80);
    const float beyond = 80, home = 16;

    /// <summary>How much nearer to the raiders the frame's left corners are than the first level, and farther its right ones.</summary>
    const int nearStep = 1, farStep = 4;

    public readonly List<TriangulationVertex> vertices = [];

    /// <summary>Three vertices for each triangle, clockwise.</summary>
    public readonly List<int> triangles = [];

    /// <summary>The frame's upper left corner, from where the vertices go along its upper edge.</summary>
    public int frontierStartIndex { get; private set; }

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var levels = campaign.levels.ConvertAll(static level => level.levelState);
        var loops = campaign.GetBelow<CampaignLoops>()!.loops.ConvertAll(loop => loop.ConvertAll(levels.IndexOf));
        for (var i = 0; i < levels.Count; i++) vertices.Add(new(true, i, levels[i].frontierDepth, levels[i].pos));
        foreach (var loop in loops.Skip(1)) AddFan(loop);
        yield return new("CampaignTriangles");

        var rim = loops[0];
        int last = levels.Count - 1, turn = rim.IndexOf(last);
        List<int> upper = [.. rim.Take(turn + 1)], lower = [.. rim.Skip(turn), rim[0]];
        var (above, below) = (AddChain(upper, 1), AddChain(lower, -1));
        yield return new("CampaignTriangles");

        var half = campaign.rect.Size / 2 + margin;
        var middle = campaign.rect.Centre;
        frontierStartIndex = vertices.Count;
        int farLeft = AddFrame(0, -half.X - home, half.Y, -farStep), topLeft = AddFrame(0, -half.X, half.Y, -nearStep);
        var top = Project(above, upper.Count, half.Y);
        int topRight = AddFrame(last, half.X, half.Y, nearStep), farTopRight = AddFrame(last, half.X + beyond, half.Y, farStep),
            farRight = AddFrame(last, half.X + beyond, 0, farStep), farLowRight = AddFrame(last, half.X + beyond, -half.Y, farStep),
            lowRight = AddFrame(last, half.X, -half.Y, nearStep);
        var bottom = Project(below, lower.Count, -half.Y);
        int lowLeft = AddFrame(0, -half.X, -half.Y, -nearStep), farLowLeft = AddFrame(0, -half.X - home, -half.Y, -farStep),
            left = AddFrame(0, -half.X - home, 0, -farStep);
        yield return new("CampaignTriangles");

        AddBand(upper, above, top);
        AddBand(lower, below, bottom);
        // The right end
        int endAbove = above + upper.Count - 1, topEnd = top + upper.Count - 1;
        AddTriangle(endAbove, topEnd, topRight);
        AddTriangle(last, endAbove, topRight);
        AddTriangle(last, topRight, lowRight);
        AddTriangle(last, lowRight, below);
        AddTriangle(below, lowRight, bottom);
        AddTriangle(topRight, farTopRight, farRight);
        AddTriangle(topRight, farRight, lowRight);
        AddTriangle(lowRight, farRight, farLowRight);
        // The left end
        int startBelow = below + lower.Count - 1, bottomEnd = bottom + lower.Count - 1;
        AddTriangle(startBelow, bottomEnd, lowLeft);
        AddTriangle(0, startBelow, lowLeft);
        AddTriangle(0, lowLeft, topLeft);
        AddTriangle(0, topLeft, above);
        AddTriangle(above, topLeft, top);
        AddTriangle(lowLeft, farLowLeft, left);
        AddTriangle(lowLeft, left, topLeft);
        AddTriangle(left, farLeft, topLeft);
        yield return new("CampaignTriangles");

        int AddFrame(int level, float x, float y, int depth)
        {
            vertices.Add(new(false, level, levels[level].frontierDepth + depth, middle + new Vector2(x, y)));
            return vertices.Count - 1;
        }

        // Lifts a chain onto an edge of the frame.
        int Project(int chain, int count, float y)
        {
            var first = vertices.Count;
            for (var i = 0; i < count; i++)
            {
                var (_, level, depth, position) = vertices[chain + i];
                vertices.Add(new(false, level, depth, position with { Y = middle.Y + y }));
            }
            return first;
        }
    }

    /// <summary>Adds a chain that runs along levels, outside of them.</summary>
    /// <param name="side">1 above the levels, −1 below them.</param>
    /// <returns>The chain's first vertex.</returns>
    int AddChain(List<int> levels, int side)
    {
        var first = vertices.Count;
        float west = vertices[0].position.X, east = vertices[levels.Max()].position.X;
        for (var i = 0; i < levels.Count; i++)
        {
            Vector2 before = At(i - 1), here = At(i), next = At(i + 1);
            var outwards = (Perpendicular(before - here) + Perpendicular(here - next)).Normalised();
            var place = here + outwards * away + new Vector2(0, side * aside);
            place.X = Math.Clamp(place.X, west, Math.Max(west, east));
            vertices.Add(new(false, levels[i], vertices[levels[i]].depth, place));
        }
        return first;

        Vector2 At(int i) => vertices[levels[Math.Clamp(i, 0, levels.Count - 1)]].position;
    }

    /// <summary>Fills the band between the levels and a chain, and from there to the frame.</summary>
    void AddBand(List<int> levels, int chain, int frame)
    {
        for (var i = 0; i < levels.Count - 1; i++)
        {
            AddQuad(levels[i], levels[i + 1], chain + i, chain + i + 1);
            AddQuad(chain + i, chain + i + 1, frame + i, frame + i + 1);
        }
    }

    /// <summary>Fills a piece of sea between levels, from its sharpest corner.</summary>
    void AddFan(List<int> loop)
    {
        var (apex, count) = (loop.Count > 3 ? SharpestCorner(loop) : 0, loop.Count);
        for (var i = 0; i < count - 2; i++)
            AddTriangle(loop[apex], loop[(apex + i + 2) % count], loop[(apex + i + 1) % count]);
    }

    int SharpestCorner(List<int> loop)
    {
        var (best, sharpest) = (0, -1f);
        for (var i = 0; i < loop.Count; i++)
        {
            Vector2 a = At(i), b = At(i + 1), c = At(i + 2);
            var sharpness = Vector2.Dot((b - a).Normalised(),
                Perpendicular((a - b).Normalised() + (b - c).Normalised()).Normalised());
            if (sharpness > sharpest) (best, sharpest) = ((i + 1) % loop.Count, sharpness);
        }
        return best;

        Vector2 At(int i) => vertices[loop[i % loop.Count]].position;
    }

    void AddTriangle(int a, int b, int c) => triangles.AddRange([a, b, c]);

    /// <summary>Cuts a quad along its shorter diagonal.</summary>
    /// <param name="c">Lies across from <paramref name="a"/>, as <paramref name="d"/> does from <paramref name="b"/>.</param>
    void AddQuad(int a, int b, int c, int d)
    {
        if (Length(a, d) < Length(b, c))
        {
            AddTriangle(a, d, b);
            AddTriangle(a, c, d);
        }
        else
        {
            AddTriangle(a, c, b);
            AddTriangle(c, d, b);
        }

        float Length(int from, int to) => Vector2.DistanceSquared(vertices[from].position, vertices[to].position);
    }

    static Vector2 Perpendicular(Vector2 way) => new(way.Y, -way.X);
}
