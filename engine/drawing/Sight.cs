namespace Engine;

/// <summary>The space that a camera sees, to leave out what lies beyond.</summary>
readonly struct Sight
{
    readonly Vector4 left, right, bottom, top, near, far;

    /// <param name="matrix">From the world to the picture. A point is seen where its x, y and z there are between −w and w.</param>
    public Sight(Matrix4x4 matrix)
    {
        var m = Matrix4x4.Transpose(matrix);
        Vector4 x = new(m.M11, m.M12, m.M13, m.M14), y = new(m.M21, m.M22, m.M23, m.M24),
            z = new(m.M31, m.M32, m.M33, m.M34), w = new(m.M41, m.M42, m.M43, m.M44);
        (left, right, bottom, top, near, far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    public bool Reaches(in Box box) =>
        Before(left, box) && Before(right, box) && Before(bottom, box) && Before(top, box) && Before(near, box) && Before(far, box);

    /// <summary>Whether a part of the box lies on the inner side of a plane: its corner farthest inside decides.</summary>
    static bool Before(Vector4 plane, in Box box) =>
        Vector4.Dot(plane, new(box.Centre, 1)) + Vector3.Dot(Vector3.Abs(plane.AsVector3()), box.HalfSize) >= 0;
}
