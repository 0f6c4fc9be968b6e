namespace Varnhold.Skerrywar;

/// <summary>
/// Shows developers where the present island is solid: a cube for each voxel that has air beside it, as large as the voxel is full. Their
/// colours tell neighbours apart.
/// </summary>
public sealed class VoxelField : Component
{
    /// <summary>The places on a whole cell on which the points of a grid with half-sized cells lie.</summary>
    public enum LatticeKind { Box = 0, Side = 1, Edge = 2, Corner = 3 }

    const float cubeSize = 0.45f;

    static readonly Int3[] around = [new(1, 0, 0), new(-1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(0, 0, -1)];

    public static LatticeKind Classify(Vector3 point) =>
        (LatticeKind)((point.X % 2 == 0 ? 1 : 0) + (point.Y % 2 == 0 ? 1 : 0) + (point.Z % 2 == 0 ? 1 : 0));

    protected override void OnLateUpdate()
    {
        if (!DebugLines.Visible || NavigationMesh.Current?.island is not { } island) return;
        var space = island.voxelSpace;
        foreach (var voxel in space.voxels)
            if (voxel is { fill: > 0, pos.y: > 0 } && Array.Exists(around, step => IsOpen(space, (Vector3)voxel.pos + (Vector3)step)))
                DrawCube(island.Transform, (Vector3)voxel.pos + space.voxelOffset, cubeSize * voxel.fill,
                    Colour.FromHsv((int)Classify((Vector3)voxel.pos) * 0.25f, 1, 1));
    }

    static bool IsOpen(VoxelSpace space, Vector3 voxel) =>
        !space.voxelBounds.Contains(voxel + Vector3.One / 2) || space.GetVoxel(voxel).fill == 0;

    static void DrawCube(Transform island, Vector3 centre, float size, Colour colour)
    {
        for (var a = 0; a < 8; a++)
            for (var axis = 1; axis < 8; axis <<= 1)
                if ((a & axis) == 0) DebugLines.Draw(Corner(a), Corner(a | axis), colour);

        Vector3 Corner(int i) => island.TransformPoint(centre + WorldConstants.cubeCorners[i] * size);
    }
}
