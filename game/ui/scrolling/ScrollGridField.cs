namespace Varnhold.Skerrywar.UI.GridScrolling;

/// <summary>A cell that repeats itself in some directions, as often as there is room in the rectangle above it.</summary>
public sealed class ScrollGridField : Component
{
    /// <summary>How many edges are looked at, in all directions together.</summary>
    const int mostTests = 100;

    public bool left, right, up, down;

    /// <summary>Adds the cells, measured in the world.</summary>
    public void AddCells(List<Rect> cells)
    {
        var own = ((RectTransform)Transform).GetWorldRect();
        var area = ((RectTransform)Transform.Parent!).GetWorldRect();
        var (ownMax, areaMax) = (own.Min + own.Size, area.Min + area.Size);
        int minColumn = 0, maxColumn = 0, minRow = 0, maxRow = 0, tests = 0;
        while (right && tests++ < mostTests && ownMax.X + own.Width * (maxColumn + 1) < areaMax.X) maxColumn++;
        while (left && tests++ < mostTests && own.X + own.Width * (minColumn - 1) > area.X) minColumn--;
        while (up && tests++ < mostTests && ownMax.Y + own.Height * (maxRow + 1) < areaMax.Y) maxRow++;
        while (down && tests++ < mostTests && own.Y + own.Height * (minRow - 1) > area.Y) minRow--;
        for (var column = minColumn; column <= maxColumn; column++)
            for (var row = minRow; row <= maxRow; row++) cells.Add(new(own.Min + own.Size * new Vector2(column, row), own.Size));
    }
}
