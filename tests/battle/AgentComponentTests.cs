/*
 * Checks that a component finds the agent above it, and through that the squad, and that
 * GetOrAddComponent sets up a new component once.
 */
using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class AgentComponentTests : WorldTest
{
    [Fact]
    public void Knows_its_agent_and_is_set_up_once()
    {
        var agent = new Agent { squad = new EnglishSquad() };
        var below = new Skill();
        scene.Add(new SceneObject("Agent") { agent, new SceneObject("Hand") { below } });
        scene.Add(new SceneObject("Squad") { agent.squad });
        Assert.Equal((agent, agent.squad, 0), (below.GetAgent(), below.GetEnglishSquad(), below.setups));

        // The Skill on the hand below doesn't count, so the agent gets its own. Asking again
        // returns that one, still with one setup.
        var added = agent.GetOrAddComponent<Skill>();
        Assert.NotEqual(below, added);
        Assert.Equal((added, 1), (agent.GetOrAddComponent<Skill>(), added.setups));
        Assert.Null(scene.Add(new SceneObject("Alone")).Add<Skill>().GetAgent());
    }

    sealed class Skill : AgentComponent
    {
        [NotCloned] public int setups;

        protected override void Setup() => setups++;
    }
}
