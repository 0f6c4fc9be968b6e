using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class FactionTests : WorldTest
{
    [Fact]
    public void After_a_battle_nobody_is_left()
    {
        var faction = new Faction();
        var (agent, squad) = (new Agent(), new EnglishSquad());
        scene.Add(new SceneObject("Faction") { faction, new SceneObject("Squad") { squad }, new SceneObject("Agent") { agent } });
        faction.agents.Add(agent);
        faction.squads.Add(squad);
        faction.activeSquads.Add(squad);
        var steps = faction.OnIslandWipe(null!);
        Assert.True(steps.MoveNext());
        Assert.False(steps.MoveNext());
        Assert.True(agent.IsDestroyed && squad.IsDestroyed);
        Assert.Equal(0, faction.agents.Count + faction.squads.Count + faction.activeSquads.Count);
    }
}
