namespace Varnhold.Skerrywar;

/// <summary>
/// Lays out a squad as a rectangle that is nearly square, and as long as the ground below. Places that are left over stay empty at one
/// side, in the middle.
/// </summary>
/// <remarks>Places are numbered to and fro, so that neighbours in number are neighbours in place.</remarks>
public readonly struct FormationGrid
{
    enum Facing { East, South, West, North }

    readonly int count, columns, rows, capacity, spare;
    readonly Facing facing;

    /// <param name="area">The ground below the squad, whose longer side is the longer one of the squad, too.</param>
    public FormationGrid(int count, Box area, Vector3 facing)
    {
        this.count = count;
        var longer = (int)MathF.Ceiling(MathF.Sqrt(count));
        var shorter = longer == 0 ? 0 : (int)MathF.Ceiling(count / (float)longer);
        (columns, rows) = area.Size.X > area.Size.Z ? (longer, shorter) : (shorter, longer);
        capacity = columns * rows;
        spare = capacity - count;
        this.facing = Math.Abs(facing.X) > Math.Abs(facing.Z)
            ? facing.X <= 0 ? Facing.West : Facing.East
            : facing.Z <= 0 ? Facing.South : Facing.North;
    }

    public FormationGrid(int count, NavSpot spot) : this(count, spot.footprintBounds, spot.facing) { }

    float MiddleColumn => (columns - 1) / 2f;

    float MiddleRow => (rows - 1) / 2f;

    /// <summary>The way from the middle of the squad to a soldier's place, counted in places.</summary>
    /// <param name="i">The soldier's number, below the count.</param>
    public Vector3 SlotOffset(int i) => spare == 0 ? InFullGrid(i) : facing switch
    {
        Facing.East or Facing.West => WithShortRows(i),
        Facing.South => WithShortRow(i, turnedRows: 0),
        _ => -WithShortRow(count - 1 - i, turnedRows: (rows + 1) % 2),
    };

    Vector3 InFullGrid(int i)
    {
        var (row, column) = Math.DivRem(i, columns);
        return new((column - MiddleColumn) * (row % 2 == 0 ? -1 : 1), 0, row - MiddleRow);
    }

    /// <summary>The grid if the empty places are in its last row.</summary>
    /// <param name="turnedRows">Which rows are numbered backwards: 0 the even ones, 1 the odd ones.</param>
    Vector3 WithShortRow(int i, int turnedRows)
    {
        var (row, column) = Math.DivRem(i, columns);
        var x = column - MiddleColumn + (row == rows - 1 ? spare / 2f : 0);
        return new(row % 2 == turnedRows ? -x : x, 0, row - MiddleRow);
    }

    /// <summary>The grid if the empty places are in its last column, some at each end.</summary>
    Vector3 WithShortRows(int i)
    {
        var isEast = facing == Facing.East;
        int fewer = spare / 2, more = spare - fewer;
        var (atStart, atEnd) = isEast ? (more, fewer) : (fewer, more);
        var j = isEast ? count - 1 - i : i;
        var place = j + Math.Min(atStart, j / (columns - 1));
        place += Math.Max(0, (columns * atEnd + place - capacity) / (columns - 1));
        var (row, inRow) = Math.DivRem(place, columns);
        var isShort = row < atStart || row >= rows - atEnd;
        var column = row % 2 == 1 ? inRow : (isShort ? columns - 2 : columns - 1) - inRow;
        var offset = new Vector3(column - MiddleColumn, 0, row - MiddleRow);
        if (isEast) offset = -offset;
        if (spare % 2 == 1 && column == columns - 1) offset.Z += 0.5f;
        return offset;
    }
}
