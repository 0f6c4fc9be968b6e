using System.Collections.Immutable;

namespace Varnhold.Skerrywar;

/// <summary>
/// Numbers and tables that hold for every island. A direction is the number of a cell's face: forward, right, up, back, left, down.
/// </summary>
public static class WorldConstants
{
    /// <summary>Height of the sea.</summary>
    public const float waterLevel = -0.105f;

    /// <summary>How far the battle camera looks down, in degrees.</summary>
    public const float viewAngle = 30;

    /// <summary>What stands upright has to be drawn this much taller to look its height from there: 1 / cos 30°.</summary>
    public const float viewStretch = 1.1547005f;

    public static readonly ImmutableArray<Int3> directions =
        [new(0, 0, 1), new(1, 0, 0), new(0, 1, 0), new(0, 0, -1), new(-1, 0, 0), new(0, -1, 0)];

    public static readonly ImmutableArray<int> oppositeDirection = [3, 4, 5, 0, 1, 2];

    /// <summary>Which component of a vector a direction runs along: x = 0, y = 1, z = 2.</summary>
    public static readonly ImmutableArray<int> directionComponent = [2, 0, 1, 2, 0, 1];

    /// <summary>The corners of a cell as cells: bit 0 of the index is x, bit 1 is y, bit 2 is z.</summary>
    public static readonly ImmutableArray<Int3> cubeCornerCells =
        [.. Enumerable.Range(0, 8).Select(i => new Int3(i & 1, i >> 1 & 1, i >> 2))];

    /// <summary>The same corners seen from the middle of the cell.</summary>
    public static readonly ImmutableArray<Vector3> cubeCorners = [.. cubeCornerCells.Select(c => c - new Vector3(0.5f))];
}
