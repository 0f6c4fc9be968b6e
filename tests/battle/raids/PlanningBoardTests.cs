using Varnhold.Skerrywar;
using Varnhold.Skerrywar.RaidPlanning;

namespace Tests.Battle.Raids;

public sealed class PlanningBoardTests
{
    static RaidShipToken Ship(SceneObject wave, float x, float z, int raiders)
    {
        var ship = new RaidShipToken();
        var token = new SceneObject("Ship") { ship };
        if (raiders > 0)
            token.Add(new RaidAgentToken { agent = Raiders.references[VikingType.SwordShield][0].viking.Get<Agent>(), count = raiders });
        token.Transform.LocalPosition = new(x, 0.4f, z);
        wave.Add(token);
        ship.Validate();
        return ship;
    }

    [Fact]
    public void Tokens_side_by_side_make_a_group_from_its_middle_outwards_and_those_ahead_come_later()
    {
        var wave = new RaidWaveToken();
        var board = new RaidPlanningBoard();
        _ = new SceneObject("Board")
        {
            board, new RaidSquadDef { squad = Squads.Raiders() },
            new RaidShipList { ships = [Longships.all[0]] }, new SceneObject("Wave") { wave },
        };
        var radius = Longships.all[0].Radius;
        Ship(wave.Object, 0, 2.4f, raiders: 3);
        Ship(wave.Object, 2 * radius + 0.4f, 0, raiders: 2);
        Ship(wave.Object, 4 * radius + 0.8f, 1, raiders: 1);
        var alone = Ship(wave.Object, 6 * radius + 1.4f, 0.5f, raiders: 4);

        var plan = board.ToPlan("Test").raidDef;
        var groups = plan.waves[0].shipGroups;
        Assert.Equal([3, 1], groups.Select(static group => group.ships.Count));
        Assert.Equal([2, 3, 1], groups[0].ships.Select(static ship => ship.AgentCount));
        Assert.Equal(10, groups[0].ships[1].delayTime);
        Assert.True(plan.IsValid);
        Assert.Equal(2 * 10, plan.Cost);
        Assert.Equal("Wave 20", wave.Name);
        Assert.EndsWith(", 2 s, 4 raider-shield", alone.Name);

        alone.Transform.LocalPosition = new(9, 0, -1);
        Assert.False(board.ToPlan("Test").raidDef.IsValid);    // the ship would have to come before its wave
        alone.delay = -4;
        Assert.Equal(0, alone.delay);
    }
}
