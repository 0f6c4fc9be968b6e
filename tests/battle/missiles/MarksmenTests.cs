using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>Raiders and soldiers who shoot and throw, against enemies who stand still.</summary>
public sealed class MarksmenTests : BattlefieldTest
{
    public MarksmenTests() : base(width: 10)
    {
        scene.Add(new SceneObject("Pools") { new PoolManager() });
        new Armoury().OnAwake(null!);
        updater.BeginThread();
    }

    public override void Dispose()
    {
        updater.EndThread();
        base.Dispose();
    }

    EnglishSquad Archers(NavSpot spot, int size) => Recruit(SoldierKind.archer, spot, size);

    EnglishSquad Recruit(SoldierKind kind, NavSpot spot, int size)
    {
        var template = Squads.English(kind);
        template.baseSize = size;
        return Squads.Enter(template, Squads.Hero(1, Colour.White, kind), spot, english).Last();
    }

    Squad Band(VikingType kind, NavSpot spot, int size)
    {
        var band = Squads.Raiders().CreateSquad(spot.navPos, vikings);
        band.SpawnAgents(Raiders.Recruit(kind), size);
        foreach (var agent in band.agents) agent.SpawnAgent();
        return band;
    }

    static void Until(Func<bool> condition, double seconds)
    {
        for (var left = seconds; !condition(); left -= 1 / 6.0)
        {
            Assert.True(left > 0, $"Not within {seconds} seconds");
            Frames(10);
            Thread.Sleep(1);    // another thread finds out who is seen
        }
    }

    [Fact]
    public void Archers_see_who_is_near_enough_shoot_and_hit()
    {
        var archers = Archers(SpotAt(-3, 0), 5);
        var victims = Raid(SpotAt(1, 0), 4);
        Until(() => victims.agents.Count < 4, 20);
        var sight = archers.agents[^1].Get<LineOfSight>()!;
        Assert.All(sight.sights, s => Assert.Contains(s.agent!, victims.agents));
    }

    [Fact]
    public void A_house_between_them_keeps_arrows_off_and_those_inside_are_not_in_their_own_way()
    {
        var archer = Archers(SpotAt(-3, 0), 2).agents[^1];
        var victim = Raid(SpotAt(1, 0), 1).agents[0];
        Frames(30);
        var sight = archer.Get<LineOfSight>()!;
        Assert.Equal(victim, sight.CheckSight(victim).agent);
        var wall = new SceneObject("House", GameLayers.houses.number) { new BoxCollider { Size = new(0.3f, 6, 6) } };
        wall.Transform.Position = new(-1, 0, 0);
        scene.Add(wall);
        Assert.Null(sight.CheckSight(victim).agent);
        wall.Transform.Position = archer.worldPosition;
        Assert.Equal(victim, sight.CheckSight(victim).agent);
    }

    [Fact]
    public void An_arrow_shot_down_clears_the_edge_at_which_the_archer_stands_but_no_rock_beyond()
    {
        var archer = Archers(SpotAt(-3, 0), 2).agents[^1].Get<Archery>()!;
        archer.bowAimer.LocalPosition = new(0, 3, 0);
        Assert.False(IsStoppedAt(0.3f));
        Assert.True(IsStoppedAt(0.8f));

        bool IsStoppedAt(float distance)
        {
            var way = new Vector3(5, -5, 0);
            var rock = new SceneObject("Rock", GameLayers.voxels.number) { new BoxCollider { Size = new(0.1f) } };
            rock.Transform.Position = archer.BowPosition + way.Normalised() * distance;
            scene.Add(rock);
            var isStopped = false;
            ((Arrow)archer.Shoot(way, Flights.arrow.projectileSettings, GameLayers.sightBlockersMask)!).onGroundHit = _ => isStopped = true;
            Frames(10);
            rock.Destroy();
            return isStopped;
        }
    }

    [Fact]
    public void A_raider_whose_arrows_only_hit_shields_comes_nearer()
    {
        Recruit(SoldierKind.shieldbearer, SpotAt(-4, 0), 5);
        var archer = Band(VikingType.Archer, SpotAt(1, 0), 1).agents[0];
        Until(() => archer.worldPosition.X < -1, 60);
    }

    [Fact]
    public void An_axe_thrower_throws_once_and_then_fights_with_what_he_has_left()
    {
        Recruit(SpotAt(-2, 0), size: 4);
        var thrower = Band(VikingType.AxeThrower, SpotAt(1, 0), 1).agents[0];
        thrower.canDie = static () => false;
        var axes = thrower.Get<AxeThrowing>()!;
        Until(() => axes.ammo == 0, 20);
        Until(() => !axes.throwingState.isActive, 3);
        Assert.False(axes.searchingState.isActive);
        Frames(120);
        Assert.Equal(0, axes.ammo);
    }

    [Fact]
    public void A_berserker_leaps_at_somebody_and_strikes_where_he_comes_down()
    {
        var squad = Recruit(SpotAt(-1, 0), size: 4);
        var berserker = Band(VikingType.Beserker, SpotAt(2, 0), 1).agents[0];
        berserker.canDie = static () => false;
        var jump = berserker.Get<JumpComponent>()!;
        Until(() => jump.jumpState.isActive, 20);
        Assert.False(berserker.collider!.Enabled);
        var before = berserker.health;
        berserker.DealDamage(new(1, 1, 0, 0, Vector3.UnitX, default, null, null, "", null));
        Assert.Equal(before, berserker.health);
        Until(() => !jump.jumpState.isActive, 2);
        Assert.True(berserker.grounded.isActive);
        Assert.True(berserker.collider!.Enabled);
        // nobody hurts a hero with people around him
        Assert.Contains(squad.agents, static a => a.health < 1 || a.knockback.Length() > 0);
    }

    [Fact]
    public void A_torch_that_is_not_thrown_is_there_for_others()
    {
        var raider = Band(VikingType.Sword, SpotAt(2, 0), 1).agents[0];
        var arsonist = raider.Get<Arsonist>()!;
        arsonist.throwingState.Activate();
        Frames(5);
        var torch = arsonist.hand.GetBelow<Torch>()!;
        raider.stun!.StunFor(1);
        Assert.False(torch.Object.Active || arsonist.throwingState.isActive);
        Assert.Null(arsonist.hand.GetBelow<Torch>(inactive: true));
    }
}
