namespace Varnhold.Skerrywar;

/// <summary>Cuts rectangles into rows and columns.</summary>
public static class RectSplit
{
    /// <summary>
    /// Cuts a rectangle from left to right. A negative size is a share of what the others leave: −1 and −3 are a quarter and three
    /// quarters. Afterwards <paramref name="sizes"/> holds the real ones.
    /// </summary>
    public static Rect[] SplitIntoColumns(this Rect area, Span<float> sizes)
    {
        Share(sizes, area.Width);
        var columns = new Rect[sizes.Length];
        var x = area.X;
        for (var i = 0; i < columns.Length; i++)
        {
            columns[i] = area with { X = x, Width = sizes[i] };
            x += sizes[i];
        }
        return columns;
    }

    /// <summary>Cuts a rectangle in the same way, but from the bottom up.</summary>
    public static Rect[] SplitIntoRows(this Rect area, Span<float> sizes)
    {
        Share(sizes, area.Height);
        var rows = new Rect[sizes.Length];
        var y = area.Y;
        for (var i = 0; i < rows.Length; i++)
        {
            rows[i] = area with { Y = y, Height = sizes[i] };
            y += sizes[i];
        }
        return rows;
    }

    /// <summary>Cuts a rectangle into columns of equal width.</summary>
    public static Rect[] SplitIntoColumns(this Rect area, int count) => area.SplitIntoColumns(Shares(count));

    public static Rect[] SplitIntoRows(this Rect area, int count) => area.SplitIntoRows(Shares(count));

    static float[] Shares(int count)
    {
        var shares = new float[count];
        Array.Fill(shares, -1);
        return shares;
    }

    public static float Area(this Rect area) => area.Width * area.Height;

    /// <summary>Puts the real sizes in place of the shares.</summary>
    static void Share(Span<float> sizes, float room)
    {
        var shares = 0f;
        foreach (var size in sizes)
        {
            if (size < 0) shares += size;
            else room -= size;
        }
        foreach (ref var size in sizes)
            if (size < 0) size = room * size / shares;
    }
}
