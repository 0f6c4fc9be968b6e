/*
 * Places small squads at exact points and checks what the queries and the Proximity component make
 * of the distances. The constructor turns the updater off and sets the near squad at x = 0, 0.5
 * and 1; the tests then move agents with Put and let frames pass before they ask again.
 */
using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>Finds agents near others, on a flat island.</summary>
public sealed class AgentQueriesTests : BattlefieldTest
{
    readonly Squad near, far, friends;

    public AgentQueriesTests()
    {
        updater.Enabled = false;    // no agent moves
        near = Raid(SpotAt(0, 0), size: 3);
        far = Raid(SpotAt(3, 3), size: 2);
        friends = Recruit(SpotAt(-1, 0), size: 2);
        for (var i = 0; i < 3; i++) Put(near.agents[i], 0.5f * i);
        Frames();
    }

    /// <summary>
    /// Sets the place on the mesh, the position and the transform alike, so that they agree
    /// whichever is read. worldPosition is taken from navPos, which must therefore be set first.
    /// </summary>
    void Put(Agent agent, float x, float z = 0)
    {
        agent.SetNavPos(At(x, z));
        agent.worldPosition = agent.navPos.worldPosition;
        agent.Transform.Position = agent.worldPosition;
    }

    [Fact]
    public void All_within_a_radius_are_found_and_the_nearest_may_come_first()
    {
        // Seen from x = 1, the second agent is exactly 0.5 away and still counts. The wide radius
        // takes in 3 + 2 raiders, and with null for a side the 2 friends as well.
        var centre = near.agents[2].GetCentre();
        Assert.Equal([near.agents[1], near.agents[2]], AgentQueries.AgentsInRadius(centre, 0.5f, vikings));
        Assert.Equal([near.agents[2], near.agents[1]], AgentQueries.AgentsInRadiusSorted(centre, 0.5f, vikings));
        Assert.Equal(5, AgentQueries.AgentsInRadius(centre, 20, vikings).Count);
        Assert.Equal(7, AgentQueries.AgentsInRadius(centre, 20, null).Count);

        // Of two agents at the same distance, the one that was found later comes first.
        Assert.Equal([near.agents[1], near.agents[2], near.agents[0]],
            AgentQueries.AgentsInRadiusSorted(near.agents[1].GetCentre(), 0.6f, vikings));
        AgentQueries.ClearResults();
        Assert.Empty(AgentQueries.AgentsInRadius(centre, 20, new() { activeSquads = [] }));
    }

    [Fact]
    public void Who_looks_around_step_by_step_sees_everybody_in_turn_and_those_who_come()
    {
        using var steps = AgentQueries.AgentsNear(near.agents[0], 0.5f, vikings);
        Assert.Equal([near.agents[0], near.agents[0]], Take(2));    // the next agent stands just outside
        // The walk goes on from where it stopped, so the newcomer is seen before the first agent's
        // turn comes again.
        Put(far.agents[1], 0.1f);
        Frames();
        Assert.Equal([far.agents[1], near.agents[0], far.agents[1]], Take(3));

        // When nobody fits, each step gives null and the walk doesn't end.
        using var nobody = AgentQueries.AgentsWhere(vikings, squad => squad == far, static _ => false);
        Assert.True(nobody.MoveNext() && nobody.Current is null && nobody.MoveNext() && nobody.Current is null);

        Agent?[] Take(int count) => [.. Enumerable.Range(0, count).Select(_ => steps.MoveNext() ? steps.Current : null)];
    }

    [Fact]
    public void Soldiers_keep_an_eye_on_the_nearest_friend_and_enemy()
    {
        var hero = friends.agents[0];
        Put(hero, -1);
        Put(friends.agents[1], -1.5f);
        var proximity = new SquadProximity { radius = 2 };
        friends.Object.Add(proximity);
        var eye = hero.GetOrAddComponent<Proximity>();
        Look();
        Assert.Equal([near], proximity.nearbySquads);
        Assert.Equal((near.agents[0], friends.agents[1]), (eye.nearestEnemy, eye.nearestFriend));
        Assert.Equal((1, 0.5f, Vector3.UnitX, -Vector3.UnitX),
            (eye.enemyDistance, eye.friendDistance, eye.enemyDirection, eye.friendDirection));

        Put(far.agents[0], -1, 0.4f);
        Put(far.agents[1], -1, 0.4f);
        Put(friends.agents[1], -1);
        Look();
        Assert.Contains(eye.nearestEnemy, far.agents);
        Assert.Equal(0, eye.friendDistance);
        // With the friend in the very same place there is no direction to speak of, yet the result
        // must be a number; NaN would fail here.
        Assert.InRange(eye.friendDirection.Length(), 0, 1);

        near.Object.Destroy();
        // From the hero at (-1, 0) this is about 6.4 away, beyond the radius of 2. He himself
        // doesn't count as his own friend.
        foreach (var agent in far.agents) Put(agent, 4, 4);
        friends.agents[1].Object.Destroy();
        Look();
        Assert.Empty(proximity.nearbySquads);
        Assert.Equal((null, null, float.MaxValue, float.MaxValue),
            (eye.nearestEnemy, eye.nearestFriend, eye.enemyDistance, eye.friendDistance));

        // The updater is off, so the hero's states are updated by hand after each frame.
        void Look()
        {
            for (var i = 0; i < 12; i++)
            {
                Frames();
                hero.rootState.UpdateTree();
            }
        }
    }
}
