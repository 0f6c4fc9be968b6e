namespace Varnhold.Skerrywar;

/// <summary>A point of an island's grid where cells meet, with the space of one cell around it.</summary>
public sealed class Voxel(Int3 pos, int index)
{
    public readonly Int3 pos = pos;

    /// <summary>The voxel's place among all.</summary>
    public readonly int index = index;

    /// <summary>How solid the voxel is, 0 to 1: the side of a cube that holds as much.</summary>
    public float fill;

    public void SetVolume(float volume) => fill = Math.Clamp(MathF.Cbrt(volume), 0, 1);

    public bool IsFull => fill == 1;

    /// <summary>How much of the light the voxel keeps off.</summary>
    public float Area => fill * fill;
}
