using Tests.Battle;
using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>A hero's trait and the rests of squads in houses don't get into each other's way.</summary>
public sealed class TraitRestTests(OpenedIsland opened) : IClassFixture<OpenedIsland>
{
    const int size = 4;

    readonly Play play = opened.play;

    static Island Island => IslandGameplayManager.Instance.currentIsland.Target!;

    static NavSpot Free(Func<NavSpot, float> distance) =>
        Island.navSpotter.spots.Where(static spot => !spot.HasController()).MinBy(distance)!;

    static void Rest(EnglishSquad squad, SquadReplenishLocation house)
    {
        squad.agents[^1].LeaveSquad();    // the house is for squads that have lost somebody
        squad.upgradeManager.FindUpgrade<ReplenishAbility>()!.UseOnHouse(house);
    }

    public static TheoryData<int> AllTraits => [.. Enumerable.Range(1, 18)];

    [Theory]
    [MemberData(nameof(AllTraits))]
    public void Everybody_takes_orders_afterwards_and_is_as_strong_as_before(int number)
    {
        var trait = Traits.Of(number);
        (trait.Name, trait.upgradeType) = ($"Trait {number}", new() { typeEnum = HeroUpgradeTypeEnum.Trait });
        var house = Island.village.houses[0].Get<SquadReplenishLocation>()!;
        var template = Squads.English();
        template.baseSize = size;
        var squad = Squads.Enter(template, Squads.Hero(1, Colour.White, SoldierKind.swordsman, new SerializableHeroUpgrade(trait, 0)),
            Free(spot => spot.GetDistanceFrom(house.navPos)), Island.playerFaction).Last();
        var guests = BattlefieldTest.Recruit(Island.playerFaction, Free(spot => spot.GetDistanceFrom(house.navPos)), size);

        // Others rest in the nearest house while the squad is at its best
        Rest(guests, house);
        play.Until(() => house.OccupantCount > 0, seconds: 60, frame: 0.03);
        squad.agents[^1].LeaveSquad();
        for (var i = 0; i < 8; i++) squad.ReportKill(squad.agents[1], squad.agents[1]);
        Assert.Same(guests, house.squad);
        guests.navSpotController.MoveTo(Free(spot => -spot.GetDistanceFrom(house.navPos)), drawRoute: false);
        play.Until(() => house.IsAvailable, seconds: 60, frame: 0.03);

        var soldier = squad.agents[1];
        var strength = Strength();
        for (var i = 0; i < 2; i++)
        {
            Rest(squad, house);
            play.Until(() => !soldier.Object.Active, seconds: 60, frame: 0.03);
            play.Until(() => house.IsAvailable, seconds: 60, frame: 0.03);
        }
        play.Until(() => Strength() == strength, seconds: 25, frame: 0.05);
        var elsewhere = Free(spot => Math.Abs(spot.GetDistanceFrom(house.navPos) - 3));
        squad.navSpotController.MoveTo(elsewhere, drawRoute: false);
        play.Until(() => soldier.orderDistance < 0.3f && Vector3.Distance(soldier.worldPosition, elsewhere.Transform.Position) < 1,
            seconds: 30, frame: 0.03);
        squad.Object.Destroy();
        guests.Object.Destroy();
        play.Frames(2);

        (float, float) Strength()
        {
            var victim = guests.agents[^1];
            victim.canDie = static () => false;
            victim.DealDamage(new(0, 1, 0, 0, Vector3.UnitX, default, soldier, squad, "", null));    // a run-up counts for one blow
            play.Frames();
            return (MathF.Round(soldier.damageMultiplier, 2), MathF.Round(soldier.maxHealth, 2));
        }
    }
}
