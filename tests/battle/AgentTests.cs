/*
 * Puts single raiders and small squads on the flat island, lets frames pass and checks how they
 * move, take blows, die and follow orders. The constructor starts the updater, so agents act while
 * Frames runs, sixty frames to the second. Raider makes an agent whose Puppet brain calls the
 * test's own code at each update. Blow makes attacks that go straight to DealDamage, and Shield,
 * Order and Threat are small helpers that a test can switch while the agent lives.
 */
using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>What single soldiers do on land.</summary>
public sealed class AgentTests : BattlefieldTest
{
    public AgentTests() => updater.BeginThread();

    /// <summary>A brain that does what the test says.</summary>
    sealed class Puppet : Brain
    {
        [NotCloned] public Action? act;

        protected override void Setup()
        {
            base.Setup();
            brainState.AddUpdate(() => act?.Invoke());
        }
    }

    /// <summary>A raider with a <see cref="Puppet"/> for a brain, in play.</summary>
    Agent Raider(float x, float z, Action<Agent>? act = null, Action<SceneObject>? equip = null)
    {
        // What is changed on the template, equip included, is there in the agent made from it. The
        // Follower that Peaceful gave it has to go, so that the Puppet is agent.brain. act is set
        // before SpawnAgent, so that it works from the first update.
        var template = Peaceful();
        template.Get<Brain>()!.Destroy();
        template.Get<Death>()!.Destroy();    // dead raiders would be gone before the test can look at them
        template.Object.Add(new Puppet());
        equip?.Invoke(template.Object);
        var agent = Squads.Raiders().CreateSquad(At(x, z), vikings).CreateAgent(template, At(x, z));
        if (act is not null) ((Puppet)agent.brain).act = () => act(agent);
        agent.SpawnAgent();
        return agent;
    }

    static Attack Blow(float damage = 0, float knockback = 0, Vector3? direction = null, Component? source = null, Squad? squad = null) =>
        new(damage, 1, knockback, 0, direction ?? Vector3.UnitX, default, source, squad, "", null);

    [Fact]
    public void Who_has_nothing_to_do_watches_the_enemy()
    {
        var raider = Raid(SpotAt(0, 0), size: 1).agents[0];
        var squad = Recruit(SpotAt(3, 0), size: 3);
        Frames(60);
        // The squad stands in the direction of x. Seen from the raider, its later place at (-3, 2)
        // lies about -0.83 along x, and the ranges leave room for the turn and for soldiers
        // standing apart.
        Assert.InRange(raider.Transform.Forward.X, 0.8f, 1.01f);
        squad.navSpotController.MoveTo(SpotAt(-3, 2), drawRoute: false);
        Frames(400);
        Assert.InRange(raider.Transform.Forward.X, -1.01f, -0.4f);
    }

    [Fact]
    public void Takes_part_from_its_spawning_on_until_it_is_gone()
    {
        var squad = Squads.Raiders().CreateSquad(At(0, 0), vikings);
        var agent = squad.CreateAgent(Raiders.Recruit(), At(0, 0));
        // Between CreateAgent and SpawnAgent the agent exists but has no part in the battle,
        // neither in allAgents nor among its side's agents.
        Assert.Equal((false, false, 0), (Agent.allAgents.Contains(agent), agent.aliveAndGrounded.isActive, vikings.agents.Count));
        agent.SpawnAgent();
        Assert.True(agent.aliveAndGrounded.isActive && agent.brain.brainState.isActive && agent.body.hopState.isActive);
        // Ending the spawned state withdraws the agent from its side without destroying it, so it
        // can be spawned again. Despawn is final, and a second call does nothing more.
        agent.spawned.Deactivate();
        Assert.Equal((0, false), (vikings.agents.Count, agent.aliveAndGrounded.isActive));
        agent.SpawnAgent();
        Assert.Equal((1, true), (vikings.agents.Count, squad.Object.Active));

        var (goodbyes, parent) = (0, agent.Object.Parent);
        agent.Despawning += () => goodbyes++;
        agent.Despawn();
        agent.Despawn();
        Frames();
        Assert.Equal((1, 0, 0), (goodbyes, vikings.agents.Count, squad.agents.Count));
        Assert.DoesNotContain(agent, Agent.allAgents);
        Assert.DoesNotContain(agent.Object, parent!.Children);
    }

    [Theory]
    [InlineData(2, 1, 2)]       // the second blow throws no faster than the first
    [InlineData(4, 2, 0.5f)]    // an agent of twice the size is eight times as heavy
    public void Blows_throw_by_weight_and_dont_add_up(float knockback, float size, float speed)
    {
        var agent = Raider(0, 0);
        agent.SetScale(size);
        // The direction is 7 long, yet only its course counts: knockback 2 gives speed 2, not 14.
        // At twice the size it is 4 / 8 = 0.5.
        for (var i = 0; i < 2; i++) Assert.False(agent.DealDamage(Blow(0, knockback, new(0, 0, 7))));
        Assert.Equal(speed, agent.knockback.Z, 1e-4f);
        Assert.Equal(1, agent.health);
    }

    [Fact]
    public void Dies_once_and_lies_for_a_while()
    {
        var (victim, killer) = (Raider(0, 0), Recruit(SpotAt(2, 2), 2));
        var log = new List<string>();
        killer.agents[1].DamageDealt += (_, _, attack) => log.Add(attack.soundEvent);
        killer.onEnemyKilled += (_, dead) => log.Add(dead == victim ? "killed" : "?");
        victim.squad.onWipedOut += () => log.Add("wiped out");
        var blow = Blow(0.6f, 1, source: killer.agents[1].body, squad: killer);
        // Health goes from 1 to 0.4 and then below zero. The second blow kills, and since the
        // victim was alone, its squad is wiped out before the killers are told.
        Assert.False(victim.DealDamage(blow));
        Assert.True(victim.DealDamage(blow));
        Assert.Equal(["Hit", "wiped out", "killed", "Kill"], log);
        Assert.False(victim.aliveAndGrounded.isActive || victim.alive.isActive);
        var (health, thrown) = (victim.health, victim.knockback.X);
        Assert.False(victim.DealDamage(blow));
        Assert.Equal((health, thrown), (victim.health, victim.knockback.X));
        // At 60 frames a second the body is still there after 7 seconds and gone by 9.
        Frames(7 * 60);
        Assert.False(victim.IsDestroyed);
        Frames(2 * 60);
        Assert.True(victim.IsDestroyed && victim.squad.agents.Count == 0);
    }

    [Fact]
    public void Those_who_help_it_may_soften_a_hit_or_cancel_it()
    {
        var agent = Raider(0, 0, equip: static person => person.Add(new Shield()));
        var shield = agent.Get<Shield>()!;
        agent.stun!.canFall = false;    // a soldier who falls is not told of the blow
        // The shield leaves 0.5 of the 5, so health drops from 1 to 0.5. An ignored blow neither
        // harms nor throws, and PostAttack isn't called for it.
        Assert.False(agent.DealDamage(Blow(5, 1)));
        Assert.Equal((0.5f, 1), (agent.health, shield.survived));
        shield.ignores = true;
        Assert.False(agent.DealDamage(Blow(5, 9, Vector3.UnitZ)));
        Assert.Equal((0.5f, 0f, 1), (agent.health, agent.knockback.Z, shield.survived));
        shield.ignores = false;
        agent.canDie = static () => false;
        // Three more blows of 0.5 take health to -1, but canDie keeps the agent alive, and
        // PostAttack is called each time.
        for (var i = 0; i < 3; i++) Assert.False(agent.DealDamage(Blow(5, 1)));
        Assert.True(agent.health < 0 && agent.alive.isActive && shield.survived == 4);
    }

    sealed class Shield : AgentComponent, IAttackResponder, Agent.IPostAttack
    {
        [NotCloned] public bool ignores;
        [NotCloned] public int survived;

        public void ModifyAttack(ref Attack attack) => (attack.damage, attack.ignored) = (attack.damage / 10, ignores);

        public void PostAttack(in Attack attack, float knockback, ref bool goOn) => survived++;
    }

    [Fact]
    public void A_hero_comes_to_no_harm_while_his_soldiers_stand()
    {
        var squad = Recruit(SpotAt(0, 0), 2);
        var hero = squad.HeroAgent!;
        hero.DealDamage(Blow(0.4f, 1));
        // While a soldier stands by him, the hero is spared the harm but not the throw.
        Assert.Equal((1f, true), (hero.health, hero.knockback.X > 0));
        squad.standard!.SetMode(Standard.StandardMode.ForceOff);
        hero.DealDamage(Blow(0.28f, 1));    // his armour is still weak
        // The 0.28 costs him 0.4 here, and the same again at the end, when the standard is back in
        // its default mode but his last soldier is gone.
        Assert.Equal(0.6f, hero.health, 1e-5f);
        squad.standard.SetMode(Standard.StandardMode.Default);
        squad.agents[1].Despawn();
        Frames();
        hero.DealDamage(Blow(0.28f, 1));
        Assert.Equal(0.2f, hero.health, 1e-3f);
    }

    [Fact]
    public void Who_fails_leaves_the_others_alone()
    {
        var squad = Recruit(SpotAt(-2, -2), 3);
        var (broken, well) = (Raider(0, 0, static _ => throw new InvalidOperationException("broken")),
            Raider(2, 2, static agent => agent.heading = Vector3.UnitX));
        squad.HeroAgent!.rootState.AddUpdate(static () => throw new InvalidOperationException("heroic"));
        Frames(3);
        // The raider fails once, as it is destroyed for it; the hero fails in all three frames and
        // stays. The texts are cut down to their messages and sorted, so it doesn't matter who
        // failed first.
        Assert.Equal(["broken", "heroic", "heroic", "heroic"],
            TakeExceptions().Select(static text => text.Split('\n')[0].Split(": ")[^1]).Order());
        Assert.True(broken.IsDestroyed && !squad.HeroAgent!.IsDestroyed && well.worldPosition.X > 2.05f);
    }

    [Theory]
    [InlineData(1, 0, 1.1f)]     // walks ahead
    [InlineData(-1, 0, 0.7f)]    // walks backwards
    [InlineData(0, 0.005f, 0)]   // a short heading gives a short way
    public void Walks_as_fast_as_it_may(float ahead, float wish, float pace)
    {
        var agent = Raider(0, 0, agent => agent.heading = wish > 0 ? new(wish, 0, 0) : Vector3.UnitX);
        Frames(2);
        agent.Transform.Rotation = Maths.LookRotation(ahead == 0 ? Vector3.UnitZ : Vector3.UnitX * ahead);
        var before = agent.worldPosition.X;
        Frames();
        // At pace 1.1 a frame brings 2 * 1.1 / 60 = 0.037. A heading of only 0.005 is walked in
        // one frame and not overshot.
        Assert.Equal(wish > 0 ? wish : 2 * pace / 60, agent.worldPosition.X - before, 1e-4f);
    }

    [Fact]
    public void The_rim_stops_a_throw_without_a_trace_of_it_left()
    {
        var agent = Raider(3.8f, 0);
        // The rim is at x = 4, only 0.2 away. At speed 6 a frame brings up to 0.1, so the throw
        // reaches it early in the 60 frames.
        agent.knockback = new(6, 0, 0);
        Frames(60);
        Assert.InRange(agent.worldPosition.X, 3, 4.001f);
        Assert.InRange(agent.knockback.Length(), 0, 0.1f);
        Assert.Equal(agent.worldPosition, agent.Transform.Position, new Near(0.05f));
    }

    [Fact]
    public void Finds_ground_again_after_it_was_lost()
    {
        var agent = Raider(1, 1);
        Frames(2);
        // Without a place on the mesh, the agent has to find ground again from the position it
        // still has.
        agent.SetNavPos(NavPos.empty);
        Frames();
        Assert.Equal(new(1, 0, 1), agent.worldPosition, new Near(0.01f));
        agent.grounded.Deactivate();
        agent.grounded.Activate();
        Frames(2);
        Assert.True(agent.navPos.isValid && !agent.IsDestroyed);
        Assert.Equal(3, complaints.Count);
    }

    [Fact]
    public void Steps_follow_each_other_in_time_with_the_feet()
    {
        var agent = Raider(-3, 0, static agent => agent.heading = Vector3.UnitX);
        var feet = new List<float>();
        var way = new List<float>();
        Frames(30);
        for (var i = 0; i < 90; i++)
        {
            Frames();
            feet.Add(agent.animator.NormalisedTime % 1);
            way.Add(agent.Transform.Position.X);
        }
        // The feet neither rest nor jump. The body may rest for the one frame in which a foot comes down.
        var parts = feet.Zip(feet.Skip(1), static (a, b) => (b - a + 1) % 1).ToArray();
        // Each part has one added before the remainder, so that the end of a cycle counts right:
        // from 0.98 to 0.02 is 0.04. The position runs ahead of the body, which moves in steps, by
        // up to 0.6.
        Assert.All(parts, part => Assert.InRange(part, 0.02f, 0.06f));
        Assert.All(way.Zip(way.Skip(1), static (a, b) => b - a), step => Assert.InRange(step, 0, 0.05f));
        Assert.InRange(agent.worldPosition.X - agent.Transform.Position.X, 0, 0.6f);
        Assert.True(agent.body.moving && agent.distanceWalked > 2);
    }

    [Fact]
    public void An_order_is_obeyed_at_once()
    {
        var squad = Recruit(SpotAt(-2, -2));
        Frames(300);
        Assert.All(squad.agents, static agent => Assert.True(agent.body.standingState.isActive));
        // ConvertAll copies the positions now; a lazy query would read them only after the order.
        var (places, bodies) = (squad.agents.ConvertAll(static agent => agent.worldPosition),
            squad.agents.ConvertAll(static agent => agent.Transform.Position));
        squad.navSpotController.MoveTo(SpotAt(2, 2), drawRoute: false);
        Frames();
        Assert.All(squad.agents.Zip(places), static pair => Assert.NotEqual(pair.Second, pair.First.worldPosition));
        Frames(2);
        // Positions change in the first frame, but bodies wait for a step: at least one has moved
        // after three frames, and all have after six.
        Assert.Contains(squad.agents.Zip(bodies), HasStepped);
        Frames(3);
        Assert.All(squad.agents.Zip(bodies), static pair => Assert.True(HasStepped(pair)));

        static bool HasStepped((Agent agent, Vector3 body) pair) => !pair.agent.Transform.Position.Near(pair.body);
    }

    [Fact]
    public void Orders_keep_the_say_until_they_give_it_up()
    {
        var agent = Raider(0, 0,
            equip: static person => person.Add(new SceneObject("Orders") { new Order { leads = false }, new Order { leads = true } }));
        var orders = agent.AllBelow<Order>();
        Assert.Equal(orders[1], agent.brain.currentOrder);
        // Whoever leads isn't displaced by another that wants control too, even one that comes
        // first in the list.
        orders[0].leads = true;
        Frames();
        Assert.Equal(orders[1], agent.brain.currentOrder);
        orders[1].leads = false;
        Frames();
        Assert.Equal(orders[0], agent.brain.currentOrder);
        orders[0].Destroy();
        Frames();
        Assert.IsNotType<Order>(agent.brain.currentOrder);

        // A state that acts takes over from the brain, and gives back by ending.
        var jump = new AgentState("Jump", agent.brain.actingState, active: true, exclusive: true);
        Assert.False(agent.brain.brainState.isActive);
        jump.Deactivate();
        Assert.True(agent.brain.brainState.isActive);
    }

    sealed class Order : AgentComponent, IAgentOrder
    {
        public bool leads;

        public bool WantsControl => leads;

        public void ApplyOrder() { }

        public void ApplyWalk() { }

        public void SampleOrder(NavPos place, out Vector3 direction, out float distance) => (direction, distance) = (Vector3.Zero, 0);
    }

    [Fact]
    public void Worries_about_the_nearest_threat_that_is_left()
    {
        var agent = Raider(0, 0);
        Threat far = new(3), near = new(1), sameAsNear = new(1);
        // A threat at the same distance doesn't replace the one that is held.
        foreach (var threat in (Threat[])[far, near, sameAsNear]) agent.worry.Consider(threat);
        Assert.Equal(near, agent.worry.threat);
        near.distance = 5;
        Frames();
        Assert.Equal(5, agent.worry.distance);
        agent.worry.Consider(far);
        Assert.Equal(far, agent.worry.threat);
        far.isOver = true;
        Frames();
        Assert.False(agent.worry.valid);
        // Threats that were passed over are not remembered, so near has to be offered again. At 5
        // it is farther than far was, but nothing else is left.
        agent.worry.Consider(near);
        Assert.Equal(near, agent.worry.threat);
    }

    sealed class Threat(float distance) : IThreat
    {
        /// <summary>
        /// In the methods below the name means this field, not the parameter, so a distance changed
        /// by a test is seen.
        /// </summary>
        public float distance = distance;
        public bool isOver;

        public Vector3 GetPos(Agent agent) => Vector3.UnitX * distance;

        public Vector3 GetThreatDir(Agent agent) => Vector3.UnitX;

        public float GetThreatDistance(Agent agent) => distance;

        public bool GetTreatValid(Agent agent) => !isOver;
    }
}
