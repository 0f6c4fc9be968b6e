namespace Varnhold.Skerrywar;

/// <summary>Cuts rectangles into rows and columns.</summary>
public static class RectSplit
{
    /// <summary>
    /// Cuts a rectangle from left to right. A negative size is a share of what the others leave: −1 and −3 are a quarter and three
    /// quarters.
    /// </summary>
    public static Rect[] SplitIntoColumns(this Rect area, ReadOnlySpan<float> sizes)
    {
        var columns = new Rect[sizes.Length];
        var x = area.X;
        for (var i = 0; i < columns.Length; i++)
        {
            var width = Size(sizes, i, area.Width);
            columns[i] = area with { X = x, Width = width };
            x += width;
        }
        return columns;
    }

    /// <summary>Cuts a rectangle in the same way, but from the bottom up.</summary>
    public static Rect[] SplitIntoRows(this Rect area, ReadOnlySpan<float> sizes)
    {
        var rows = new Rect[sizes.Length];
        var y = area.Y;
        for (var i = 0; i < rows.Length; i++)
        {
            var height = Size(sizes, i, area.Height);
            rows[i] = area with { Y = y, Height = height };
            y += height;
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

    static float Size(ReadOnlySpan<float> sizes, int i, float room)
    {
        if (sizes[i] >= 0) return sizes[i];
        var shares = 0f;
        foreach (var size in sizes)
        {
            if (size < 0) shares += size;
            else room -= size;
        }
        return room * sizes[i] / shares;
    }
}
