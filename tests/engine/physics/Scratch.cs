using Xunit.Abstractions;
namespace Tests.Bodies;
public sealed class Scratch(ITestOutputHelper o) : PhysicsTest
{
    RigidBody Ball(Vector3 position, float radius = 0.1f, int layer = 0)
    {
        var body = new RigidBody();
        Put(position, layer, new SphereCollider { Radius = radius }, body);
        return body;
    }
    [Fact] public void A()
    {
        Ground();
        var still = Ball(new(1, 0.1f, 0));
        var coming = Ball(new(0, 0.1f, 0));
        coming.Velocity = new(3, 0, 0);
        for (int i=0;i<50;i++){ Steps(1); o.WriteLine($"{i} {coming.Transform.Position} {coming.Velocity} {still.Transform.Position} {still.Velocity}"); }
    }
    [Fact] public void B()
    {
        var floor = Ground();
        var body = Ball(new(0, 0.1f, 0));
        Steps(60);
        floor.Transform.Position = new(0, -3.5f, 0);
        for (int i=0;i<20;i++){ Steps(1); o.WriteLine($"{i} {body.Transform.Position} {body.Velocity} {body.IsAsleep}"); }
    }
    [Fact] public void C()
    {
        Ground();
        var body = new RigidBody { AngularVelocity = new(3, -4, 5) };
        var thing = Put(new(0.3f, 4, 0.4f), new BoxCollider { Size = new(0.03f, 0.03f, 0.3f) }, body);
        thing.Transform.LocalEuler = new(20, 30, 40);
        for (int i=0;i<80;i++){ Steps(1); if (i>40)o.WriteLine($"{i} {body.Transform.Position} {body.Velocity} {body.AngularVelocity} {thing.Get<Collider>()!.Bounds.Min.Y}"); }
    }
}
