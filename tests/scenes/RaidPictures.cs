using Varnhold.Skerrywar;
using Varnhold.Skerrywar.RaidGeneration;

namespace Tests.Game;

/// <summary>A raid for people to look at: out of the fog, onto the beach, and home.</summary>
public sealed class RaidPictures
{
    static Island Island => IslandGameplayManager.Instance.currentIsland.Target!;

    [Fact]
    public void A_ship_comes_and_lands()
    {
        using var play = Play.OnIsland(1, hasRaiders: true);
        foreach (var wave in Island.raid.waves)
            Console.WriteLine($"{wave.startTime:0} s: " + string.Join(", ", wave.landings.Select(l => $"{l.startTime:0.0} {l.shipTemplate!.Name} {string.Join("+", l.loads.Select(x => $"{x.count} {x.kindName}"))} {l.approach.length:0.0} units {l.approach.inboundTime:0.0} s")));
        Screen.SetSize(1280, 720);
        var ship = Island.raid.waves[0].landings[0].ship!;
        for (var i = 0; i < 9; i++)
        {
            Console.WriteLine($"{Time.Now:0.0}: {Island.raid.raidTime:0.0} {ship.Progress:0.00} {ship.landed} {ship.PassengerCount} {Island.enemyFaction.agents.Count} {ship.Transform.Position}");
            play.Save($"raid-{i}");
            play.Seconds(3);
        }
    }
}
