using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class MineAbilityTests : AbilityTest
{
    readonly EnglishSquad squad;
    readonly MineAbility ability;

    public MineAbilityTests()
    {
        squad = Recruit(SpotAt(0, 0), size: 3);
        ability = Teach(squad, Gear.buriedPot);
    }

    [Fact]
    public void The_hero_buries_it_where_the_player_says()
    {
        Aim(ability);
        Frames(2);
        Assert.True(ability.CanActivate);
        ability.Fire(SpotAt(1, 0));
        Assert.True(ability.IsActive && squad.upgradeManager.IsMoveBlocked);
        Seconds(2.5);
        Assert.False(ability.IsActive);
        var mine = Assert.Single(Scenes.Every<ProximityMine>());
        Assert.True(mine.placedState.isActive);
        Assert.InRange(Vector3.Distance(mine.Transform.Position.Flatten(), new(1, 0, 0)), 0, 0.55f);
        Assert.Equal(1, ability.chargesLeft);
    }

    [Fact]
    public void A_hero_who_is_knocked_down_drops_it_and_the_squad_is_free()
    {
        ability.Fire(SpotAt(1, 0));
        Seconds(0.3);
        squad.heroStun!.stunState.Activate();
        Assert.False(ability.IsActive || squad.upgradeManager.IsMoveBlocked);
        Assert.NotEmpty(Scenes.Every<ProximityMine>());
    }

    [Fact]
    public void A_hero_who_is_thrown_off_his_feet_leaves_it_there_and_begins_no_other_in_the_air()
    {
        ability.Fire(SpotAt(1, 0));
        Seconds(0.3);
        squad.HeroAgent!.grounded.Deactivate();
        Assert.True(ability.IsUnavailable);
        Seconds(1);
        Assert.True(Assert.Single(Scenes.Every<ProximityMine>()).placedState.isActive);
    }
}
