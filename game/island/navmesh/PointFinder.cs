namespace Varnhold.Skerrywar;

/// <summary>Finds, among numbered points, the first that is as good as at the same place as another one.</summary>
sealed class PointFinder(int capacity)
{
    /// <summary>Points less than this apart are one.</summary>
    const float Reach = 0.01f;

    /// <summary>Size of a cell: twice the reach, so that only the nearer neighbours of a cell have to be searched.</summary>
    const float CellSize = 2 * Reach;

    readonly List<Vector3> points = new(capacity);

    /// <summary>For each point the one that was added to its cell before it; −1 for the first.</summary>
    readonly List<int> before = new(capacity);

    /// <summary>The last point of each cell.</summary>
    readonly Dictionary<Int3, int> cells = new(capacity);

    /// <summary>The number of the first point that is as good as here; −1 if there is none.</summary>
    public int Find(Vector3 point)
    {
        var first = int.MaxValue;
        var from = CellOf(point - new Vector3(Reach));
        var to = CellOf(point + new Vector3(Reach));
        for (var x = from.x; x <= to.x; x++)
            for (var y = from.y; y <= to.y; y++)
                for (var z = from.z; z <= to.z; z++)
                {
                    if (!cells.TryGetValue(new(x, y, z), out var i)) continue;
                    for (; i >= 0; i = before[i])
                        if (i < first && points[i].IsWithin(point, Reach)) first = i;
                }
        return first == int.MaxValue ? -1 : first;
    }

    /// <summary>Gives the point the next number.</summary>
    public void Add(Vector3 point)
    {
        var cell = CellOf(point);
        before.Add(cells.GetValueOrDefault(cell, -1));
        cells[cell] = points.Count;
        points.Add(point);
    }

    static Int3 CellOf(Vector3 point) => (point / CellSize).FloorToInt();
}
