using Tests.Islands;
using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>Raiders wander about a whole island, up and down its slopes and along its rims.</summary>
public sealed class RoamingTests : WorldTest
{
    [Fact]
    public void Bodies_keep_up_with_their_agents_and_on_the_ground()
    {
        Chance.Main.Seed(1);
        var island = WholeIsland.Build(scene, seed: 5);
        WholeIsland.Run(island.Enter());
        WholeIsland.Run(island.Play());
        var updater = new AgentUpdater();
        scene.Add(new SceneObject("Updater") { new LevelPauser(), updater });
        var template = BattlefieldTest.Peaceful();
        template.Object.Add(new RoamAround());
        var spots = island.navSpotter.spots;
        var band = Squads.Raiders().CreateSquad(spots[0].navPos, island.enemyFaction);
        for (var i = 0; i < 12; i++) band.CreateAgent(template, spots[i * spots.Count / 12].navPos).SpawnAgent();
        // Raiders roam only while there are enemies on the island.
        Frames(30);
        Assert.All(band.agents, static agent => Assert.Equal(0, agent.distanceWalked));
        var prey = Squads.Raiders().CreateSquad(spots[^1].navPos, island.playerFaction);
        prey.SpawnAgents(BattlefieldTest.Peaceful(), 1);
        prey.agents[0].SpawnAgent();

        var heights = new List<float>();
        float longestStride = 0, longestMove = 0, furthestBehind = 0;
        for (var i = 0; i < 1800; i++)
        {
            var before = band.agents.ConvertAll(static agent => (agent.worldPosition, agent.Transform.Position));
            Frames();
            foreach (var (agent, (place, body)) in band.agents.Zip(before))
            {
                longestMove = Math.Max(longestMove, Vector3.Distance(agent.worldPosition, place));
                longestStride = Math.Max(longestStride, Vector3.Distance(agent.Transform.Position, body));
                furthestBehind = Math.Max(furthestBehind, Vector3.Distance(agent.Transform.Position, agent.worldPosition));
                heights.Add(agent.worldPosition.Y);
            }
        }
        Assert.InRange(longestMove, 0.03f, 0.5f);     // pushes may be added to a walk
        Assert.InRange(longestStride, 0.03f, 0.08f);
        Assert.InRange(furthestBehind, 0.3f, 0.9f);    // the figure is behind by one long step downhill
        Assert.All(band.agents, static agent => Assert.True(agent.distanceWalked > 8));
        Assert.True(heights.Max() - heights.Min() > 0.8f);
        Assert.DoesNotContain(complaints, static text => !text.StartsWith("Nobody raids"));    // this level names no raiders
    }
}
