namespace Varnhold.Skerrywar.RaidGeneration;

/// <summary>Where and when a ship needs the sea for itself: a box over the water, whose height is time.</summary>
/// <remarks>Ships that cross each other's ways at different times pass above one another.</remarks>
public readonly struct TimeBox
{
    /// <summary>Turns a cube with edges of 1 around the origin into the box.</summary>
    readonly Matrix4x4 matrix;

    /// <summary>A box around the way of a thing that moves from one place and moment to another.</summary>
    /// <param name="length">Length of the thing, which takes some time to pass a point.</param>
    public TimeBox(Vector3 start, Vector3 target, float halfWidth, float length)
    {
        var rotation = Maths.LookRotation(target - start);
        var height = Vector3.Transform(Vector3.UnitZ, rotation).Y * length;
        var centre = (start + target) / 2 + Vector3.Transform(Vector3.UnitY, rotation) * height / 2;
        matrix = Maths.Pose(centre, rotation, new(2 * halfWidth, height, Vector3.Distance(start, target)));
    }

    /// <summary>A box around a thing that lies still from one moment to another.</summary>
    /// <param name="direction">The direction in which the thing reaches away from its position.</param>
    public TimeBox(Vector3 direction, Vector3 position, float length, float halfWidth, float bottom, float top)
    {
        var rotation = Maths.LookRotation(direction);
        var centre = position + Vector3.Transform(new(0, 0, length / 2), rotation);
        matrix = Maths.Pose(centre with { Y = (bottom + top) / 2 }, rotation, new(2 * halfWidth, top - bottom, length));
    }

    public Vector3 centre => matrix.Translation;

    /// <summary>The box's width, duration and length.</summary>
    public Vector3 size => new(matrix.TransformVector(Vector3.UnitX).Length(), matrix.TransformVector(Vector3.UnitY).Length(),
        matrix.TransformVector(Vector3.UnitZ).Length());

    /// <summary>One of the eight corners. Each of the number's lowest three bits chooses a side of the box.</summary>
    public Vector3 Corner(int number) => Vector3.Transform(new Vector3(number & 1, number >> 1 & 1, number >> 2 & 1) - new Vector3(0.5f), matrix);

    /// <summary>Whether two boxes overlap or touch.</summary>
    public bool Overlaps(in TimeBox other) => Physics.BoxesOverlap(matrix, other.matrix);
}
