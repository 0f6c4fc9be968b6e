namespace Engine;

/// <summary>Makes a mesh that follows the shape of a picture and leaves out most of the clear pixels around it.</summary>
/// <remarks>
/// The picture is looked at through a grid. Its cells are widened by one, their edges followed around, and the loops
/// freed from corners that cut off less than the widening added. So nothing of the shape is lost.
/// </remarks>
static class SpriteOutline
{
    /// <summary>Cells of the grid along the longer side of the picture.</summary>
    const int CellCount = 48;

    /// <summary>How far a simplified line may stray, in cells: less than the one cell by which the shape was widened.</summary>
    const float Tolerance = 0.9f;

    const byte FaintestAlpha = 3;

    /// <summary>Empty cells around the picture: one to widen into, one to walk in.</summary>
    const int Margin = 2;

    public static Mesh Trace(Sprite sprite)
    {
        var size = sprite.Area.Size * CellCount / Math.Max(sprite.Area.Width, sprite.Area.Height);
        var mesh = new Mesh { Name = sprite.Name };
        foreach (var loop in Loops(Cells(sprite, size)))
        {
            var corners = Clip(Simplify(loop), size);
            if (corners.Count < 3) continue;
            var first = mesh.VertexCount;
            foreach (var corner in corners)
                mesh.Add(new(new(sprite.Bounds.PointAt(corner / size), 0), -Vector3.UnitZ, sprite.UvArea.PointAt(corner / size)));
            Triangulate(corners, mesh, first);
        }
        return mesh;
    }

    /// <summary>Which cells the widened shape covers, with the holes in it filled.</summary>
    static bool[,] Cells(Sprite sprite, Vector2 size)
    {
        var texture = sprite.Texture;
        var cells = new bool[(int)MathF.Ceiling(size.X) + 2 * Margin, (int)MathF.Ceiling(size.Y) + 2 * Margin];
        Vector2 from = sprite.UvArea.Min * texture.Size, pixels = sprite.UvArea.Size * texture.Size;
        for (var y = 0; y < (int)pixels.Y; y++)
            for (var x = 0; x < (int)pixels.X; x++)
            {
                if (texture[(int)from.X + x, (int)from.Y + y].A <= FaintestAlpha) continue;
                int column = (int)(x * size.X / pixels.X) + Margin, row = (int)(y * size.Y / pixels.Y) + Margin;
                for (var i = 0; i < 9; i++) cells[column - 1 + i % 3, row - 1 + i / 3] = true;
            }

        var outside = new bool[cells.GetLength(0), cells.GetLength(1)];
        var open = new Stack<(int X, int Y)>([(0, 0)]);
        while (open.TryPop(out var at))
        {
            if (at.X < 0 || at.Y < 0 || at.X >= cells.GetLength(0) || at.Y >= cells.GetLength(1)) continue;
            if (cells[at.X, at.Y] || outside[at.X, at.Y]) continue;
            outside[at.X, at.Y] = true;
            open.Push((at.X - 1, at.Y));
            open.Push((at.X + 1, at.Y));
            open.Push((at.X, at.Y - 1));
            open.Push((at.X, at.Y + 1));
        }
        for (var y = 0; y < cells.GetLength(1); y++)
            for (var x = 0; x < cells.GetLength(0); x++) cells[x, y] = !outside[x, y];
        return cells;
    }

    /// <summary>The ways around the covered cells, clockwise, in cells from the picture's lower left corner.</summary>
    static IEnumerable<List<Vector2>> Loops(bool[,] cells)
    {
        var edges = new Dictionary<(int X, int Y), List<(int X, int Y)>>();
        for (var y = 1; y < cells.GetLength(1) - 1; y++)
            for (var x = 1; x < cells.GetLength(0) - 1; x++)
            {
                if (!cells[x, y]) continue;
                if (!cells[x - 1, y]) Add((x, y), (x, y + 1));
                if (!cells[x, y + 1]) Add((x, y + 1), (x + 1, y + 1));
                if (!cells[x + 1, y]) Add((x + 1, y + 1), (x + 1, y));
                if (!cells[x, y - 1]) Add((x + 1, y), (x, y));
            }
        while (edges.Count > 0)
        {
            var loop = new List<Vector2>();
            var at = edges.Keys.First();
            var way = (X: 0, Y: 0);
            while (edges.TryGetValue(at, out var ends))
            {
                loop.Add(new(at.X - Margin, at.Y - Margin));
                // Where two covered cells meet only at a corner, turning right stays with the same cell.
                var right = (X: at.X + way.Y, Y: at.Y - way.X);
                var next = ends.Contains(right) ? right : ends[0];
                ends.Remove(next);
                if (ends.Count == 0) edges.Remove(at);
                way = (next.X - at.X, next.Y - at.Y);
                at = next;
            }
            yield return loop;
        }

        void Add((int, int) from, (int, int) to)
        {
            if (!edges.TryGetValue(from, out var ends)) edges[from] = ends = [];
            ends.Add(to);
        }
    }

    /// <summary>Leaves out corners as long as the line stays within the tolerance.</summary>
    static List<Vector2> Simplify(List<Vector2> loop)
    {
        var far = Enumerable.Range(0, loop.Count).MaxBy(i => Vector2.DistanceSquared(loop[0], loop[i]));
        var kept = new List<Vector2>();
        Keep(0, far);
        Keep(far, loop.Count);
        return kept;

        void Keep(int from, int to)
        {
            Vector2 start = loop[from], end = loop[to % loop.Count];
            var along = (end - start).Normalised();
            var (worst, at) = (Tolerance, -1);
            for (var i = from + 1; i < to; i++)
            {
                var away = loop[i] - start;
                var distance = Math.Abs(away.X * along.Y - away.Y * along.X);
                if (distance > worst) (worst, at) = (distance, i);
            }
            if (at < 0) kept.Add(start);
            else
            {
                Keep(from, at);
                Keep(at, to);
            }
        }
    }

    /// <summary>Cuts off what lies beyond the picture.</summary>
    static List<Vector2> Clip(List<Vector2> corners, Vector2 size)
    {
        corners = Cut(corners, p => p.X);
        corners = Cut(corners, p => size.X - p.X);
        corners = Cut(corners, p => p.Y);
        return Cut(corners, p => size.Y - p.Y);

        static List<Vector2> Cut(List<Vector2> corners, Func<Vector2, float> inside)
        {
            var kept = new List<Vector2>();
            for (var i = 0; i < corners.Count; i++)
            {
                Vector2 a = corners[i], b = corners[(i + 1) % corners.Count];
                float depthA = inside(a), depthB = inside(b);
                if (depthA >= 0) kept.Add(a);
                if (depthA >= 0 != depthB >= 0) kept.Add(Maths.Lerp(a, b, depthA / (depthA - depthB)));
            }
            return kept;
        }
    }

    /// <summary>Cuts off one corner after the other that has no other corner in its triangle.</summary>
    static void Triangulate(List<Vector2> corners, Mesh mesh, int first)
    {
        var left = Enumerable.Range(0, corners.Count).ToList();
        while (left.Count > 3)
        {
            var ear = 0;
            while (ear < left.Count - 1 && !IsEar(ear)) ear++;
            mesh.AddTriangle(first + Around(ear - 1), first + left[ear], first + Around(ear + 1));
            left.RemoveAt(ear);
        }
        mesh.AddTriangle(first + left[0], first + left[1], first + left[2]);

        int Around(int i) => left[(i + left.Count) % left.Count];

        bool IsEar(int i)
        {
            Vector2 a = corners[Around(i - 1)], b = corners[left[i]], c = corners[Around(i + 1)];
            return Side(a, b, c) < 0 && !left.Exists(o => corners[o] is var p && !p.Near(a) && !p.Near(b) && !p.Near(c)
                && Side(a, b, p) <= 0 && Side(b, c, p) <= 0 && Side(c, a, p) <= 0);
        }

        // On which side of the line from a to b a point lies: below zero to the right.
        static float Side(Vector2 a, Vector2 b, Vector2 p) => (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X);
    }
}
