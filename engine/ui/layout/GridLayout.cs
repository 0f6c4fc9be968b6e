namespace Engine;

/// <summary>Children in cells of one size, row by row from the upper left.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Cloned] Vector2 cellSize = new(100), spacing;
    [Cloned] int columns;

    public Vector2 CellSize
    {
        get => cellSize;
        set => Write(ref cellSize, value);
    }

    public Vector2 Spacing
    {
        get => spacing;
        set => Write(ref spacing, value);
    }

    /// <summary>Cells a row; 0 for as many as the width has room for.</summary>
    public int Columns
    {
        get => columns;
        set => Write(ref columns, value);
    }

    public override LayoutWish Wish(int axis)
    {
        if (axis == 0 && columns == 0) return LayoutWish.None;
        var length = PaddingOf(axis) + Length(axis, axis == 0 ? columns : Rows(CountChildren()));
        return new(length, length);
    }

    internal override void Arrange(int axis)
    {
        var children = Lists<RectTransform>.Take();
        FindChildren(children);
        var inRow = CellsInRow;
        var start = StartOf(axis, Length(axis, axis == 0 ? Math.Min(inRow, children.Count) : Rows(children.Count)));
        for (var i = 0; i < children.Count; i++)
        {
            var cell = axis == 0 ? i % inRow : i / inRow;
            children[i].Place(axis, start + cell * (cellSize[axis] + spacing[axis]), cellSize[axis]);
            Layout.Arrange(children[i], axis);
        }
        Lists<RectTransform>.Return(children);
    }

    /// <summary>A row that is too long by a thousandth of a unit still fits, as widths are often made to match.</summary>
    int CellsInRow =>
        columns > 0 ? columns : Math.Max(1, (int)((RoomOf(0) + spacing.X + 0.001f) / Math.Max(cellSize.X + spacing.X, 0.001f)));

    int Rows(int count) => (count + CellsInRow - 1) / CellsInRow;

    float Length(int axis, int cells) => cells * cellSize[axis] + Math.Max(cells - 1, 0) * spacing[axis];

    int CountChildren()
    {
        var children = Lists<RectTransform>.Take();
        FindChildren(children);
        var count = children.Count;
        Lists<RectTransform>.Return(children);
        return count;
    }
}
