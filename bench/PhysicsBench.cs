using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>Queries and steps of physics among thousands of colliders that all moved in the same frame.</summary>
[MemoryDiagnoser]
public class PhysicsBench
{
    const int Boxes = 2000, Bodies = 300, Questions = 1000;

    readonly Chance chance = new(1);
    readonly List<Transform> boxes = [];
    readonly List<RigidBody> bodies = [];
    float way = 0.02f;

    Vector3 Place(float height) => new(chance.Float(0, 20), chance.Float(0, height), chance.Float(0, 20));

    [GlobalSetup(Targets = [nameof(Move), nameof(Ray), nameof(Sphere)])]
    public void PutBoxes()
    {
        var scene = Scenes.Create("Bench");
        for (var i = 0; i < Boxes; i++)
        {
            var box = new SceneObject("box") { new BoxCollider { Size = new(0.3f) } };
            box.Transform.LocalPosition = Place(3);
            boxes.Add(scene.Add(box).Transform);
        }
    }

    /// <summary>Moves all colliders as far as a soldier walks in a frame, back and forth, and then looks for them.</summary>
    [Benchmark(OperationsPerInvoke = Boxes)]
    public bool Move()
    {
        way = -way;
        foreach (var box in boxes) box.LocalPosition += new Vector3(way, 0, way);
        return Physics.IsInside(default);
    }

    [Benchmark(OperationsPerInvoke = Questions)]
    public int Ray()
    {
        var hits = 0;
        for (var i = 0; i < Questions; i++)
            if (Physics.Raycast(Place(3), Place(3) - Place(3), out _, 10)) hits++;
        return hits;
    }

    [Benchmark(OperationsPerInvoke = Questions)]
    public int Sphere()
    {
        var hits = 0;
        for (var i = 0; i < Questions; i++)
            if (Physics.SphereCast(Place(3), 0.1f, Place(3) - Place(3), out _, 10)) hits++;
        return hits;
    }

    [GlobalSetup(Target = nameof(Step))]
    public void PutBodies()
    {
        var scene = Scenes.Create("Bench");
        scene.Add(new SceneObject("ground") { new BoxCollider { Size = new(100, 1, 100) } });
        for (var i = 0; i < Bodies; i++)
        {
            var body = new RigidBody();
            Collider shape = i % 2 == 0 ? new BoxCollider { Size = new(0.2f) } : new SphereCollider { Radius = 0.1f };
            var thing = new SceneObject("body") { shape, body };
            thing.Transform.LocalPosition = Place(3) + Vector3.UnitY;
            scene.Add(thing);
            bodies.Add(body);
        }
        for (var i = 0; i < 500; i++) Step();
    }

    /// <summary>About half of the bodies are in the air, the others roll and lie. Bodies that fall asleep are thrown up again.</summary>
    [Benchmark]
    public void Step()
    {
        foreach (var body in bodies)
            if (body.IsAsleep) body.Velocity = new(chance.Float(-1, 1), 6, chance.Float(-1, 1));
        PhysicsWorld.BeginStep();
        PhysicsWorld.Step();
        PhysicsWorld.BeginFrame();
    }

    [GlobalCleanup]
    public void Clean() => GameLoop.Reset();
}
