namespace Varnhold.Skerrywar;

/// <summary>A cell of an island's grid, whose values come from the eight voxels at its corners.</summary>
public sealed class VoxelCell(Int3 pos)
{
    public readonly Int3 pos = pos;

    /// <summary>The direction from the solid towards the air, or zero.</summary>
    public Vector3 normal;

    /// <summary>How open the cell is: 1 in free air, 0 inside the rock.</summary>
    public float openness;
}
