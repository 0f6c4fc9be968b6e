using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Upgrades;

namespace Tests.Battle;

/// <summary>Heroes' traits, compared with squads whose hero doesn't have them.</summary>
public sealed class TraitTests : AbilityTest
{
    /// <summary>Brings a squad into play whose hero has an upgrade.</summary>
    EnglishSquad Enter(HeroUpgradeDefinition? upgrade, float x, SoldierKind kind = SoldierKind.swordsman, int size = 4, int level = 0)
    {
        var template = Squads.English(kind);
        template.baseSize = size;
        upgrade?.Name = upgrade.GetType().Name;
        upgrade?.upgradeType = new() { typeEnum = HeroUpgradeTypeEnum.Trait };
        var hero = Squads.Hero(1, Colour.White, kind, upgrade is null ? [] : [new(upgrade, level)]);
        var squad = Squads.Enter(template, hero, SpotAt(x, 0), english).Last();
        Frames(2);
        return squad;
    }

    static Attack Blow(float damage = 0.2f, float knockback = 1, float launch = 0) =>
        new(damage, 1, knockback, launch, Vector3.UnitX, default, null, null, "", null);

    [Fact]
    public void Stats_change_for_the_squad_that_has_the_trait_and_for_nobody_else()
    {
        var upgrade = new HeroTraitStatsModifier
        {
            speedModifier = 1.15f, armorMultiplier = 2, swordsmanAttackMultiplier = new(1.3f, 1, 1, 1),
        };
        var strong = Enter(upgrade, -2);
        var usual = Enter(null, 2);
        for (var i = 0; i < 2; i++)    // the hero and one soldier
        {
            Assert.Equal(usual.agents[i].baseSpeed * 1.15f, strong.agents[i].baseSpeed, 0.001f);
            Assert.Equal(usual.agents[i].Get<Swordsman>()!.DamageAtLevel * 1.3f, strong.agents[i].Get<Swordsman>()!.DamageAtLevel, 0.001f);
            Assert.Equal(usual.agents[i].Get<Armor>()!.armorLevels[0] * 2, strong.agents[i].Get<Armor>()!.armorLevels[0], 0.001f);
        }
        Assert.Equal(Strengths.archer[0].attackSettings.damage * 1.5f, Enter(new HeroTraitStatsModifier
        {
            archerySettingsMultiplier = new(new(1.5f, 1, 1, 1), 1, 1, 1),
        }, 0, SoldierKind.archer).agents[1].Get<Archery>()!.CurrentSettings.attackSettings.damage, 0.001f);
    }

    [Fact]
    public void A_sturdy_squad_is_hardly_pushed_and_never_thrown()
    {
        var (soldier, usual) = (Enter(new HeroTraitSturdy(), -2).agents[1], Enter(null, 2).agents[1]);
        soldier.DealDamage(Blow(knockback: 5, launch: 9));
        Assert.True(soldier.grounded.isActive);
        usual.DealDamage(Blow(knockback: 5));
        Assert.InRange(soldier.knockback.Length(), 0.01f, 0.3f * usual.knockback.Length());
    }

    [Fact]
    public void Some_blows_miss_only_while_the_squad_is_on_the_move()
    {
        var squad = Enter(new HeroTraitMoveEvade { evadeRate = 1 }, -2);
        Seconds(2);
        var soldier = squad.agents[1];
        soldier.DealDamage(Blow());
        Assert.True(soldier.health < 0.9f);
        soldier.HealToFull();
        squad.navSpotController.MoveTo(SpotAt(2, 2), drawRoute: false);
        Seconds(0.5);
        soldier.DealDamage(Blow());
        Assert.Equal(1, soldier.health);
    }

    [Fact]
    public void A_run_makes_the_next_blow_harder_and_only_that_one()
    {
        var squad = Enter(new HeroTraitMoveAddDamage { maxDamageAdd = 0.25f, damageAddSpeed = 0.1f }, -3);
        var soldier = squad.agents[1];
        squad.navSpotController.MoveTo(SpotAt(2, 0), drawRoute: false);
        Seconds(3.5);
        Assert.Equal(1.25f, soldier.damageMultiplier, 0.01f);
        var victim = Raid(SpotAt(3, 3), size: 1).agents[0];
        victim.DealDamage(new(0.1f, 1, 0, 0, Vector3.UnitX, default, soldier, squad, "", null));
        Frames();
        Assert.Equal(1, soldier.damageMultiplier, 0.02f);
    }

    [Fact]
    public void Whom_a_heavy_hand_has_knocked_down_is_hit_harder()
    {
        var heavy = Enter(new HeroTraitAttackStun(), -2).agents[1];
        var usual = Enter(null, 2).agents[1];
        var victim = Raid(SpotAt(0, 2), size: 1).agents[0];
        victim.canDie = static () => false;
        Assert.Equal(0.25f, heavy.bonusStunTime - usual.bonusStunTime);
        Assert.Equal(0.1f, Loss(heavy), 0.001f);
        victim.stun!.stunState.Activate();
        Assert.Equal(0.15f, Loss(heavy), 0.001f);
        Assert.Equal(0.1f, Loss(usual), 0.001f);

        float Loss(Agent attacker)
        {
            victim.HealToFull();
            victim.DealDamage(new(0.1f, 1, 0.01f, 0, Vector3.UnitX, default, attacker, attacker.squad, "", null));
            return 1 - victim.health;
        }
    }

    [Fact]
    public void An_ability_makes_the_squad_strike_harder_while_it_lasts()
    {
        var squad = Enter(new HeroTraitAbilityDamageAdd { addDamage = 0.2f }, -2);
        var other = Enter(null, 2);
        var ability = Teach(squad, Gear.firePot);
        ability.Fire(SpotAt(0, 0));
        Assert.All(squad.agents, static agent => Assert.Equal(1.2f, agent.damageMultiplier, 0.001f));
        Assert.All(other.agents, static agent => Assert.Equal(1, agent.damageMultiplier));
        ability.Cancel();
        Assert.All(squad.agents, static agent => Assert.Equal(1, agent.damageMultiplier, 0.001f));

        // Only a kill during the effect makes the cooldown longer.
        var usual = RestAfter(static () => { });
        Assert.Equal(usual + 0.5f, RestAfter(Kill), 0.001f);
        Kill();
        Assert.Equal(usual, RestAfter(static () => { }), 0.001f);

        void Kill() => squad.ReportKill(squad.agents[1], Raid(SpotAt(3, 3), size: 1).agents[0]);

        float RestAfter(Action deed)
        {
            var door = Teach(squad, Gear.barnDoor);
            door.Activate();
            Seconds(1);
            deed();
            door.Cancel();
            return door.CooldownRemaining;
        }
    }

    [Fact]
    public void After_a_rest_everybody_is_stronger_for_a_while()
    {
        var squad = Enter(new HeroTraitAfterReplenish { upgradeTime = 2, maxHealthMultiply = 1.5f, attackMultiply = 1.25f }, -2);
        var soldier = squad.agents[1];
        soldier.health = 0.5f;
        soldier.NotifyTreatFinished();
        Assert.Equal((1.5f, 0.75f, 1.25f), (soldier.maxHealth, soldier.health, soldier.damageMultiplier));
        Seconds(2.1);
        Assert.Equal((1, 1), (soldier.maxHealth, soldier.damageMultiplier));
    }

    [Fact]
    public void A_giant_is_large_stands_firm_among_his_people_and_is_only_knocked_out()
    {
        var trait = (HeroTraitGiant)Traits.Of(10);
        trait.IsInvulnerableWhenNotAlone = true;
        var squad = Enter(trait, -2, size: 2);
        var other = Enter(null, 2, size: 1);
        var giant = squad.HeroAgent!;
        Assert.Equal(1.175f, giant.SizeFactor, 0.001f);
        for (var i = 0; i < 9; i++) giant.DealDamage(Blow(knockback: 20));
        Assert.False(giant.stun!.stunState.isActive);

        squad.agents[1].LeaveSquad();
        Frames();
        giant.DealDamage(Blow(damage: 999));
        Assert.True(giant.alive.isActive && giant.excluded && giant.stun.stunState.isActive);
        Seconds(13);
        Assert.False(giant.excluded || giant.stun.stunState.isActive);
        Assert.Equal(giant.maxHealth, giant.health);

        giant.health = 0.5f;
        giant.stun.StunFor(0.1f);
        Seconds(3);
        Assert.InRange(giant.health, 0.5f, 0.7f);    // an ordinary knock-down heals nobody

        other.HeroAgent!.LeaveSquad();
        Frames();
        giant.DealDamage(Blow(damage: 999));
        Assert.True(giant.IsDestroyed || giant.dead.isActive);
    }

    [Fact]
    public void Gear_makes_room_for_more_soldiers_and_shortens_rests()
    {
        Assert.Equal(4 + 3, Enter(new SquadSizeUpgrade(), -2, level: 1).agents.Count);
        Assert.Equal(4 + 2, Enter(Traits.Of(16), 2).agents.Count);
        var squad = Enter(null, 0);
        var (pot, leap) = (Teach(squad, Gear.firePot), Teach(squad, Skills.leap));
        var (potRest, leapRest) = (pot._cooldownPeriod, leap._cooldownPeriod);
        new HeroTraitAbilityCoolDown { cooldownMultiplier = 0.5f, abilityFrom = [AbilitySource.ITEM] }.ApplyToSquad(squad, 0);
        Assert.Equal((potRest / 2, leapRest), (pot._cooldownPeriod, leap._cooldownPeriod));
        new HeroTraitAbilityModifier { extraCharges = 1, cooldownMultiplier = 2 }.ApplyToSquad(squad, 0);
        Assert.Equal((potRest, leapRest * 2, 3, false), (pot._cooldownPeriod, leap._cooldownPeriod, pot.chargesLeft, leap.HasChargeLimit));
    }

    [Fact]
    public void Some_rest_faster_and_some_never_leave()
    {
        var (hasty, loyal, usual) =
            (Enter(new HeroTraitReplenish { replenishTimeMultiplier = 0.5f }, -2), Enter(new HeroTraitNoFlee(), 0), Enter(null, 2));
        Assert.Equal(RestOf(usual) / 2, RestOf(hasty), 0.001f);
        Assert.Equal(HeroTraitNoFlee.reasonTerm, loyal.upgradeManager.FindUpgrade<EvacuateAbility>()!.GetNotificationTerm());
        Assert.NotEqual(HeroTraitNoFlee.reasonTerm, usual.upgradeManager.FindUpgrade<EvacuateAbility>()!.GetNotificationTerm());

        static float RestOf(EnglishSquad squad) => squad.upgradeManager.FindUpgrade<ReplenishAbility>()!.replenishTime;
    }

    [Fact]
    public void A_cup_wakes_the_fallen_and_discounts_count_for_one_kind()
    {
        var hero = new HeroDefinition(1) { recruited = true };
        var cup = new GrailUpgradeDefinition();
        Assert.False(cup.CanPurchaseLevel(hero, 0));
        hero.SetAlive(false);
        Assert.True(cup.CanPurchaseLevel(hero, 0));
        cup.ApplyToRecord(hero, 0);
        Assert.True(hero.IsAlive && !cup.CanPurchaseLevel(hero, 0));

        new HeroTraitCheaperUpgrades { affectsType = HeroUpgradeTypeEnum.Skill, discount = 0.25f }.ApplyRecordModifiers(hero, 0);
        var (skill, item) = (Costing(HeroUpgradeTypeEnum.Skill), Costing(HeroUpgradeTypeEnum.Item));
        Assert.Equal((8, 10), (hero.GetPrice(skill, 0), hero.GetPrice(item, 0)));

        static HeroUpgradeDefinition Costing(HeroUpgradeTypeEnum kind) => new()
        {
            upgradeType = new() { typeEnum = kind }, levels = [new(10)],
        };
    }
}
