namespace Engine;

/// <summary>
/// What the game's arithmetic has beyond <see cref="System.Numerics"/>. The world is left-handed: x right, y up, z forward.
/// </summary>
public static class Maths
{
    const float NearSquared = 1e-10f;
    const float ShortestLength = 1e-5f;
    public const float DegreesToRadians = MathF.PI / 180;
    public const float RadiansToDegrees = 180 / MathF.PI;

    // Vectors

    /// <summary>As good as equal: less than a hundred-thousandth apart.</summary>
    public static bool Near(this Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < NearSquared;
    public static bool Near(this Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < NearSquared;
    public static bool Near(this Vector4 a, Vector4 b) => Vector4.DistanceSquared(a, b) < NearSquared;

    /// <summary>The same direction with length 1; zero for a vector too short to have one.</summary>
    public static Vector2 Normalised(this Vector2 v)
    {
        var length = v.Length();
        return length > ShortestLength ? v / length : Vector2.Zero;
    }

    public static Vector3 Normalised(this Vector3 v)
    {
        var length = v.Length();
        return length > ShortestLength ? v / length : Vector3.Zero;
    }

    public static Vector2 XY(this Vector3 v) => new(v.X, v.Y);

    public static Vector3 WithZ(this Vector2 v, float z = 0) => new(v, z);

    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);

    public static Vector2 MoveTowards(Vector2 from, Vector2 to, float most)
    {
        var way = to - from;
        var length = way.Length();
        return length <= most || length == 0 ? to : from + way / length * most;
    }

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float most)
    {
        var way = to - from;
        var length = way.Length();
        return length <= most || length == 0 ? to : from + way / length * most;
    }

    // Numbers

    public static float Lerp(float a, float b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);

    /// <summary>Where <paramref name="value"/> lies between the ends, 0 to 1; the ends may be reversed. 0 when they are equal.</summary>
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Math.Clamp((value - a) / (b - a), 0, 1);

    public static float MoveTowards(float from, float to, float most) =>
        Math.Abs(to - from) <= most ? to : from + Math.Sign(to - from) * most;

    public static float SmoothStep(float from, float to, float value)
    {
        var t = InverseLerp(from, to, value);
        return t * t * (3 - 2 * t);
    }

    /// <summary>To the nearest whole number, halves to the even one.</summary>
    public static int Round(float value) => (int)MathF.Round(value, MidpointRounding.ToEven);

    public static int NextPowerOfTwo(int value) => (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(value, 1));

    public static int ClosestPowerOfTwo(int value)
    {
        var above = NextPowerOfTwo(value);
        return above - value > value - above / 2 ? above / 2 : above;
    }

    // Angles in degrees

    /// <summary>The shorter way round from one angle to another, −180 to 180.</summary>
    public static float DeltaAngle(float from, float to)
    {
        var delta = (to - from) % 360;
        return delta > 180 ? delta - 360 : delta <= -180 ? delta + 360 : delta;
    }

    public static float LerpAngle(float from, float to, float t) => from + DeltaAngle(from, to) * Math.Clamp(t, 0, 1);

    // Rotations

    /// <summary>Degrees about x, y and z, applied in the order z, x, y: x = 30 looks down, y = 90 looks right.</summary>
    public static Quaternion Euler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * DegreesToRadians, x * DegreesToRadians, z * DegreesToRadians);

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    /// <summary>The angles that <see cref="Euler(Vector3)"/> takes, each from 0 up to 360.</summary>
    public static Vector3 ToEuler(this Quaternion q)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, q);
        var x = MathF.Asin(Math.Clamp(-forward.Y, -1, 1));
        float y, z;
        if (Math.Abs(forward.Y) > 0.99999f)
        {
            // Looking straight up or down, a turn and a roll are the same: call it all a turn.
            var right = Vector3.Transform(Vector3.UnitX, q);
            y = MathF.Atan2(-right.Z, right.X);
            z = 0;
        }
        else
        {
            y = MathF.Atan2(forward.X, forward.Z);
            var right = Vector3.Transform(Vector3.UnitX, q);
            var up = Vector3.Transform(Vector3.UnitY, q);
            z = MathF.Atan2(right.Y, up.Y);
        }
        return new(Positive(x), Positive(y), Positive(z));

        static float Positive(float radians)
        {
            var degrees = radians * RadiansToDegrees;
            return degrees < -1e-4f ? degrees + 360 : Math.Max(degrees, 0);
        }
    }

    /// <summary>Turns forward along <paramref name="forward"/> with up as near to <paramref name="up"/> as that allows.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var z = forward.Normalised();
        if (z.Near(Vector3.Zero)) return Quaternion.Identity;
        var x = Vector3.Cross(up, z).Normalised();
        if (x.Near(Vector3.Zero))
            x = Vector3.Cross(Math.Abs(z.Y) < 0.9f ? Vector3.UnitY : -Vector3.UnitZ * MathF.Sign(z.Y), z).Normalised();
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.UnitY);

    public static float Angle(Quaternion a, Quaternion b)
    {
        var dot = Math.Min(Math.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 0.999999f ? 0 : 2 * MathF.Acos(dot) * RadiansToDegrees;
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float mostDegrees)
    {
        var angle = Angle(from, to);
        return angle <= mostDegrees ? to : Quaternion.Slerp(from, to, mostDegrees / angle);
    }

    // Matrices hold right, up, forward and translation in their rows

    public static Matrix4x4 Pose(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);

    /// <summary>Takes a point through a matrix that may also project it.</summary>
    public static Vector3 TransformPoint(this Matrix4x4 m, Vector3 point)
    {
        var p = Vector4.Transform(new Vector4(point, 1), m);
        return new Vector3(p.X, p.Y, p.Z) / p.W;
    }

    public static Vector3 TransformVector(this Matrix4x4 m, Vector3 vector) => Vector3.TransformNormal(vector, m);

    /// <summary>Takes world points into the space of somebody who stands at <paramref name="position"/>: x right, y up, z ahead.</summary>
    public static Matrix4x4 View(Vector3 position, Quaternion rotation) =>
        Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation));

    /// <summary>Shows a rectangle of the view without perspective. <paramref name="near"/> may lie behind the viewer.</summary>
    public static Matrix4x4 Orthographic(Rect area, float near, float far) => new(
        2 / area.Width, 0, 0, 0,
        0, 2 / area.Height, 0, 0,
        0, 0, 2 / (far - near), 0,
        -2 * area.Centre.X / area.Width, -2 * area.Centre.Y / area.Height, -(far + near) / (far - near), 1);

    /// <param name="fieldOfView">From the lower to the upper edge, in degrees.</param>
    /// <param name="aspect">Width by height.</param>
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        var scale = 1 / MathF.Tan(fieldOfView * DegreesToRadians / 2);
        return new(
            scale / aspect, 0, 0, 0,
            0, scale, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }
}
