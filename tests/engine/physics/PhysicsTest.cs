namespace Tests.Engine.Bodies;

/// <summary>A world to put colliders and bodies into.</summary>
public abstract class PhysicsTest : WorldTest
{
    protected SceneObject Put(Vector3 position, params Component[] parts) => Put(position, 0, parts);

    protected SceneObject Put(Vector3 position, int layer, params Component[] parts)
    {
        var thing = new SceneObject(parts[0].GetType().Name, layer);
        thing.Transform.LocalPosition = position;
        foreach (var part in parts) thing.Add(part);
        return scene.Add(thing);
    }

    /// <summary>A box whose upper side is at height 0.</summary>
    protected SceneObject Ground(int layer = 0) => Put(new(0, -0.5f, 0), layer, new BoxCollider { Size = new(100, 1, 100) });

    /// <summary>Two triangles, 2 × 2, whose front is above.</summary>
    protected static Mesh Floor()
    {
        var mesh = new Mesh();
        mesh.AddQuad(new(new(-1, 0, -1)), new(new(-1, 0, 1)), new(new(1, 0, 1)), new(new(1, 0, -1)));
        return mesh;
    }

    /// <summary>Frames with one physics step each.</summary>
    protected static void Steps(int count) => Frames(count, Time.PhysicsStep);

    protected static void Near(Vector3 expected, Vector3 actual, float by = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < by, $"expected {expected}, got {actual}");
}
