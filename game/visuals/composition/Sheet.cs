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
        var best = RectPacker.BestPiece(avaliableSquares, request.FarCorner);
        if (best < 0)
            throw new InvalidOperationException($"The sheet {texture.Name} has no room for {request.width} × {request.height}");

        var free = avaliableSquares[best];
        avaliableSquares.RemoveAt(best);
        var cell = Rect.Between(free.Min, request.FarCorner(free.Min));
        foreach (var piece in RectPacker.RestOf(free, cell)) Insert(piece);
        taken.Add(cell);
        return cell;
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
