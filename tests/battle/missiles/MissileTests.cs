using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>Missiles that are shot at somebody on a flat island.</summary>
public sealed class MissileTests : BattlefieldTest
{
    const int bodiesOnly = 0;

    static readonly ProjectileSettings flat = new() { gravity = 0 };

    readonly Agent archer, victim;

    public MissileTests() : base(width: 10)
    {
        scene.Add(new SceneObject("Pools") { new PoolManager() });
        archer = Recruit(SpotAt(-2, 0), size: 1).HeroAgent!;
        victim = Raid(SpotAt(2, 0), size: 1).agents[0];
        Frames(2);
    }

    /// <summary>Shoots a missile from two units before the victim's breast.</summary>
    T Shoot<T>(T template, float speed = 10, float damage = 0.3f, Vector3? direction = null) where T : Shootable
    {
        var missile = template.GetInstance<T>()!;
        missile.Transform.Position = victim.GetCentre() - Vector3.UnitX * 2;
        missile.Shoot(archer, (direction ?? Vector3.UnitX) * speed, flat, new(damage, 1, 0, 0), bodiesOnly, bodiesOnly);
        return missile;
    }

    [Fact]
    public void An_arrow_wounds_whom_it_meets_glances_off_and_comes_home()
    {
        var arrow = Shoot(Missiles.arrow);
        Frames(5);
        Assert.Equal(1, victim.health);
        Assert.True(arrow.projectilingState.isActive);
        Frames(12);
        Assert.Equal(0.7f, victim.health, 0.01f);
        Assert.True(arrow.tumblingState.isActive);
        Frames(600);
        Assert.False(arrow.Object.Active);
    }

    [Fact]
    public void An_arrow_that_kills_is_gone()
    {
        var arrow = Shoot(Missiles.arrow, damage: 2);
        Frames(20);
        Assert.True(victim.IsDestroyed || victim.dead.isActive);
        Assert.False(arrow.Object.Active);
    }

    [Fact]
    public void An_arrow_that_is_shot_again_bounces_as_often_as_a_new_one()
    {
        var arrow = Missiles.arrow.GetInstance<Arrow>()!;
        for (var shot = 0; shot < 3; shot++)
        {
            arrow.Shoot(archer, Vector3.UnitX, flat, default, bodiesOnly, bodiesOnly);
            arrow.Bounce(Vector3.UnitY);
            for (var touch = 0; touch < 2; touch++) arrow.OnContact(default!);
            Assert.True(arrow.Object.Active);
        }
    }

    [Fact]
    public void Arrows_pass_their_own_people()
    {
        var friend = Recruit(SpotAt(1, 0), size: 1).HeroAgent!;
        Frames(2);
        Shoot(Missiles.arrow);
        Frames(20);
        Assert.Equal(1, friend.health);
        Assert.True(victim.health < 1);
    }

    [Fact]
    public void What_falls_into_the_sea_is_gone()
    {
        var arrow = Shoot(Missiles.arrow, direction: new(0, -0.3f, 1));
        Frames(60);
        Assert.False(arrow.Object.Active);
    }

    [Fact]
    public void A_great_arrow_goes_through_several_people_and_loses_strength_on_the_way()
    {
        var others = new[] { 0.35f, 0.7f }.Select(behind =>
        {
            var other = Raid(SpotAt(3, 0), size: 1).agents[0];
            other.navPos.worldPosition = victim.worldPosition + Vector3.UnitX * behind;
            other.Transform.Position = other.worldPosition = other.navPos.worldPosition;
            return other;
        }).ToArray();
        var arrow = Shoot(Missiles.greatArrow, speed: 30, damage: 0.4f);
        Frames(7);
        Assert.Equal(0.6f, victim.health, 0.01f);
        Assert.Equal(1 - 0.4f * 0.512f, others[0].health, 0.01f);
        Assert.Equal(1 - 0.4f * 0.262f, others[1].health, 0.01f);
        Assert.Equal(0.512f, arrow.energy, 0.001f);
    }

    [Fact]
    public void An_axe_springs_off_whom_it_hits()
    {
        var axe = Shoot(Missiles.axe);
        Frames(17);
        Assert.Equal(0.7f, victim.health, 0.01f);
        Assert.True(axe.tumblingState.isActive);
        Assert.True(axe.Get<RigidBody>()!.Velocity.Y > 2);
    }

    [Fact]
    public void A_missile_that_is_taken_up_again_waits_in_the_hand()
    {
        var arrow = Shoot(Missiles.arrow);
        Frames(20);
        Assert.True(arrow.tumblingState.isActive);
        arrow.ReturnToPool();
        SelfPoolingPrefab? again;
        do again = Missiles.arrow.GetInstance();
        while (again != arrow);
        Assert.True(arrow.heldState.isActive);
        Assert.False(arrow.tumblingState.isActive);
        Assert.True(arrow.Get<RigidBody>()!.Kinematic);
    }
}
