using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>The skills of each class of squads, used against raiders who harm nobody.</summary>
public sealed class SkillTests : AbilityTest
{
    const int size = 6;

    readonly Dictionary<SoldierKind, (EnglishSquad Template, HeroDefinition Hero)> mustered = [];

    EnglishSquad Enter(SoldierKind kind, float x = -2)
    {
        if (!mustered.TryGetValue(kind, out var known))
        {
            mustered[kind] = known = (Squads.English(kind), Squads.Hero(1, Colour.White, kind));
            known.Template.baseSize = size;
        }
        var squad = Squads.Enter(known.Template, known.Hero, SpotAt(x, 0), english).Last();
        Seconds(2);
        return squad;
    }

    [Fact]
    public void A_volley_falls_in_a_grid_on_the_spot_and_leaves_the_squad_free()
    {
        var squad = Enter(SoldierKind.archer);
        var ability = Teach(squad, Skills.volley);
        var raiders = Raid(SpotAt(2, 0), size: 5);
        foreach (var raider in raiders.agents) raider.canDie = static () => false;
        Frames(2);
        var shots = 0;
        squad.onStatsChanged += () => shots++;
        ability.Fire(SpotAt(2, 0));
        Assert.True(ability.IsActive);
        Seconds(0.45);
        Assert.Equal(0, shots);
        Seconds(0.1);
        Assert.Equal(size - 1, shots);
        var arrows = Skills.volley.levelSettings[0].ammo;
        Seconds(0.2 * (arrows - 1) + 0.1);
        Assert.Equal(arrows * (size - 1), shots);
        Seconds(2);
        Assert.False(ability.IsActive);
        Assert.True(ability.IsCoolingDown);
        Assert.True(raiders.agents.Count(static raider => raider.health < 1) >= 2);
    }

    [Fact]
    public void A_volley_flies_over_the_house_beside_the_archers_but_not_over_a_cliff()
    {
        var volley = Teach(Enter(SoldierKind.archer), Skills.volley);
        Assert.True(ReachesBehind(GameLayers.houses.number));
        Assert.False(ReachesBehind(GameLayers.voxels.number));

        bool ReachesBehind(int layer)
        {
            var wall = new SceneObject("Wall", layer) { new BoxCollider { Size = new(0.2f, 4, 9) } };
            wall.Transform.Position = new(-1.5f, 0, 0);
            scene.Add(wall);
            var reason = ITargeter.noReason;
            return volley.targeter.IsTargetable(SpotAt(-2, 0), SpotAt(2, 0), ref reason);
        }
    }

    [Fact]
    public void Two_archers_are_needed_for_a_volley()
    {
        var squad = Enter(SoldierKind.archer);
        var ability = Teach(squad, Skills.volley);
        Assert.False(ability.IsUnavailable);
        foreach (var agent in squad.agents.Skip(1).ToArray()) agent.LeaveSquad();
        Frames();
        Assert.True(ability.IsUnavailable);
        Assert.Equal("UPGRADES/COMMON/TOOLTIPS/VOLLEY_TOO_FEW", ability.GetNotificationTerm());
    }

    /// <summary>Otherwise it would be spent without an arrow.</summary>
    [Fact]
    public void No_volley_begins_while_the_archers_are_in_a_house()
    {
        var squad = Enter(SoldierKind.archer);
        var ability = Teach(squad, Skills.volley);
        foreach (var agent in squad.agents.Skip(1)) agent.grounded.Deactivate();
        Assert.True(ability.IsUnavailable);
        squad.upgradeManager.OnAbilityStarted(Teach(squad, Abilities.refill));
        Assert.Equal("UPGRADES/COMMON/TOOLTIPS/ABILITY_IN_USE", ability.GetNotificationTerm());    // they rest, and are not too few
    }

    [Fact]
    public void A_charge_runs_down_who_is_in_the_way_and_ends_on_the_spot()
    {
        var squad = Enter(SoldierKind.spearman);
        var ability = Teach(squad, Skills.charge, level: 1);
        var raiders = Raid(SpotAt(0, 0), size: 4);
        foreach (var raider in raiders.agents) raider.canDie = static () => false;
        ability.UpdateWhileShown();
        Assert.False(ability.IsUnavailable);
        ability.Fire(SpotAt(1, 0));
        Assert.True(squad.upgradeManager.IsMoveBlocked);
        Seconds(0.4);
        Assert.All(raiders.agents, static raider => Assert.Equal(1, raider.health));
        squad.agents[2].DealDamage(new(9, 1, 5, 0, Vector3.UnitX, default, null, null, "", null));
        Assert.Equal(size, squad.activeAgents.Count);
        Seconds(0.95);
        Assert.All(raiders.agents, static raider => Assert.True(raider.health < 1));
        Assert.All(squad.agents, static agent => Assert.InRange(agent.worldPosition.X, 0, 2));
        Seconds(0.5);
        Assert.False(ability.IsActive || squad.upgradeManager.IsMoveBlocked);
        Assert.All(squad.agents, static agent => Assert.False(agent.Get<PikeChargeComponent>()!.pikeChargeState.isActive));
        Assert.Equal(SpotAt(1, 0), squad.navSpotController.NavSpot);
    }

    [Fact]
    public void The_world_may_be_cleared_while_spears_charge()
    {
        var squad = Enter(SoldierKind.spearman);
        var ability = Teach(squad, Skills.charge);
        ability.UpdateWhileShown();
        ability.Fire(SpotAt(1, 0));
        Seconds(0.6);
        Assert.True(ability.chargingState.isActive);
        Scenes.Clear();    // whatever throws here fails the test
    }

    [Fact]
    public void A_scattered_squad_cannot_charge()
    {
        var squad = Enter(SoldierKind.spearman);
        var ability = Teach(squad, Skills.charge);
        foreach (var soldier in squad.agents.Skip(1)) soldier.navPos.worldPosition = new(3, 0, 3);
        Frames(2);
        ability.UpdateWhileShown();
        Assert.True(ability.IsUnavailable);
        Assert.Equal("UPGRADES/COMMON/TOOLTIPS/PIKE_CHARGE_FORMATION", ability.GetNotificationTerm());
    }

    [Fact]
    public void Swordsmen_leap_one_after_the_other_and_strike_where_they_land()
    {
        var squad = Enter(SoldierKind.swordsman, x: 0);
        var ability = Teach(squad, Skills.leap);
        var raiders = Raid(SpotAt(1, 0), size: 4);
        foreach (var raider in raiders.agents) raider.canDie = static () => false;
        ability.Fire(SpotAt(1, 0));
        var inTheAir = 0;
        for (var i = 0; i < 90; i++)
        {
            Frames();
            inTheAir = Math.Max(inTheAir, squad.agents.Count(static a => a.Get<JumpComponent>()!.jumpState.isActive));
        }
        Assert.True(inTheAir >= 2);
        Seconds(1);
        Assert.False(ability.IsActive || squad.upgradeManager.IsMoveBlocked);
        Assert.Contains(raiders.agents, static raider => raider.health < 1);
        Assert.All(squad.agents, static agent => Assert.False(agent.Get<PlungeAttackComponent>()!.plungeState.isActive));
    }

    [Fact]
    public void A_leap_on_which_nobody_goes_ends_by_itself_and_spares_the_next_one()
    {
        var squad = Enter(SoldierKind.swordsman, x: -3);
        var ability = Teach(squad, Skills.leap);
        ability._cooldownPeriod = 0;
        foreach (var agent in squad.agents) agent.baseSpeed = 0;
        ability.Fire(SpotAt(3, 0));
        Seconds(3.5);
        Assert.True(ability.IsActive);
        ability.Cancel();
        ability.Fire(SpotAt(3, 0));
        Seconds(1);
        Assert.True(ability.IsActive);
        Seconds(3.2);
        Assert.False(ability.IsActive);
    }

    [Fact]
    public void A_fire_pot_bursts_where_it_lands()
    {
        var squad = Enter(SoldierKind.swordsman);
        var ability = Teach(squad, Gear.firePot);
        var raiders = Raid(SpotAt(0, 0), size: 4).agents.ToArray();
        ability.Fire(SpotAt(0, 0));
        Assert.True(ability.IsActive);
        Seconds(0.9);
        Assert.False(ability.IsActive);
        Seconds(1);
        Assert.Contains(raiders, static raider => raider.IsDestroyed || raider.health < 1);
        Assert.Equal(1, ability.chargesLeft);
        Seconds(4);
        Assert.All(Scenes.Every<BombProjectile>(), static pot => Assert.False(pot.dyingState.isActive));
    }

    [Theory]
    [InlineData(0.2)]    // he still holds the pot
    [InlineData(0.5)]    // his hand is empty
    public void A_hero_who_is_knocked_down_while_he_throws_leaves_the_squad_free(double moment)
    {
        var squad = Enter(SoldierKind.swordsman);
        var ability = Teach(squad, Gear.firePot);
        ability.Fire(SpotAt(0, 0));
        Seconds(moment);
        squad.heroStun!.stunState.Activate();
        Assert.False(ability.IsActive);
        Assert.False(squad.HeroAgent!.Get<ThrowComponent>()!.isHolding);
    }

    [Fact]
    public void The_hammer_knocks_down_all_around_and_no_blow_stops_it()
    {
        var squad = Enter(SoldierKind.swordsman);
        var ability = Teach(squad, Gear.quake, level: 2);
        var raiders = Raid(SpotAt(0, 0), size: 4);
        var hero = squad.HeroAgent!;
        ability.Fire(SpotAt(0, 0));
        Seconds(0.2);
        hero.DealDamage(new(5, 1, 9, 9, Vector3.UnitX, default, null, null, "", null));
        Assert.True(hero.Get<GroundPoundComponent>()!.groundPoundState.isActive);
        Seconds(1);
        Assert.False(ability.IsActive);
        Assert.InRange(hero.worldPosition.X, -1.1f, -0.3f);
        Assert.Contains(raiders.agents, static raider => raider.stun!.stunState.isActive);
        Seconds(1);
        Assert.True(hero.brain.brainState.isActive);
    }

    [Fact]
    public void A_pound_that_comes_to_nothing_leaves_the_squad_free()
    {
        var squad = Enter(SoldierKind.swordsman);
        var ability = Teach(squad, Gear.quake);
        ability.Fire(SpotAt(0, 0));
        Seconds(0.1);
        squad.heroStun!.stunState.Activate();
        Assert.False(ability.IsActive || squad.upgradeManager.IsMoveBlocked);
    }

    public static readonly TheoryData<string> disturbances = ["falls", "is called off", "goes elsewhere", "loses half"];

    /// <summary>Whatever interrupts the squad, and whenever: a moment later it can do everything again.</summary>
    [Theory]
    [MemberData(nameof(disturbances))]
    public void Nothing_keeps_a_squad_from_going_on(string disturbance)
    {
        foreach (var (kind, template) in new (SoldierKind, NavSpotTargetableAbility)[]
        {
            (SoldierKind.archer, Skills.volley), (SoldierKind.swordsman, Skills.leap), (SoldierKind.spearman, Skills.charge),
            (SoldierKind.swordsman, Gear.firePot), (SoldierKind.swordsman, Gear.buriedPot), (SoldierKind.swordsman, Gear.quake),
        })
        {
            foreach (var moment in (ReadOnlySpan<double>)[0, 0.15, 0.4, 0.65, 0.9, 1.4])
            {
                var squad = Enter(kind, x: 0);
                var ability = Teach(squad, template);
                ability.UpdateWhileShown();
                ability.Fire(SpotAt(1, 0));
                Seconds(moment);
                Disturb(squad, ability, disturbance);
                var calm = 0;    // its own pot may still burst beside it
                for (var patience = 20; patience > 0 && calm < 3; patience--)
                {
                    Seconds(0.5);
                    calm = CanGoOn(squad, ability) ? calm + 1 : 0;
                }
                Assert.True(calm == 3, $"{template.Name} {disturbance} after {moment} s");
                squad.Object.Destroy();
                Frames(2);
            }
        }
    }

    static bool CanGoOn(EnglishSquad squad, ActiveAbility ability) =>
        !ability.IsActive && squad.upgradeManager is { IsMoveBlocked: false, IsFreeForAbility: true } && squad.hasActiveAgents
            && squad.agents.TrueForAll(static agent => agent.brain.brainState.isActive && agent.moveAnimate.isActive);

    static void Disturb(EnglishSquad squad, ActiveAbility ability, string how)
    {
        var hero = squad.HeroAgent!;
        switch (how)
        {
            case "falls": if (hero.aliveAndGrounded.isActive) hero.stun!.StunFor(1); break;
            case "is called off": if (ability.IsActive) ability.Cancel(); break;
            case "goes elsewhere":
                squad.navSpotController.MoveTo(squad.navSpotController.NavSpot!.GetNeighbour(0), drawRoute: false); break;
            case "loses half": foreach (var agent in squad.agents.Skip(size / 2).ToArray()) agent.LeaveSquad(); break;
        }
    }
}
