namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>
/// Draws lines of equal depth through the map's mesh, from its upper edge to its lower one, and makes smooth rows of points of them.
/// </summary>
sealed class FrontierLines(CampaignTriangles mesh)
{
    public const int SampleCount = 80, HalfSampleCount = SampleCount / 2;

    /// <summary>How many lines lie before the first level, and behind the last one.</summary>
    public const int DepthMargin = 4;

    /// <summary>How far apart lines run that have to pass between the same islands.</summary>
    const float apart = 2;

    const int smoothingPasses = 2, relaxationPasses = 50;

    /// <summary>A relaxation ends once no crossing moves by more than this.</summary>
    const float restless = 0.2f;

    readonly Dictionary<(int, int), EdgeCrossing> crossings = [];

    /// <summary>The triangle on each edge, by the direction in which it goes round.</summary>
    readonly Dictionary<(int from, int to), int> triangleAt = [];

    readonly List<List<EdgeCrossing>> lines = [];

    /// <param name="lastDepth">The depth of the campaign's last level.</param>
    /// <returns>A row of points for each line; the line of depth 0 is row <see cref="DepthMargin"/>.</returns>
    public FrontierSample[,] Trace(int lastDepth)
    {
        for (var i = 0; i < mesh.triangles.Count; i += 3)
            for (var edge = 0; edge < 3; edge++) triangleAt.TryAdd((Corner(i, edge), Corner(i, edge + 1)), i);
        var start = mesh.frontierStartIndex;
        for (var i = 0; i < lastDepth + 2 * DepthMargin; i++) lines.Add(Trace(i + 0.5f - DepthMargin, ref start));
        Measure();
        Relax();
        var samples = new FrontierSample[lines.Count, SampleCount];
        for (var i = 0; i < lines.Count; i++)
        {
            Resample(samples, i);
            Smooth(samples, i);
        }
        return samples;
    }

    int Corner(int triangle, int corner) => mesh.triangles[triangle + corner % 3];

    /// <param name="start">The vertex on the upper edge of the frame from which the search goes on to the right.</param>
    List<EdgeCrossing> Trace(float level, ref int start)
    {
        while (level > mesh.vertices[start + 1].depth) start++;
        var line = new List<EdgeCrossing> { CrossingOf(start, start + 1) };
        var edge = (from: start, to: start + 1);
        // A badly wound mesh could lead in a circle
        for (var left = triangleAt.Count; triangleAt.TryGetValue(edge, out var triangle); left--)
        {
            if (left == 0)
            {
                Log.Error($"The raiders' line of depth {level} has no end");
                break;
            }
            var entry = Enumerable.Range(0, 3).First(corner => Corner(triangle, corner) == edge.from);
            if ((Leave(triangle, entry + 1) ?? Leave(triangle, entry + 2)) is not { } exit) break;
            line.Add(CrossingOf(exit.from, exit.to));
            edge = exit;
        }
        return line;

        // The twin of an edge on which the line leaves a triangle.
        (int from, int to)? Leave(int triangle, int corner)
        {
            int p = Corner(triangle, corner), q = Corner(triangle, corner + 1);
            float a = mesh.vertices[p].depth, b = mesh.vertices[q].depth;
            return level > Math.Min(a, b) && level < Math.Max(a, b) ? (q, p) : null;
        }
    }

    EdgeCrossing CrossingOf(int a, int b)
    {
        var key = (Math.Min(a, b), Math.Max(a, b));
        if (!crossings.TryGetValue(key, out var crossing))
        {
            // The end that the raiders reach first comes first
            if (mesh.vertices[a].depth > mesh.vertices[b].depth) (a, b) = (b, a);
            crossings[key] = crossing = new(mesh.vertices[a], mesh.vertices[b], a, b);
        }
        crossing.useCount++;
        return crossing;
    }

    /// <summary>Finds out how far along its lines each crossing lies.</summary>
    void Measure()
    {
        foreach (var line in lines)
        {
            var way = 0f;
            for (var i = 1; i < line.Count; i++) line[i].arc += way += Vector2.Distance(line[i - 1].position, line[i].position) / 2;
            foreach (var crossing in line) crossing.arc -= way / 2;
        }
        foreach (var crossing in crossings.Values) crossing.arc /= crossing.useCount;
    }

    /// <summary>Moves the crossings along until those that follow each other have the room that lies between them.</summary>
    void Relax()
    {
        for (var pass = 0; pass < relaxationPasses; pass++)
        {
            foreach (var line in lines)
                for (var i = 1; i < line.Count; i++)
                {
                    var (a, b) = (line[i - 1], line[i]);
                    var missing = Vector2.Distance(a.position, b.position) / 2 - (b.arc - a.arc);
                    var weight = missing * missing;
                    a.arcForce -= missing / 2 * weight;
                    b.arcForce += missing / 2 * weight;
                    a.arcWeight += weight;
                    b.arcWeight += weight;
                }
            var most = 0f;
            foreach (var crossing in crossings.Values)
            {
                if (crossing.arcWeight <= 0) continue;
                var move = crossing.arcForce / crossing.arcWeight;
                crossing.arc += move;
                (crossing.arcForce, crossing.arcWeight) = (0, 0);
                most = Math.Max(most, Math.Abs(move));
            }
            if (most < restless) return;
        }
    }

    /// <summary>Bends a line through its crossings, and takes points from it at even distances.</summary>
    void Resample(FrontierSample[,] samples, int row)
    {
        var (line, depth) = (lines[row], row - DepthMargin);
        for (var j = 0; j < line.Count; j++)
        {
            EdgeCrossing before = line[Math.Max(0, j - 1)], here = line[j], next = line[Math.Min(line.Count - 1, j + 1)];
            float low = Limit((before.arc + here.arc) / 2), high = Limit((here.arc + next.arc) / 2);
            if (high <= low) continue;
            Vector2 from = (before.position + here.position) / 2, to = (here.position + next.position) / 2;
            var lag = 1 - (Limit(here.arc) - low) / (high - low);
            for (var k = (int)MathF.Ceiling(low); k < high; k++)
            {
                var t = Maths.InverseLerp(low, high, k);
                var u = Maths.Lerp(t, t * t + 2 * lag * t * (1 - t), 0.5f);
                float start = (1 - u) * (1 - u), middle = 2 * u * (1 - u), end = u * u;
                var direction = (2 * (1 - u) * (here.position - from) + 2 * u * (to - here.position)).Normalised();
                // Lines that cross the same edge lie beside each other
                var offset = (depth - (before.meanDepth + here.meanDepth) / 2) * start + (depth - here.meanDepth) * middle
                    + (depth - (here.meanDepth + next.meanDepth) / 2) * end;
                var point = new FrontierSample(start * from + middle * here.position + end * to, direction, here.indexA, here.indexB);
                samples[row, k + HalfSampleCount] = point with { position = point.position - point.Normal * offset * apart };
            }
        }

        static float Limit(float arc) => Math.Clamp(arc, -HalfSampleCount, HalfSampleCount);
    }

    void Smooth(FrontierSample[,] samples, int row)
    {
        const int last = SampleCount - 1;
        Span<Vector2> means = stackalloc Vector2[SampleCount];
        for (var pass = 0; pass < smoothingPasses; pass++)
        {
            for (var j = 1; j < last; j++)
                means[j] = (samples[row, j - 1].position + samples[row, j].position + samples[row, j + 1].position) / 3;
            for (var j = 1; j < last; j++) samples[row, j] = samples[row, j] with { position = means[j] };
        }
        for (var j = 0; j <= last; j++)
            samples[row, j] = samples[row, j] with { position = samples[row, j].position + Swing(samples[row, j].position.Y) };
        for (var j = 1; j < last; j++)
            samples[row, j] = samples[row, j] with
            {
                direction = (samples[row, j + 1].position - samples[row, j - 1].position).Normalised(),
            };
        foreach (var (end, crossing) in (ReadOnlySpan<(int, EdgeCrossing)>)[(0, lines[row][0]), (last, lines[row][^1])])
            samples[row, end] = new(samples[row, end].position with { Y = crossing.position.Y }, -Vector2.UnitY,
                crossing.indexA, crossing.indexB);
    }

    /// <summary>No line on a chart is drawn with a ruler.</summary>
    static Vector2 Swing(float y) => new(0.8f * MathF.Sin(y * 0.19f) + 0.5f * MathF.Sin(y * 0.41f + 1), 0);
}
