namespace Varnhold.Skerrywar.Chapter;

/// <summary>
/// Finds the pieces of sea that the ways of a map enclose, and cuts large ones into smaller ones. The map's outer rim comes first, from the
/// first level on.
/// </summary>
public sealed class CampaignLoops : CampaignComponent, ICampaignGenerator
{
    /// <summary>Part of a cut's length within which no other level may lie to its sides.</summary>
    const float clearance = 0.3f;

    /// <summary>The longest cut, in heights of the map.</summary>
    const float longestCut = 1.5f;

    public readonly List<LevelLoop> loops = [];

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var step = new GenInfo("CampaignLoops");
        var levels = campaign.levels.ConvertAll(static level => level.levelState);
        loops.Clear();
        var walked = new HashSet<(LevelState, LevelState)>();
        foreach (var level in levels)
        {
            foreach (var next in level.connections)
                if (walked.Add((level, levels[next])) && Walk(levels, level, levels[next], walked) is { } loop) loops.Add(loop);
            yield return step;
        }
        for (var i = 0; i < loops.Count; i++)
            while (BestCut(loops[i], longestCut * campaign.rect.Height) is { } cut)
            {
                Cut(loops[i], cut.from, cut.steps);
                yield return step;
            }
        loops.Sort(static (a, b) => b.Count.CompareTo(a.Count));
        if (loops is [var rim, ..] && rim.IndexOf(levels[0]) is > 0 and var start) Turn(rim, start);
        yield return step;
    }

    /// <summary>
    /// Walks around a piece of sea, taking the next way to the same side at each level. Nothing if ways lead in one direction only, so that
    /// the walk never comes back.
    /// </summary>
    static LevelLoop? Walk(List<LevelState> levels, LevelState start, LevelState second, HashSet<(LevelState, LevelState)> walked)
    {
        var loop = new LevelLoop(3) { second };
        for (var (previous, current) = (start, second); current != start;)
        {
            var ways = current.connections;
            var next = ways.Count == 0 ? null : levels[ways[(ways.FindIndex(way => levels[way] == previous) + 1) % ways.Count]];
            if (next is null || loop.Count > levels.Sum(static level => level.connections.Count))
            {
                Log.Error($"The way from {start.title} to {second.title} leads nowhere");
                return null;
            }
            walked.Add((current, next));
            (previous, current) = (current, next);
            loop.Add(current);
        }
        return loop;
    }

    /// <summary>Turns a loop so that it begins at another of its levels.</summary>
    static void Turn(LevelLoop loop, int start)
    {
        LevelState[] turned = [.. loop.Skip(start), .. loop.Take(start)];
        loop.Clear();
        loop.AddRange(turned);
    }

    void Cut(LevelLoop loop, int from, int steps)
    {
        Turn(loop, from);
        var rest = new LevelLoop(loop.Count - steps + 1);
        rest.AddRange(loop.Skip(steps));
        rest.Add(loop[0]);
        loops.Add(rest);
        loop.RemoveRange(steps + 1, loop.Count - steps - 1);
    }

    /// <summary>The best place to cut a loop in two: from a level to the one so many steps on. Nothing if no cut is any good.</summary>
    static (int from, int steps)? BestCut(LevelLoop loop, float longest)
    {
        (int, int)? best = null;
        var shortest = float.MaxValue;
        for (var from = 0; from < loop.Count && loop.Count > 3; from++)
            for (var steps = 2; steps <= loop.Count - 2; steps++)
            {
                var to = (from + steps) % loop.Count;
                var (a, b) = (loop[from], loop[to]);
                var way = b.pos - a.pos;
                var length = way.Length();
                if (a == b || length > longest || length > shortest || !OpensTo(loop, from, way) || !OpensTo(loop, to, -way)) continue;
                // A cut straight across both corners counts as short
                var worth = length * Math.Clamp(0.6f - 0.4f * Vector2.Dot(CornerNormal(loop, from), CornerNormal(loop, to)), 0.2f, 1);
                if (worth > shortest || Crosses(loop, a, b) || IsObstructed(loop, a, b)) continue;
                (best, shortest) = ((from, steps), worth);
            }
        return best;
    }

    /// <summary>The left sides of the ways to a corner and from it.</summary>
    static (Vector2 before, Vector2 after) Normals(LevelLoop loop, int corner)
    {
        var place = loop[corner].pos;
        return (Left(place - loop[(corner + loop.Count - 1) % loop.Count].pos), Left(loop[(corner + 1) % loop.Count].pos - place));

        static Vector2 Left(Vector2 way) => new(-way.Y, way.X);
    }

    static Vector2 CornerNormal(LevelLoop loop, int corner)
    {
        var (before, after) = Normals(loop, corner);
        return (before + after).Normalised();
    }

    /// <summary>Whether a way from a corner leads into the loop.</summary>
    static bool OpensTo(LevelLoop loop, int corner, Vector2 way)
    {
        var (before, after) = Normals(loop, corner);
        bool isLeftOfBefore = Vector2.Dot(before, way) > 0, isLeftOfAfter = Vector2.Dot(after, way) > 0;
        return Vector2.Cross(before, after) > 0 ? isLeftOfBefore && isLeftOfAfter : isLeftOfBefore || isLeftOfAfter;
    }

    static bool Crosses(LevelLoop loop, LevelState a, LevelState b)
    {
        for (var i = 0; i + 1 < loop.Count; i++)
        {
            var (c, d) = (loop[i], loop[i + 1]);
            if (c != a && c != b && d != a && d != b && VectorUtility.SegmentsIntersect(a.pos, b.pos, c.pos, d.pos)) return true;
        }
        return false;
    }

    /// <summary>Whether another level lies too near a cut. The room that it needs is widest in its middle.</summary>
    static bool IsObstructed(LevelLoop loop, LevelState a, LevelState b)
    {
        var (middle, way) = ((a.pos + b.pos) / 2, b.pos - a.pos);
        var length = way.Length();
        way /= length;
        return loop.Exists(other => other != a && other != b
            && Math.Abs(Vector2.Dot(other.pos - middle, way)) / (length / 2)
                + Math.Abs(Vector2.Cross(other.pos - middle, way)) / (clearance * length) < 1);
    }
}
