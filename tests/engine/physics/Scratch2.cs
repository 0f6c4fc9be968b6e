using Xunit.Abstractions;
namespace Tests.Bodies;
public sealed class Drops(ITestOutputHelper o) : PhysicsTest
{
    [Fact] public void Run()
    {
        var chance = new Chance(3);
        var kinds = new (string, Func<Collider>)[] {
            ("cube", () => new BoxCollider { Size = new(0.15f) }), ("tiny", () => new BoxCollider { Size = new(0.05f) }),
            ("rod", () => new BoxCollider { Size = new(0.03f, 0.03f, 0.3f) }), ("plank", () => new BoxCollider { Size = new(0.1f, 0.03f, 0.4f) }),
            ("big", () => new BoxCollider { Size = new(0.8f) }) };
        var shown = 0;
        foreach (var ground in new[]{"box","mesh"})
        foreach (var (name, make) in kinds)
        {
            float worst = 0, sumSink = 0, restSink = 0, sleepTime = 0; int asleep = 0, lost = 0; const int n = 60;
            for (var k = 0; k < n; k++)
            {
                GameLoop.Reset(); var sc = Scenes.Create("x");
                var g = new SceneObject("g"); if (ground == "box") { g.Add(new BoxCollider { Size = new(100, 1, 100) }); g.Transform.LocalPosition = new(0, -0.5f, 0); } else { g.Add(new MeshCollider { Mesh = Floor() }); g.Transform.LocalScale = new(20, 1, 20);} sc.Add(g);
                var c = make(); var body = new RigidBody { AngularVelocity = chance.OnUnitSphere() * 5, Velocity = new(chance.Float(-2, 2), 0, chance.Float(-2, 2)) };
                var t = new SceneObject("t") { c, body }; t.Transform.LocalPosition = new(chance.Float(-1,1), chance.Float(0.6f, 5), chance.Float(-1, 1)); t.Transform.LocalEuler = new(chance.Float(0, 360), chance.Float(0, 360), chance.Float(0, 360));
                sc.Add(t);
                var sink = 0f; var s = 0; var log = new List<string>();
                for (; s < 400 && !body.IsAsleep; s++) { Steps(1); sink = Math.Max(sink, -c.Bounds.Min.Y); log.Add($"{s} {t.Transform.Position} v {body.Velocity} w {body.AngularVelocity} min {c.Bounds.Min.Y} up {t.Transform.Up} r {t.Transform.Right}"); }
                if (sink > 0.04f && name == "cube" && shown++ < 3) { var at = log.FindIndex(l => l.Contains("min -0.0")); foreach (var l in log.Skip(at - 4).Take(10)) o.WriteLine(l); }
                worst = Math.Max(worst, sink); sumSink += sink;
                if (t.Transform.Position.Y < -1) { lost++; continue; }
                if (body.IsAsleep) { asleep++; sleepTime += s * 0.02f; }
                restSink = Math.Max(restSink, Math.Abs(c.Bounds.Min.Y));
            }
            o.WriteLine($"{ground,-5}{name,-6} asleep {asleep}/{n} after {sleepTime / Math.Max(asleep,1):F2}s  worst sink {worst:F4} mean {sumSink / n:F4} at rest off by {restSink:F4} lost {lost}");
        }
    }
}
