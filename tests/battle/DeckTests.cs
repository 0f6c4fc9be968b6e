using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>A soldier goes aboard a ship that sails and turns, and back ashore.</summary>
public sealed class DeckTests : BattlefieldTest
{
    readonly NavigationMesh deck;
    readonly Agent agent;

    public DeckTests()
    {
        deck = Ground(["###", "###"]);
        deck.surfaceShade = 0;
        deck.Transform.SetPose(new(4, 0.3f, -1), Maths.Euler(0, 90, 0));
        agent = Raid(SpotAt(3, 0), 1).agents[0];
        updater.BeginThread();
        Frames(5);
    }

    /// <summary>Lets the ship sail and turn a little for one frame.</summary>
    void Sail()
    {
        deck.Transform.Position += new Vector3(0.01f, 0, 0.005f);
        deck.Transform.Rotation = Maths.Euler(0, 0.5f, 0) * deck.Transform.Rotation;
        Frames();
    }

    void Board()
    {
        agent.SetNavPos(On(deck, 1.5f, 1));
        for (var i = 0; i < 60; i++) Sail();
    }

    [Fact]
    public void It_steps_across_without_a_jump_and_is_carried_along()
    {
        agent.SetNavPos(On(deck, 1.5f, 1));
        for (var i = 0; i < 60; i++)
        {
            var before = agent.Transform.Position;
            Sail();
            Assert.InRange(Vector3.Distance(before, agent.Transform.Position), 0, 0.25f);
        }
        Assert.Equal(deck.Object, agent.Object.Parent);
        Assert.True(agent.body.standingState.isActive);
        var standing = agent.Transform.LocalPosition;
        for (var i = 0; i < 60; i++) Sail();
        Assert.Equal(standing, agent.Transform.LocalPosition);
        Assert.Equal(deck.Transform.TransformPoint(new(1.5f, 0, 1)), agent.worldPosition, new Near(1e-3f));
        Assert.Equal(agent.worldPosition, agent.Transform.Position, new Near(0.02f));

        agent.SetNavPos(At(3, 0));
        for (var i = 0; i < 90; i++) Sail();
        Assert.Equal(ground.Object, agent.Object.Parent);
        Assert.Equal(new(3, 0, 0), agent.Transform.Position, new Near(0.02f));
    }

    [Fact]
    public void A_throw_goes_the_same_way_however_the_ship_lies()
    {
        Board();
        var (from, onDeck) = (agent.worldPosition, agent.navPos.position);
        agent.body.slideState.Activate();
        agent.knockback = Vector3.UnitX;
        Frames(3);
        Assert.Equal((1 - 0.729f) / (-60 * MathF.Log(0.9f)), agent.worldPosition.X - from.X, 1e-3f);
        Assert.Equal(from.Z, agent.worldPosition.Z, 1e-3f);
        Assert.Equal(agent.worldPosition, agent.Transform.Position, new Near(0.03f));
        Assert.NotEqual(onDeck, agent.navPos.position);
        Frames(90);
        Assert.True(agent.body.hopState.isActive);
    }

    [Fact]
    public void The_rail_holds_it()
    {
        Board();
        agent.knockback = new(9, 0, 9);
        for (var i = 0; i < 90; i++) Sail();
        Assert.True(deck.bounds.Grown(0.01f).Contains(agent.navPos.position));
        Assert.Equal(agent.worldPosition, agent.Transform.Position, new Near(0.05f));
    }

    [Fact]
    public void It_turns_to_where_it_is_told_in_the_world()
    {
        Board();
        agent.rootState.AddUpdate(() => agent.SetLook(Vector3.UnitZ, 720, 0));
        for (var i = 0; i < 60; i++) Sail();
        Assert.Equal(Vector3.UnitZ, agent.Transform.Forward, new Near(0.02f));
        Assert.Equal(Vector3.UnitZ, agent.SurfaceForward.Normalised(), new Near(0.02f));
    }

    [Fact]
    public void Who_aims_ahead_knows_where_it_steps()
    {
        Board();
        agent.navPos.Move(new(0.5f, 0, 0));
        Frames(4);
        var before = agent.Transform.Position;
        Frames();
        Assert.Equal((agent.Transform.Position - before) * 60, agent.body.velocity, new Near(0.01f));
        Assert.Equal(deck.Transform.Right, agent.body.velocity.Normalised(), new Near(0.05f));
    }

    [Fact]
    public void A_step_begun_anew_brings_it_back_to_its_body()
    {
        Board();
        agent.navPos.Move(new(0.5f, 0, 0));
        Frames(4);
        Assert.True(agent.body.steppingState.isActive);
        agent.body.RestartStep();
        Assert.Equal(agent.Transform.Position, agent.navPos.worldPosition, new Near(1e-3f));
    }
}
