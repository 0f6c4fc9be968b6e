using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class AreaBlastTests : BattlefieldTest
{
    readonly ExplosionDef blast = new() { damage = 0.2f, damageRadius = 1, knockbackRadius = 2, maxLaunch = 0, maxStun = 0 };

    /// <summary>Puts a raider on a place, where he stands still.</summary>
    Agent Put(float x, float z)
    {
        var agent = Raid(SpotAt(x, z), size: 1).agents[0];
        agent.navPos = At(x, z);
        agent.Transform.Position = agent.worldPosition = agent.navPos.worldPosition;
        return agent;
    }

    void Explode(float x, Agent? source = null, Vector3? direction = null) =>
        AreaBlast.ExplodeAtPoint(new(x, 0.23f, 0), Vector3.UnitY, direction ?? Vector3.UnitY, blast, new("Blast"), source);

    [Fact]
    public void The_nearest_are_hurt_and_those_around_are_thrown()
    {
        blast.maxDamagedAgents = 2;
        Agent first = Put(0.2f, 0), second = Put(0.5f, 0), third = Put(0.8f, 0), far = Put(1.7f, 0), farther = Put(2.5f, 0);
        var source = Recruit(SpotAt(-4, 0), size: 1).HeroAgent!;
        source.DamageDealt += (_, _, _) => AgentQueries.AgentsInRadius(default, 9, null);    // others look around while it bursts
        Explode(0, source);
        Assert.Equal([0.8f, 0.8f, 1, 1, 1], new[] { first, second, third, far, farther }.Select(static a => MathF.Round(a.health, 3)));
        Assert.True(third.knockback.Length() > far.knockback.Length() && far.knockback.Length() > 0);
        Assert.Equal(0, farther.knockback.Length());
    }

    [Theory]
    [InlineData(FriendlyMode.None, false, false, false)]
    [InlineData(FriendlyMode.FriendlySquads, false, false, true)]
    [InlineData(FriendlyMode.OwnSquad, false, true, true)]
    [InlineData(FriendlyMode.All, true, true, true)]
    public void Says_whom_of_his_own_side_it_means(FriendlyMode mode, bool himself, bool ownSquad, bool others)
    {
        var band = Raid(SpotAt(0, 0), size: 2);
        var (source, comrade, stranger) = (band.agents[0], band.agents[1], Put(1, 0));
        Assert.Equal((himself, ownSquad, others), (Means(source), Means(comrade), Means(stranger)));
        Assert.True(AreaBlast.MayAffect(1, 0.5f, Recruit(SpotAt(3, 0), size: 1).HeroAgent!, source, mode));
        Assert.False(AreaBlast.MayAffect(1, 1, stranger, source, FriendlyMode.All));

        bool Means(Agent target) => AreaBlast.MayAffect(1, 0.5f, target, source, mode);
    }

    [Fact]
    public void A_cone_spares_those_beside_it_who_are_not_very_near()
    {
        (blast.angleOfEffect, blast.minorRadius) = (40, 0.3f);
        Agent ahead = Put(0.7f, 0), behind = Put(-0.7f, 0), besides = Put(-0.2f, 0);
        Explode(0, Recruit(SpotAt(-4, 0), size: 1).HeroAgent!, Vector3.UnitX);
        Assert.Equal([0.8f, 1, 0.8f], new[] { ahead, behind, besides }.Select(static a => MathF.Round(a.health, 3)));
    }
}
