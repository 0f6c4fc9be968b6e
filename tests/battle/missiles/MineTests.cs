using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class MineTests : BattlefieldTest
{
    readonly ProximityMine mine;
    readonly Agent owner;

    public MineTests()
    {
        island.painter = new();
        scene.Add(new SceneObject("Pools") { new PooledPrefabManager { defaults = [new(Mines.mine, 2)] } });
        updater.BeginThread();
        owner = Recruit(SpotAt(-3, 0), size: 1).HeroAgent!;
        mine = Mines.mine.Spawn<ProximityMine>(owner.Object);
        mine.Arm(owner, Blasts.buriedPot[0], detectionRadius: 0.55f);
    }

    public override void Dispose()
    {
        updater.EndThread();
        base.Dispose();
    }

    [Fact]
    public void Lies_still_until_an_enemy_comes_near_and_then_bursts_once()
    {
        mine.Throw(At(0, 0));
        Assert.True(mine.flyingState.isActive);
        Frames(90);
        Assert.True(mine.placedState.isActive);
        Near(new(0, 0, 0), mine.Transform.Position.Flatten());
        Frames(60);
        Assert.True(mine.placedState.isActive, "Nobody is near");

        var victim = Raid(SpotAt(0, 0), size: 1).agents[0];
        for (var i = 0; i < 60 && mine.placedState.isActive; i++) Frames();
        Assert.False(mine.placedState.isActive);
        Assert.Equal(1, victim.health);    // the mine jumps before it bursts
        Frames(13);
        Near(new(0, 0.3f, 0), mine.rotatedBody.Position);
        Frames(27);
        Assert.False(mine.rotatedBody.Object.Active, "Nothing is left of it");
        Assert.True(victim.IsDestroyed || victim.health < 1);
        Frames(90);
        Assert.False(mine.Object.ActiveInScene, "It is back in its pool");

        var next = Mines.mine.Spawn<ProximityMine>(owner.Object);
        next.Arm(owner, Blasts.buriedPot[0], detectionRadius: 0.55f);
        next.Throw(At(0, 0));
        Frames(5);
        Assert.Same(mine, next);
        Assert.True(next.rotatedBody.Object.ActiveInScene, "The next one is seen");
    }

    [Fact]
    public void Spares_its_own_side_also_when_the_hero_who_laid_it_has_fallen()
    {
        mine.Throw(At(0, 0));
        Frames(90);
        owner.Despawn();
        Agent friend = Recruit(SpotAt(0, 0), size: 1).HeroAgent!, victim = Raid(SpotAt(0, 0), size: 1).agents[0];
        Frames(100);
        Assert.Equal(1, friend.health);
        Assert.True(victim.IsDestroyed || victim.health < 1);
    }

    [Fact]
    public void Is_there_for_the_next_battle_if_nobody_has_come_near()
    {
        mine.Throw(At(0, 0));
        Frames(90);
        Go(island.Wipe());
        Assert.False(mine.IsDestroyed || mine.Object.ActiveInScene || mine.shade.Object.Active);
        Assert.Same(mine, Mines.mine.Spawn<ProximityMine>());
    }

    static void Near(Vector3 expected, Vector3 actual) => Assert.InRange(Vector3.Distance(expected, actual), 0, 0.05f);
}
