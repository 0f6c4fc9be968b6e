namespace Varnhold.Skerrywar;

/// <summary>Lays out pictures on a sheet of fixed height that gets as wide as it has to.</summary>
public static class RectPacker
{
    /// <summary>
    /// Lays the items out, the widest first. An item takes the free piece that it fills best; the rest of the piece is free for others.
    /// </summary>
    /// <param name="onPlaced">Told once for each item, with its place.</param>
    /// <param name="height">An item taller than this stands in a column of its own and reaches beyond the sheet.</param>
    /// <param name="margin">Left free around each item.</param>
    /// <returns>The width used.</returns>
    public static int Pack<T>(IEnumerable<T> items, Func<T, Vector2> getSize, Action<T, Rect> onPlaced, int height, int margin)
    {
        var free = new List<Rect>();
        var width = 0;
        foreach (var item in items.OrderByDescending(i => getSize(i).X))
        {
            var size = getSize(item) + new Vector2(2 * margin);
            var best = BestPiece(free, corner => corner + size);
            Rect slot;
            if (best >= 0)
            {
                var piece = free[best];
                slot = new(piece.Min, size);
                free.RemoveAt(best);
                free.AddRange(RestOf(piece, slot));
            }
            else
            {
                slot = new(new(width, 0), size);
                if (size.Y < height) free.Add(new(width, size.Y, size.X, height - size.Y));
                width += (int)size.X;
            }
            onPlaced(item, slot.Grown(-margin));
        }
        return width;
    }

    /// <summary>The free piece with the least room left along one side; −1 if none is large enough.</summary>
    /// <param name="farCorner">Where a slot ends that begins in a given corner.</param>
    public static int BestPiece(List<Rect> free, Func<Vector2, Vector2> farCorner)
    {
        var best = -1;
        var least = float.MaxValue;
        for (var i = 0; i < free.Count; i++)
        {
            var room = free[i].Max - farCorner(free[i].Min);
            var slack = Math.Min(room.X, room.Y);
            if (slack >= 0 && slack < least) (best, least) = (i, slack);
        }
        return best;
    }

    /// <summary>What is left of a piece beside and above the slot in its first corner: the larger one as large as can be.</summary>
    public static IEnumerable<Rect> RestOf(Rect piece, Rect slot)
    {
        var rest = piece.Max - slot.Max;
        if (rest.Near(Vector2.Zero)) return [];
        var isWideAbove = rest.X < rest.Y;
        var above = new Rect(slot.X, slot.Max.Y, isWideAbove ? piece.Width : slot.Width, rest.Y);
        var beside = new Rect(slot.Max.X, slot.Y, rest.X, isWideAbove ? slot.Height : piece.Height);
        Rect[] pieces = isWideAbove ? [beside, above] : [above, beside];
        return pieces.Where(static left => left is { Width: > 0, Height: > 0 });
    }
}
