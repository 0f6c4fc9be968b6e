using Tests.Game;
using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>The player sends squads to houses by their buttons.</summary>
public sealed class HouseAbilityTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    const string tooltips = "UPGRADES/COMMON/TOOLTIPS/";

    readonly Play play = island.play;

    static SquadSelector Squads => IslandGameplayManager.Instance.squadSelector;

    static EnglishSquad Squad(int number) => (EnglishSquad)Squads.squads[number];

    static Vector2 OnScreen(Vector3 place) => LevelCamera.Instance.Camera.WorldToScreen(place).XY();

    /// <summary>Turns the view until a house can be seen.</summary>
    SquadReplenishLocation VisibleHouse()
    {
        for (var turn = 0; turn < 4; turn++)
        {
            foreach (var house in IslandGameplayManager.Instance.currentIsland.Target!.village.houses)
            {
                var ray = LevelCamera.Instance.Camera.ScreenRay(OnScreen(house.Transform.Position + new Vector3(0, 0.2f, 0)));
                if (Physics.Raycast(ray, out var hit, layers: GameLayers.cursorMask) && hit.Object.GetAbove<House>() == house
                    && house.Get<SquadReplenishLocation>() is { IsAvailable: true } location) return location;
            }
            LevelCamera.Instance.Yaw += 90;
            play.Frames(2);
        }
        throw new InvalidOperationException("All houses hide");
    }

    [Fact]
    public void A_click_on_a_house_refills_the_squad_which_is_not_called_away_meanwhile()
    {
        var squad = Squad(0);
        var refill = squad.upgradeManager.FindUpgrade<ReplenishAbility>()!;
        play.Press(Key.Digit1);
        play.Press(Key.Z);
        play.Frames(2);
        Assert.True(refill.IsFocused);
        Assert.Equal((false, tooltips + "REPLENISH_FULL"), (refill.CanActivate, refill.GetNotificationTerm()));

        foreach (var soldier in squad.agents.Skip(6).ToList()) soldier.LeaveSquad();
        play.Seconds(1);
        Assert.True(refill.CanActivate);
        var house = VisibleHouse();
        play.Click(OnScreen(house.Transform.Position + new Vector3(0, 0.2f, 0)));
        Assert.Equal((null, house, true), (Squads.selected, house, refill.IsActive));
        Assert.Same(squad, house.squad);
        play.Until(() => house.OccupantCount > 0, seconds: 60);
        Assert.True(squad.upgradeManager.IsMoveBlocked);
        play.Until(() => !refill.IsActive, seconds: 90);
        Assert.Equal((squad.SquadSize, false), (squad.agents.Count, squad.upgradeManager.IsMoveBlocked));
    }

    [Fact]
    public void The_horn_calls_as_many_as_are_missing()
    {
        var squad = Squad(1);
        var rally = squad.upgradeManager.AddUpgrade(Gear.rally, level: 1);
        rally.BindIsland(IslandGameplayManager.Instance);
        foreach (var soldier in squad.agents.TakeLast(2).ToList()) soldier.LeaveSquad();
        rally.UseOnHouse(IslandGameplayManager.Instance.currentIsland.Target!.village.houses[^1].Get<SquadReplenishLocation>()!);
        Assert.Equal((squad.SquadSize, 1, false), (squad.agents.Count, rally.chargesLeft, rally.IsActive));
        play.Seconds(3);
        Assert.All(squad.agents, static soldier => Assert.True(soldier.Object.Active));
    }
}
