using Proto;
using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>How soldiers and raiders treat each other hand to hand.</summary>
public sealed class FightTests : BattlefieldTest
{
    public FightTests() => updater.BeginThread();

    Agent Raider(VikingType kind, float x, float z)
    {
        var agent = Squads.Raiders().CreateSquad(At(x, z), vikings).CreateAgent(Raiders.Recruit(kind), At(x, z));
        agent.SpawnAgent();
        return agent;
    }

    EnglishSquad Squad(SoldierKind kind, NavSpot spot, int size)
    {
        var template = Squads.English(kind);
        template.baseSize = size;
        return Squads.Enter(template, Squads.Hero(1, Colour.White, kind), spot, english).Last();
    }

    static Attack Blow(Component? source, Vector3 way, float damage = 0.5f) => new(damage, 1, 1, 0, way, default, source, null, "", null);

    [Theory]
    [InlineData(nameof(SoldierKind.swordsman))]
    [InlineData(nameof(SoldierKind.spearman))]
    [InlineData(nameof(SoldierKind.shieldbearer))]
    [InlineData(nameof(SoldierKind.militia))]
    public void A_squad_beats_a_few_raiders_and_keeps_its_place(string kind)
    {
        Chance.Main.Seed(4);
        var squad = Squad(Enum.Parse<SoldierKind>(kind), SpotAt(0, 0), 9);
        for (var i = 0; i < 3; i++) Raider(VikingType.Sword, 3, i - 1);
        for (var i = 0; i < 60 * 60 && vikings.agents.Count > 0; i++) Frames();
        Assert.Empty(vikings.agents);
        Assert.True(squad.hasActiveAgents);
        Frames(240);
        Assert.All(squad.agents, static agent => Assert.InRange(agent.orderDistance, 0, 0.3f));
    }

    /// <summary>Otherwise the squad would go back to its place, and be shot from there.</summary>
    [Fact]
    public void On_the_way_back_swordsmen_first_deal_with_a_bowman_beside_them()
    {
        Chance.Main.Seed(4);
        scene.Add(new SceneObject("Pools") { new PoolManager() });    // for his arrows
        var squad = Squad(SoldierKind.militia, SpotAt(-2, 0), 4);
        var archer = Raider(VikingType.Archer, 1, 0);
        (archer.baseSpeed, archer.canDie) = (0, static () => false);
        foreach (var soldier in squad.agents) soldier.SetNavPos(At(-0.3f, 0));
        var left = archer.health;
        for (var i = 0; i < 240 && archer.health >= left; i++) Frames();
        Assert.True(archer.health < left);
    }

    /// <summary>Otherwise he would shoot one after the other, from behind his people.</summary>
    [Theory]
    [InlineData(nameof(SoldierKind.swordsman), VikingType.TankArcher)]
    [InlineData(nameof(SoldierKind.shieldbearer), VikingType.TankArcher)]
    [InlineData(nameof(SoldierKind.shieldbearer), VikingType.Archer)]
    [InlineData(nameof(SoldierKind.militia), VikingType.Archer)]
    public void Whoever_stands_a_step_away_from_a_bowman_deals_with_him_first(string kind, VikingType bow)
    {
        scene.Add(new SceneObject("Pools") { new PoolManager() });    // for his arrows
        Chance.Main.Seed(4);
        foreach (var soldier in Squad(Enum.Parse<SoldierKind>(kind), SpotAt(0, 0), 9).agents) soldier.canDie = static () => false;
        Frames(30);
        var bowman = Raider(bow, 1.2f, 0);
        for (var i = -1; i <= 1; i++) Raider(VikingType.Sword, 0.9f, 0.3f * i).canDie = static () => false;
        bowman.canDie = static () => false;
        var unhurt = bowman.health;
        for (var i = 0; i < 240 && bowman.health >= unhurt; i++) Frames();
        Assert.True(bowman.health < unhurt);
    }

    /// <summary>A squad is lost with its hero.</summary>
    [Fact]
    public void The_hero_of_archers_does_not_leave_them_for_a_bowman_two_steps_away()
    {
        scene.Add(new SceneObject("Pools") { new PoolManager() });    // for arrows
        var squad = Squad(SoldierKind.archer, SpotAt(0, 0), 9);
        Frames(30);
        var bowman = Raider(VikingType.Archer, 1.9f, 0);
        (bowman.baseSpeed, bowman.canDie) = (0, static () => false);
        foreach (var soldier in squad.agents) soldier.canDie = static () => false;
        for (var i = 0; i < 240; i++)
        {
            Frames();
            Assert.InRange(squad.HeroAgent!.orderDistance, 0, 1);
        }
    }

    /// <summary>Otherwise they would run to and fro before a bowman who keeps his distance.</summary>
    [Fact]
    public void Whoever_gives_up_a_bowman_far_from_his_place_goes_home()
    {
        scene.Add(new SceneObject("Pools") { new PoolManager() });    // for his arrows
        var squad = Squad(SoldierKind.militia, SpotAt(-3, 0), 4);
        var bowman = Raider(VikingType.Archer, 2.2f, 0);
        (bowman.baseSpeed, bowman.canDie) = (0, static () => false);
        foreach (var soldier in squad.agents)
        {
            soldier.canDie = static () => false;
            soldier.SetNavPos(At(0.9f, 0));
        }
        Frames(300);
        Assert.All(squad.agents, static soldier => Assert.InRange(soldier.orderDistance, 0, 1));
    }

    [Fact]
    public void A_hero_between_enemies_does_not_run_to_and_fro_among_his_people()
    {
        var squad = Squad(SoldierKind.spearman, SpotAt(0, 0), 9);
        var (left, right) = (Raid(SpotAt(-4, 0), 1).agents[0], Raid(SpotAt(4, 0), 1).agents[0]);
        Frames(240);
        var (hero, changes) = (squad.HeroAgent!.Get<EnglishFormationAgent>()!, 0);
        for (var i = 0; i < 600; i++)
        {
            var (before, sway) = (hero.slot, 0.3f * MathF.Sin(i / 60f));    // now one of them is nearer, now the other
            left.SetNavPos(At(sway - 3.5f, 0));
            right.SetNavPos(At(sway + 3.5f, 0));
            Frames();
            if (hero.slot != before) changes++;
        }
        Assert.InRange(changes, 0, 3);    // as often as the other one comes nearer
    }

    /// <summary>In two rows as well as in four, of which none is the middle one.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(12)]
    public void A_hero_does_not_stand_before_his_people(int size)
    {
        var squad = Squad(SoldierKind.swordsman, SpotAt(0, 0), size);
        var raider = Raid(SpotAt(0, 4), 1).agents[0];
        foreach (var z in new[] { 3.5f, -3.5f })
        {
            for (var i = 0; i < 90; i++)
            {
                raider.SetNavPos(At(0, z));
                Frames();
            }
            var places = squad.agents.Select(static one => one.Get<EnglishFormationAgent>()!.slot.navPos.xz.Y).ToList();
            Assert.True(places[0] * z < places.Average() * z, $"{z}: {string.Join(' ', places)}");
        }
    }

    /// <summary>Leads to the line through the middle of the island and back over it, as two equally long ways do; or nowhere.</summary>
    sealed class Wish : AgentComponent, IAgentOrder
    {
        public Vector3 way;

        public bool WantsControl => true;

        public void ApplyOrder() { }

        public void ApplyWalk() { }

        public void SampleOrder(NavPos place, out Vector3 direction, out float distance) =>
            (direction, distance) = (place.position.Z > 0 ? -way : way, 10 * way.Length());
    }

    /// <summary>A raider with a wish only, on an island that nine men of the militia hold.</summary>
    Agent Raider(NavPos at, Vector3 wish)
    {
        Squad(SoldierKind.militia, SpotAt(0, 0), 9);
        Frames(30);
        var template = Raiders.Recruit();
        template.Get<Arsonist>()!.Destroy();
        template.Get<KillAllEnemies>()!.Destroy();
        template.Object.Add(new Wish { way = wish });
        var raider = Squads.Raiders().CreateSquad(at, vikings).CreateAgent(template, at);
        raider.SpawnAgent();
        raider.canDie = static () => false;
        return raider;
    }

    /// <summary>Otherwise a battle would never end if the last raider and the squads wait for each other.</summary>
    [Fact]
    public void A_raider_whom_nobody_attacks_does_it_himself()
    {
        var raider = Raider(At(1.6f, 0), Vector3.Zero);
        var unhurt = raider.health;
        for (var i = 0; i < 15 * 60 && raider.health >= unhurt; i++) Frames();
        Assert.True(raider.health < unhurt);
    }

    [Fact]
    public void A_raider_near_enemies_who_keep_their_places_does_not_step_to_and_fro_for_ever()
    {
        var raider = Raider(At(2.8f, 0), Vector3.UnitZ);
        for (var i = 0; i < 20 * 60 && !HasGoneAside(); i++) Frames();
        Assert.True(HasGoneAside());

        bool HasGoneAside() => Math.Abs(raider.worldPosition.X - 2.8f) > 0.3f;
    }

    [Fact]
    public void Two_who_strike_at_the_same_moment_clash_and_nobody_is_hurt()
    {
        var raider = Raider(VikingType.Sword, 0.28f, 0);
        var soldier = Squad(SoldierKind.swordsman, SpotAt(0, 0), 1).agents[0];
        soldier.navPos = At(0, 0);
        Frames(2);
        Swordsman own = soldier.Get<Swordsman>()!, other = raider.Get<Swordsman>()!;
        Assert.True(own.TryStartAttack(raider) && other.TryStartAttack(soldier));
        Assert.False(soldier.DealDamage(other.MakeAttack(soldier)));
        Assert.True(own.clashingState.isActive && other.clashingState.isActive);
        Assert.Equal((soldier.maxHealth, raider.maxHealth), (soldier.health, raider.health));
        Assert.True(raider.knockback.X > 0 && soldier.knockback.X < 0);
    }

    [Fact]
    public void A_charge_takes_along_all_who_stand_together()
    {
        var squad = Squad(SoldierKind.swordsman, SpotAt(0, 0), 9);
        Raider(VikingType.Sword, 2.5f, 0).baseSpeed = 0;
        Frames(60);
        var swords = squad.agents.ConvertAll(static agent => agent.Get<Swordsman>()!);
        Assert.All(swords, static sword => Assert.True(sword.readyState.isActive));
        swords[4].StartCharge();
        Assert.InRange(swords.Count(static sword => sword.chargeState.isActive), 5, 9);
    }

    [Fact]
    public void A_brute_is_soon_out_of_breath()
    {
        var brute = Raider(VikingType.Tank, 0.5f, 0).Get<TankBrain>()!;
        foreach (var soldier in Squad(SoldierKind.militia, SpotAt(0, 0), 3).agents) soldier.canDie = static () => false;
        var swings = 0;
        brute.attackingState.onEnter += () => swings++;
        for (var i = 0; i < 1200 && !brute.recoverState.isActive; i++) Frames();
        Assert.True(brute.recoverState.isActive);
        Assert.InRange(swings, 4, 5);    // he breathes a little on the way to the next enemy
        Frames(65);
        Assert.False(brute.recoverState.isActive);
    }

    [Fact]
    public void The_nearest_enemy_takes_two_thirds_of_a_stab()
    {
        var soldier = Squad(SoldierKind.spearman, SpotAt(0, 0), 2).agents[1];
        var raider = Squads.Raiders().CreateSquad(At(3, 0), vikings).CreateAgent(Peaceful(), At(3, 0));
        raider.canDie = static () => false;
        raider.SpawnAgent();
        Frames(120);
        var damage = 0f;
        soldier.DamageDealt += (_, _, attack) => damage = attack.damage;
        for (var i = 0; i < 600 && damage == 0; i++)
        {
            if (i % 30 == 0) raider.SetNavPos(At(0.7f, 0));    // from where his hero's blows throw him back
            Frames();
        }
        Assert.Equal(soldier.Get<Spear>()!.CurrentAttack.damage * 2 / 3, damage, 0.001f);
    }

    [Fact]
    public void Spears_go_down_before_the_enemy_and_up_when_he_is_gone()
    {
        var squad = Squad(SoldierKind.spearman, SpotAt(-2, 0), 5);
        squad.navSpotController.MoveTo(SpotAt(-2, 0), drawRoute: false);
        Frames(240);
        Assert.All(Spears(), static spear => Assert.True(spear.spearsUpState.isActive));
        var raider = Squads.Raiders().CreateSquad(At(3, 0), vikings).CreateAgent(Peaceful(), At(3, 0));
        raider.SpawnAgent();
        Frames(240);
        Assert.All(Spears(), static spear => Assert.True(spear.spearsDownState.isActive && spear.GetAgent()!.untargetable));
        Assert.InRange(Spears().Average(static spear => spear.spearPivot.Forward.X), 0.6f, 1.01f);
        raider.Despawn();
        Frames(240);
        Assert.All(Spears(), static spear => Assert.True(spear.spearsUpState.isActive && spear.spearPivot.Forward.Y > 0.8f));

        IEnumerable<Spear> Spears() => squad.agents.Skip(1).Select(static agent => agent.Get<Spear>()!);
    }

    [Fact]
    public void Two_heavy_blows_knock_somebody_down_and_he_gets_up_again()
    {
        var agent = Raid(SpotAt(0, 0), 1).agents[0];
        agent.stun!.StunFor(1);
        Frames(30);
        Assert.True(agent.stun.stunState.isActive && !agent.moveAnimate.isActive && !agent.brain.brainState.isActive);
        Frames(150);
        Assert.True(!agent.stun.stunState.isActive && agent.moveAnimate.isActive && agent.brain.brainState.isActive);
    }

    [Fact]
    public void Enemies_find_a_hero_again_who_leaps_up_from_a_stun()
    {
        var hero = Squad(SoldierKind.swordsman, SpotAt(0, 0), 2).agents[0];
        hero.stun!.StunFor(5);
        Assert.False(hero.brain.triFlowState.isActive);
        hero.Get<PlungeAttackComponent>()!.plungeState.Activate();
        Assert.True(hero.brain.triFlowState.isActive);
        hero.stun.StunFor(5);
        hero.grounded.Deactivate();
        Assert.False(hero.brain.triFlowState.isActive);    // nobody is led to him in the air
    }

    [Fact]
    public void The_dead_leave_their_places_to_the_others_at_once()
    {
        var squad = Squad(SoldierKind.swordsman, SpotAt(0, 0), 5);
        var formation = squad.GetCoordinator<NavSpotFormationSquad>();
        var victim = squad.agents[3];
        Assert.True(victim.DealDamage(Blow(null, Vector3.UnitX, damage: 9)));
        Assert.Equal(4, formation.tracked.Count);
        Assert.Equal(5, squad.agents.Count);
        Frames(60);
        Assert.True(victim.IsDestroyed && squad.agents.Count == 4);
    }

    [Fact]
    public void A_squad_knows_its_swordsmen_and_a_shield_whose_it_is()
    {
        var squad = Squad(SoldierKind.shieldbearer, SpotAt(0, 0), 3);
        var known = squad.GetCoordinator<SwordSquadCoordinator>().TrackedSwordsmen;
        Assert.Equal(squad.agents.Select(static soldier => soldier.Get<Swordsman>()!), known);
        var fallen = squad.agents[1];
        Assert.Same(known[1], fallen.Get<Shield>()!.SwordsmanOf);
        fallen.Despawn();
        Frames();
        Assert.Equal(2, known.Count);
    }

    [Fact]
    public void A_shield_turns_what_comes_from_the_front_only_while_it_parries()
    {
        var soldier = Squad(Soldiers.KindOf(HeroClass.INFANTRY), SpotAt(0, 0), 2).agents[1];
        var attacker = Raider(VikingType.Sword, 2, 2);
        var shield = soldier.Get<Shield>()!;
        var way = -soldier.SurfaceForward;
        shield.parryActive = true;
        soldier.DealDamage(Blow(attacker.brain, way));
        Assert.Equal(soldier.maxHealth, soldier.health);
        soldier.DealDamage(Blow(attacker.brain, -way));
        Assert.True(soldier.health < soldier.maxHealth);

        shield.parryState.Activate();
        shield.parryActive = true;
        soldier.stun!.StunFor(1);    // the stun cuts the parry short
        Assert.False(shield.parryActive);
    }

    /// <summary>An exception would take him out of the battle without a blow.</summary>
    [Fact]
    public void A_shield_bearer_may_lose_the_ground_under_him_before_spears()
    {
        var soldier = Squad(Soldiers.KindOf(HeroClass.INFANTRY), SpotAt(0, 0), 2).agents[1];
        var shield = soldier.Get<Shield>()!;
        shield.shieldingState.AddUpdate(() => soldier.navPos.Clear());
        Frames(2);
        shield.spearShieldState.Activate();
        Frames(2);
        Assert.True(soldier.alive.isActive && !soldier.IsDestroyed);
    }

    [Theory]
    [InlineData(0, 1 / 0.7f)]
    [InlineData(1, 1 / 0.7f)]
    [InlineData(6, 1f)]
    [InlineData(40, 1 / 1.3f)]
    public void Armour_gets_better_with_the_squad(int level, float left)
    {
        var agent = Raid(SpotAt(0, 0), 1).agents[0];
        agent.squad.level = level;
        var attack = Blow(null, Vector3.UnitX, damage: 1);
        agent.GetOrAddComponent<Armor>().ModifyAttack(ref attack);
        Assert.Equal(left, attack.damage, 1e-4f);
    }

    [Fact]
    public void Armour_may_turn_blows_and_strike_back_with_what_is_left_of_them()
    {
        var (agent, attacker) = (Raid(SpotAt(0, 0), 1).agents[0], Raid(SpotAt(1, 0), 1).agents[0]);
        var armour = agent.GetOrAddComponent<Armor>();
        (armour.armorLevels, armour.shootableArmor, armour.meleeArmor, armour.returnRate) = ([1], 1, 0.5f, 1);
        var attack = new Attack(0.4f, 1, 0, 0, Vector3.UnitX, default, attacker, attacker.squad, "", null);
        armour.ModifyAttack(ref attack);
        Assert.Equal((0.2f, 0.8f), (attack.damage, attacker.health));
        armour.evadeRate = 1;
        armour.ModifyAttack(ref attack);
        Assert.Equal((0, 0.8f), (attack.damage, attacker.health));
    }

    [Theory]
    [InlineData(15)]
    [InlineData(60)]
    public void A_blow_throws_equally_far_at_every_frame_rate(int framesPerSecond)
    {
        var agent = Raid(SpotAt(-3, 0), 1).agents[0];
        var from = agent.worldPosition.X;
        agent.body.slideState.Activate();
        agent.knockback = Vector3.UnitX * 6;
        for (var i = 0; i < 2 * framesPerSecond; i++) GameLoop.Frame(1.0 / framesPerSecond);
        Assert.Equal(0.95f, agent.worldPosition.X - from, 0.03f);
    }
}
