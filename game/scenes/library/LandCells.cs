namespace Varnhold;

/// <summary>What a piece of land tells the cells beside it: what is solid, where one can walk, and what they have to match.</summary>
static class LandCells
{
    /// <param name="isWalkable">Whether soldiers can walk on the ground; else it leads nowhere.</param>
    /// <param name="isJoined">Whether two solid corners that face each other touch in the middle, where only they are solid.</param>
    public static Module.Cell Make(Land land, Int3 place, bool atSea, bool isWalkable, bool isJoined)
    {
        var cell = new Module.Cell(place);
        var storey = place.y;
        for (var i = 0; i < 8; i++)
            cell.corners[i] = cell.corners[i] with { inside = land[(i & 1) | (i >> 2 << 1)] > storey + (i >> 1 & 1) };
        for (var side = 0; side < 6; side++)
        {
            if (side is up or down) continue;
            var (first, second) = CornersOf(side);
            cell.navigable[side] = isWalkable && (land[first] == storey + 1 || land[second] == storey + 1);
        }
        if (atSea) AddWaterLines(cell, land);
        if (isJoined && land.IsSaddle(storey) && !atSea) cell.edges.Add(Joint(land, storey, -Vector3.UnitY));
        if (isJoined && land.IsSaddle(storey + 1)) cell.edges.Add(Joint(land, storey + 1, Vector3.UnitY));
        return cell;
    }

    const int up = 2, down = 5;

    /// <summary>The two corners of a side, in the order of <see cref="Land"/>.</summary>
    static (int, int) CornersOf(int side) => side switch { 0 => (2, 3), 1 => (1, 3), 3 => (0, 1), _ => (0, 2) };

    /// <summary>Draws a line along the surface of the water, on each side as far as it goes, so that water meets only water.</summary>
    static void AddWaterLines(Module.Cell cell, Land land)
    {
        for (var side = 0; side < 6; side++)
        {
            if (side is up or down) continue;
            var (first, second) = CornersOf(side);
            Vector3 a = Middle(first), b = Middle(second), towards = WorldConstants.directions[side];
            if (land[first] == 0) cell.edges.Add(new(a, (a + b) / 2, Vector3.UnitY, towards, "water"));
            if (land[second] == 0) cell.edges.Add(new((a + b) / 2, b, Vector3.UnitY, towards, "water"));
        }
    }

    /// <summary>A mark on a cell's floor or ceiling which says that the solid corners touch in the middle.</summary>
    static Edge Joint(Land land, int storeys, Vector3 towards)
    {
        var (first, second) = land.a > storeys ? (0, 3) : (1, 2);
        return new(Middle(first) + towards / 2, Middle(second) + towards / 2, Vector3.Zero, towards, "joined");
    }

    static Vector3 Middle(int corner) => new(corner % 2 - 0.5f, 0, corner / 2 - 0.5f);
}
