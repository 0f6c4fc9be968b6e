using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Flag;

namespace Tests.Game;

public sealed class HeroFallTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    [Fact]
    public void Time_holds_its_breath_and_the_flag_stays_on_the_ground()
    {
        var squad = (EnglishSquad)SquadSelector.Instance.squads[^1];
        var (hero, pole) = (squad.HeroAgent!, squad.HeroAgent!.GetBelow<FlagPole>()!);
        foreach (var soldier in squad.agents.Where(soldier => soldier != hero).ToList()) soldier.Despawn();
        island.play.Frames(2);
        hero.DealDamage(new(new(99, 0, 0, 0), 1, Vector3.UnitX, hero.worldPosition, hero, null, "Blade", effect: null));
        island.play.Frames(3);
        Assert.InRange(Time.Scale, 0.1f, 0.9f);
        island.play.Seconds(4);
        Assert.Equal((1, true), (Time.Scale, hero.IsDestroyed));
        Assert.True(pole.IsRunning);
        Assert.InRange(pole.Transform.Up.Y, -0.1f, 0.2f);
    }

    [Fact]
    public void Who_is_thrown_into_the_sea_has_his_moment_too_and_his_flag_floats()
    {
        var hero = ((EnglishSquad)SquadSelector.Instance.squads[0]).HeroAgent!;
        var pole = hero.GetBelow<FlagPole>()!;
        Assert.True(hero.ragdoller!.Launch(Vector3.UnitY));
        Scenes.First<Ragdoll>()!.Transform.Position = new(0, -1, -30);
        island.play.Frames(3);
        Assert.Equal((true, true), (hero.IsDestroyed, Time.Scale < 0.9f));
        island.play.Seconds(4);
        Assert.InRange(pole.Transform.Position.Y, WorldConstants.waterLevel, WorldConstants.waterLevel + 0.2f);
        Assert.InRange(pole.Transform.Up.Y, -0.1f, 0.2f);
    }
}
