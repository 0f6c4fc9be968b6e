using Jitter2.LinearMath;

namespace Engine;

/// <summary>What a <see cref="RigidBody"/> is while it moves freely: its twin in the solver, and whom it touches.</summary>
sealed class FreeBody(RigidBody owner)
{
    readonly List<(Collider Other, int Step)> touched = new(8);
    Vector3 middle;
    int step;

    public Jitter2.Dynamics.RigidBody Twin { get; private set; } = null!;

    public FreeBody Begin()
    {
        Twin = Solver.Add();
        touched.Clear();
        return this;
    }

    public void Write(Pose pose, Vector3 velocity, Vector3 angularVelocity)
    {
        step++;
        var filled = Filled(pose);
        middle = filled.Centre;
        var squares = filled.HalfSize * filled.HalfSize * (Solver.Scale * Solver.Scale * owner.Mass / 3);
        Twin.SetMassInertia(new JSymmetricMatrix { M11 = squares.Y + squares.Z, M22 = squares.Z + squares.X, M33 = squares.X + squares.Y },
            owner.Mass);
        ref var data = ref Twin.Data;
        data.Position = (pose.Position + Vector3.Transform(middle, pose.Rotation)) * Solver.Scale;
        data.Orientation = pose.Rotation;
        data.Velocity = velocity * Solver.Scale;
        data.AngularVelocity = angularVelocity;
    }

    public void Read(out Pose pose, out Vector3 velocity, out Vector3 angularVelocity)
    {
        ref var data = ref Twin.Data;
        pose = new((Vector3)data.Position / Solver.Scale - Vector3.Transform(middle, data.Orientation), data.Orientation);
        velocity = (Vector3)data.Velocity / Solver.Scale;
        angularVelocity = data.AngularVelocity;
    }

    /// <summary>
    /// The box around the body's colliders, in its own space, which says where its mass is. A very thin box is thickened, or the body would
    /// spin like a top.
    /// </summary>
    Box Filled(Pose pose)
    {
        Box? all = null;
        var toOwn = Quaternion.Conjugate(pose.Rotation);
        foreach (var collider in owner.solids)
        {
            if (collider.Trigger) continue;
            var solid = collider.Solid;
            var own = new Solid(Vector3.Transform(solid.Centre - pose.Position, toOwn), toOwn * solid.Rotation, solid.Half, solid.Radius)
                .Bounds;
            all = all?.Including(own) ?? own;
        }
        if (all is not { } box) return new(Vector3.Zero, Vector3.One / 2);
        var longest = Math.Max(box.HalfSize.X, Math.Max(box.HalfSize.Y, box.HalfSize.Z));
        return box with { HalfSize = Vector3.Max(box.HalfSize, new(longest / 4)) };
    }

    /// <returns>Whether the body begins to touch another collider; null if that is known from this step already.</returns>
    public bool? Touches(Collider other)
    {
        const int parted = 5;   // steps without a touch until two count as parted; less is only a rattle
        var unused = -1;
        for (var i = 0; i < touched.Count; i++)
        {
            var (known, last) = touched[i];
            if (known == other)
            {
                touched[i] = (other, step);
                return last == step ? null : last < step - parted;
            }
            if (last < step - parted) unused = i;
        }
        if (unused >= 0) touched[unused] = (other, step);
        else touched.Add((other, step));
        return true;
    }
}
