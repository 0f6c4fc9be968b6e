namespace Varnhold.Skerrywar;

/// <summary>Shows developers how the points of a voxel grid lie to its cells, where lines are drawn for them.</summary>
public sealed class VoxelField : Component
{
    /// <summary>The places on a whole cell on which the points of a grid with half-sized cells lie.</summary>
    public enum LatticeKind { Box = 0, Side = 1, Edge = 2, Corner = 3 }

    const int side = 6;
    const float cubeSize = 0.3f;

    public static LatticeKind Classify(Vector3 point) =>
        (LatticeKind)((point.X % 2 == 0 ? 1 : 0) + (point.Y % 2 == 0 ? 1 : 0) + (point.Z % 2 == 0 ? 1 : 0));

    protected override void OnLateUpdate()
    {
        if (!DebugLines.Visible) return;
        for (var i = 0; i < side * side * side; i++)
        {
            Vector3 point = VectorUtility.UnflattenIndex(i, new(side, side, side));
            DrawCube(point, Colour.FromHsv((int)Classify(point) * 0.25f, 1, 1));
        }
    }

    void DrawCube(Vector3 centre, Colour colour)
    {
        for (var a = 0; a < 8; a++)
            for (var axis = 1; axis < 8; axis <<= 1)
                if ((a & axis) == 0) DebugLines.Draw(Corner(a), Corner(a | axis), colour);

        Vector3 Corner(int i) => Transform.TransformPoint(centre + WorldConstants.cubeCorners[i] * cubeSize);
    }
}
