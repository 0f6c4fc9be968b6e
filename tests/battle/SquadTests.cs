using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class SquadTests : BattlefieldTest
{
    [Fact]
    public void A_squad_walks_to_where_it_is_sent_and_stands_there_in_formation()
    {
        var squad = Recruit(SpotAt(-3, -3));
        updater.OnAwake(new() { });
        updater.BeginThread();
        Frames(60);
        Assert.Equal(9, squad.activeAgents.Count);
        Assert.True(squad.navSpotController.MoveTo(SpotAt(2, 3), drawRoute: true));
        Frames(600);
        Assert.All(squad.agents, agent => Assert.InRange(Vector3.Distance(agent.worldPosition, new(2, 0, 3)), 0, 1));
        Assert.All(squad.agents, agent => Assert.Equal(agent.worldPosition, agent.Transform.Position, new Near(0.2f)));
    }

    sealed class Near(float tolerance) : IEqualityComparer<Vector3>
    {
        public bool Equals(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < tolerance;

        public int GetHashCode(Vector3 point) => 0;
    }
}
