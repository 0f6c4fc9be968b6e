using Varnhold.Skerrywar;

namespace Varnhold;

/// <summary>Fills in the cells of a module: what is solid, where one can walk, and what neighbours have to match.</summary>
static class LandCells
{
    /// <summary>Adds the cells of a column, one above the other.</summary>
    /// <param name="storeys">How many cells the module takes.</param>
    /// <param name="atSea">The lowest cell stands in the water.</param>
    /// <param name="isWalkable">Else its ground leads nowhere.</param>
    /// <param name="isJoined">Where only two corners that face each other are solid, they touch in the middle.</param>
    public static void Fill(Module module, Land land, int storeys = 1, bool atSea = false, bool isWalkable = true, bool isJoined = true)
    {
        for (var y = 0; y < storeys; y++)
        {
            var cell = new Module.Cell(new(0, y, 0));
            for (var i = 0; i < 8; i++)
            {
                var corner = cell.corners[i];
                cell.corners[i] = corner with { inside = land[(i & 1) | (i >> 2 << 1)] > y + (i >> 1 & 1) };
            }
            for (var side = 0; side < 6; side++)
            {
                cell.internalSide[side] = side == 2 && y < storeys - 1 || side == 5 && y > 0;
                cell.navigable[side] = isWalkable && side is not (2 or 5) && HasGround(land, side, y + 1);
            }
            if (atSea && y == 0) AddWaterLines(cell, land);
            if (isJoined && land.IsSaddle(y) && !(atSea && y == 0)) cell.edges.Add(Joint(land, y, down: true));
            if (isJoined && land.IsSaddle(y + 1)) cell.edges.Add(Joint(land, y + 1, down: false));
            module.cells.Add(cell);
        }
    }

    /// <summary>The two corners of a side, in the order of <see cref="Land"/>.</summary>
    static (int, int) CornersOf(int side) => side switch { 0 => (2, 3), 1 => (1, 3), 3 => (0, 1), _ => (0, 2) };

    static bool HasGround(Land land, int side, int storeys)
    {
        var (first, second) = CornersOf(side);
        return land[first] == storeys || land[second] == storeys;
    }

    /// <summary>Water meets only water: a line along its surface, as far as it goes on each side.</summary>
    static void AddWaterLines(Module.Cell cell, Land land)
    {
        for (var side = 0; side < 6; side++)
        {
            if (side is 2 or 5) continue;
            var (first, second) = CornersOf(side);
            Vector3 a = Middle(first), b = Middle(second), towards = WorldConstants.directions[side];
            if (land[first] == 0) cell.edges.Add(new(a, (a + b) / 2, Vector3.UnitY, towards, "water"));
            if (land[second] == 0) cell.edges.Add(new((a + b) / 2, b, Vector3.UnitY, towards, "water"));
        }
    }

    /// <summary>Marks that what is solid on a level floor or ceiling of a cell touches in its middle.</summary>
    static Edge Joint(Land land, int storeys, bool down)
    {
        var towards = down ? -Vector3.UnitY : Vector3.UnitY;
        var solid = land.a > storeys ? (0, 3) : (1, 2);
        return new(Middle(solid.Item1) + towards / 2, Middle(solid.Item2) + towards / 2, Vector3.Zero, towards, "joined");
    }

    static Vector3 Middle(int corner) => new(corner % 2 - 0.5f, 0, corner / 2 - 0.5f);
}
