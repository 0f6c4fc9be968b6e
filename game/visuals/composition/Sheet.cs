namespace SpriteComposing;

/// <summary>Knows which parts of a texture are free, and cuts cells out of them.</summary>
public sealed class Sheet(Texture texture)
{
    /// <summary>Free rectangles, in pixels.</summary>
    public readonly List<Rect> avaliableSquares = [new(0, 0, texture.Width, texture.Height)];

    readonly HashSet<Rect> taken = [];

    /// <summary>Cuts a cell out of the free rectangle that it fills best. Throws if there is no room.</summary>
    public Rect Allocate(CellRequest request)
    {
        var best = -1;
        var (leastSlack, end) = (float.MaxValue, Vector2.Zero);
        for (var i = 0; i < avaliableSquares.Count; i++)
        {
            var corner = request.FarCorner(avaliableSquares[i].Min);
            var room = avaliableSquares[i].Max - corner;
            var slack = Math.Min(room.X, room.Y);
            if (slack >= 0 && slack < leastSlack) (best, leastSlack, end) = (i, slack, corner);
        }
        if (best < 0)
            throw new InvalidOperationException($"The sheet {texture.Name} has no room for {request.width} × {request.height}");

        var free = avaliableSquares[best];
        avaliableSquares.RemoveAt(best);
        var cell = Rect.Between(free.Min, end);
        InsertRest(free, cell);
        taken.Add(cell);
        return cell;
    }

    /// <summary>Frees the rest of a rectangle in two pieces, the larger one as large as can be.</summary>
    void InsertRest(Rect free, Rect cell)
    {
        var left = free.Max - cell.Max;
        var isWideAbove = left.X < left.Y;
        var above = new Rect(cell.X, cell.Max.Y, isWideAbove ? free.Width : cell.Width, left.Y);
        var beside = new Rect(cell.Max.X, cell.Y, left.X, isWideAbove ? cell.Height : free.Height);
        foreach (var piece in isWideAbove ? (ReadOnlySpan<Rect>)[beside, above] : [above, beside])
            if (piece is { Width: > 0, Height: > 0 }) Insert(piece);
    }

    /// <summary>Takes a cell back. One that was never handed out, or is back already, changes nothing.</summary>
    public void Release(Rect cell)
    {
        if (taken.Remove(cell)) Insert(cell);
    }

    /// <summary>Adds a free rectangle, joined with those with which it shares a whole edge.</summary>
    void Insert(Rect free)
    {
        while (avaliableSquares.FindIndex(other => Joins(free, other)) is var neighbour and >= 0)
        {
            var other = avaliableSquares[neighbour];
            avaliableSquares.RemoveAt(neighbour);
            free = Rect.Between(Vector2.Min(free.Min, other.Min), Vector2.Max(free.Max, other.Max));
        }
        avaliableSquares.Add(free);
    }

    static bool Joins(Rect a, Rect b) =>
        a.Y == b.Y && a.Max.Y == b.Max.Y && (a.Max.X == b.X || b.Max.X == a.X)
        || a.X == b.X && a.Max.X == b.Max.X && (a.Max.Y == b.Y || b.Max.Y == a.Y);
}
