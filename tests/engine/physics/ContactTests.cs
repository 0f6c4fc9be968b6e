namespace Tests.Engine.Bodies;

public sealed class ContactTests : PhysicsTest
{
    sealed class Feeler : Component, IContactHandler
    {
        public readonly List<Contact> begun = [];
        public int stays;
        public Action<Contact>? then;

        public void OnContact(Contact contact)
        {
            begun.Add(contact);
            then?.Invoke(contact);
        }

        public void OnContactStay(Contact contact) => stays++;
    }

    [Fact]
    public void Both_sides_hear_once_of_a_touch_and_then_of_its_going_on()
    {
        var (ground, ball) = (new Feeler(), new Feeler());
        Ground().Add(ground);
        var body = new RigidBody { Velocity = new(1, -6, 0) };
        // The collider hangs below the body, the feeler is beside the body.
        Put(new(0, 1, 0), body, ball).Add(new SceneObject("shape") { new SphereCollider { Radius = 0.2f } });
        Steps(100);

        var touch = Assert.Single(ball.begun);
        Assert.Same(ground.Object, touch.Other.Object);
        Near(Vector3.UnitY, touch.Normal);
        Assert.Equal(0, touch.Point.Y, 0.01f);
        Assert.Equal(1, touch.RelativeVelocity.X, 0.01f);
        Assert.InRange(touch.RelativeVelocity.Y, -8, -6.5f);
        Assert.InRange(ball.stays, 20, 95);

        var seen = Assert.Single(ground.begun);
        Assert.Equal("shape", seen.Other.Name);
        Near(-touch.Normal, seen.Normal);
        Near(-touch.RelativeVelocity, seen.RelativeVelocity);
        Assert.Equal(ball.stays, ground.stays);
    }

    [Fact]
    public void Two_bodies_hear_of_each_other_whichever_sleeps()
    {
        Ground();
        var feelers = new Feeler[2];
        for (var round = 0; round < 2; round++)
        {
            for (var i = 0; i < 2; i++)
                Put(new(i, 0.1f, round), new SphereCollider { Radius = 0.1f }, new RigidBody(), feelers[i] = new Feeler());
            Steps(60);
            Assert.All(feelers, f => Assert.True(f.Get<RigidBody>()!.IsAsleep));
            foreach (var feeler in feelers) feeler.begun.Clear();
            feelers[round].Get<RigidBody>()!.Velocity = new(round == 0 ? 3 : -3, 0, 0);
            Steps(40);
            Assert.Same(feelers[1].Object, Assert.Single(feelers[0].begun).Other.Object);
            Assert.Same(feelers[0].Object, Assert.Single(feelers[1].begun).Other.Object);
        }
    }

    [Theory]
    [InlineData("destroy own")]
    [InlineData("destroy other")]
    [InlineData("switch own off")]
    [InlineData("switch other off")]
    [InlineData("make kinematic")]
    [InlineData("destroy collider")]
    [InlineData("fail")]
    public void A_handler_may_do_away_with_either_side(string what)
    {
        var (ground, first, second) = (new Feeler(), new Feeler(), new Feeler());
        Ground().Add(ground);
        var body = new RigidBody();
        var ball = Put(new(0, 0.3f, 0), new SphereCollider { Radius = 0.2f }, body, first, second);
        first.then = contact =>
        {
            switch (what)
            {
                case "destroy own": ball.Destroy(); break;
                case "destroy other": contact.Other.Object.Destroy(); break;
                case "switch own off": ball.Active = false; break;
                case "switch other off": contact.Other.Object.Active = false; break;
                case "make kinematic": body.Kinematic = true; break;
                case "destroy collider": ball.Get<SphereCollider>()!.Destroy(); break;
                case "fail": throw new InvalidOperationException("on purpose");
            }
        };
        Steps(60);
        Assert.Single(first.begun);
        var bothStay = what is "make kinematic" or "fail";
        Assert.Equal(bothStay ? 1 : 0, second.begun.Count);
        Assert.Equal(bothStay ? 1 : 0, ground.begun.Count);
        Assert.Equal(what == "fail" ? 1 : 0, TakeExceptions().Count);
        if (what is "destroy other" or "switch other off") Assert.True(ball.Transform.Position.Y < -1);
    }
}
