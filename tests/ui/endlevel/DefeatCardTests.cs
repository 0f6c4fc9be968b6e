using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A player who has lost an island sees why.</summary>
public sealed class DefeatCardTests
{
    [Fact]
    public void The_last_house_comes_down_and_the_card_counts_the_losses()
    {
        using var play = Play.OnIsland(level: 1, hasRaiders: true);
        var manager = IslandGameplayManager.Instance;
        var houses = manager.currentIsland.Target!.village.houses;
        var ruins = 0;
        foreach (var house in houses)
        {
            house.onDone += () => ruins++;
            for (; !house.IsCollapsed; house.TorchLanded(house)) house.TorchThrown(house);
        }
        // The battle is lost as soon as the last torch has left the hand
        houses[0].Reset();
        for (houses[0].TorchThrown(houses[0]); !houses[0].IsCollapsed; houses[0].TorchThrown(houses[0])) houses[0].TorchLanded(houses[0]);
        play.WaitFor(() => manager.endOfLevel.Result == LevelResult.Wiped);
        houses[0].TorchLanded(houses[0]);
        play.Until(() => ruins == houses.Count, seconds: 120, frame: 0.1);

        play.Until(() => manager.islandStateTree.resultButtonsState.IsActive);
        var lines = Scenes.Every<StarInfoPoolItem>().Where(static line => line.Object.ActiveInScene).ToList();
        Assert.Equal([("Island held", false), ("All heroes home", false), ($"Houses burnt: {houses.Count}", true)],
            lines.Select(static line => (line.m_content.Value, line.cross.Active)));
    }
}
