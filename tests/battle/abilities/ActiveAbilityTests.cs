using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>What all abilities have in common: charges, cooldowns, and that a squad does one thing at a time.</summary>
public sealed class ActiveAbilityTests : AbilityTest
{
    const string tooltips = "UPGRADES/COMMON/TOOLTIPS/";

    /// <summary>An ability that only lasts.</summary>
    sealed class Song : ActiveAbility
    {
        public override void Activate() => Use();

        public void End() => Finish();
    }

    readonly EnglishSquad squad;

    public ActiveAbilityTests() => squad = Recruit(SpotAt(0, 0), size: 3);

    static Song Learnt(float lasts = 1, float rest = 3, int charges = 0, bool cancelable = false) => Abilities.Plain(new Song
    {
        _effectDuration = lasts, _cooldownPeriod = rest, _chargesPerIsland = charges, _isCancelable = cancelable,
    });

    [Fact]
    public void It_lasts_rests_and_runs_out()
    {
        var song = Teach(squad, Learnt(charges: 2));
        song.Activate();
        Assert.True(song is { IsActive: true, IsCoolingDown: true, chargesLeft: 1, CanActivate: false });
        Seconds(1.1);
        Assert.True(song is { IsActive: false, IsCoolingDown: true });
        Assert.Equal(tooltips + "COOLDOWN_EQUIP", song.GetNotificationTerm());
        Assert.InRange(song.CooldownFraction, 0.6f, 0.65f);
        Seconds(2);
        Assert.True(song.CanActivate);

        song.Activate();    // the last use on this island needs no cooldown
        Seconds(1.1);
        Assert.True(song is { IsIdle: true, IsOutOfCharges: true, CanActivate: false });
        Assert.Equal(tooltips + "ZERO_CHARGE", song.GetNotificationTerm());
    }

    [Fact]
    public void Another_ability_waits_or_ends_the_one_that_may_be_called_off()
    {
        Song tale = Teach(squad, Learnt(lasts: -1, cancelable: true)),
            song = Teach(squad, Learnt(lasts: 0)), dance = Teach(squad, Learnt());
        tale.Activate();
        Seconds(100);
        Assert.True(tale is { IsActive: true, IsCancelable: true } && song.CanActivate);
        song.Activate();
        Assert.False(tale.IsActive);
        Assert.Equal(tooltips + "ABILITY_IN_USE", dance.GetNotificationTerm());

        tale.End();    // too late, since it was over before
        Assert.Equal(song, squad.upgradeManager.activeAbility);
        song.End();
        Assert.True(squad.upgradeManager.activeAbility is null && dance.CanActivate);
    }

    [Fact]
    public void Using_it_lets_go_of_the_squad()
    {
        var song = Teach(squad, Learnt());
        Aim(song);
        Assert.True(song.IsFocused);
        song.Activate();
        Assert.True(!song.IsFocused && manager.squadSelector.selected is null);
    }

    [Fact]
    public void Uses_are_counted_by_where_the_ability_comes_from()
    {
        var skill = Learnt();
        skill.abilityFrom = AbilitySource.SKILL;
        Teach(squad, skill).Activate();
        var refill = Learnt();
        refill.abilityFrom = AbilitySource.Replenish;
        Seconds(1.1);
        Teach(squad, refill).Activate();
        Assert.Equal((1, 0, 1), (manager.useSkillCount, manager.useItemCount, manager.supplementSoldiersCount));
        Assert.Equal("True", StoredPreferences.GetString(PlayerPrefKey.FirstReplenish));
    }

    [Fact]
    public void Behind_a_barn_door_blows_do_no_harm_for_a_while()
    {
        var door = Teach(squad, Gear.barnDoor);
        door.Activate();
        var soldier = squad.agents[^1];
        Assert.Equal(1, Struck(soldier).health);
        AreaBlast.PushRagdoll(soldier, force: 3, Vector3.UnitY);
        Assert.True(soldier.grounded.isActive);
        Seconds(4.1);
        Assert.False(door.IsActive);
        Assert.InRange(Struck(soldier).health, 0, 0.6f);
        AreaBlast.PushRagdoll(soldier, force: 3, Vector3.UnitY);
        Assert.False(soldier.grounded.isActive);

        Agent Struck(Agent agent)
        {
            agent.health = agent.maxHealth = 1;
            AttackSettings blow = new(0.5f, 0, 0, 0);
            agent.DealDamage(new(blow, 1, Vector3.UnitX, agent.worldPosition, source: null, squad: null, "Hit", effect: null));
            return agent;
        }
    }

    /// <summary>On a gamepad, one button picks targets and also confirms abilities that need none.</summary>
    [Fact]
    public void A_second_press_sets_off_what_needs_no_target()
    {
        var door = squad.upgradeManager.AddUpgrade(Gear.barnDoor, level: 0);
        manager.squadSelector.SelectSquad(squad, playSound: false);
        Frames();
        var button = Scenes.Every<Varnhold.Skerrywar.UI.ActiveAbilityButton>().Single(b => b.Ability == door);
        button.Press();
        Assert.True(door is { IsFocused: true, IsActive: false } && manager.cursorManager.ContainsJoystickCursor(button));
        ((CursorManager.IJoystickCursor)button).OnSelectButtonDown();
        Assert.True(door is { IsFocused: false, IsActive: true } && !manager.cursorManager.ContainsJoystickCursor(button));
    }

    [Fact]
    public void An_order_by_gamepad_leaves_what_the_squad_does_as_it_is()
    {
        var song = Teach(squad, Learnt(lasts: 5));
        song.Activate();
        manager.squadSelector.SelectSquad(squad, playSound: false);
        squad.upgradeManager.FindUpgrade<JoystickMoveAbility>()!.MoveTo(SpotAt(2, 0));
        Assert.Equal((true, SpotAt(2, 0), null), (song.IsActive, squad.navSpotController.NavSpot, manager.squadSelector.selected));
    }
}
