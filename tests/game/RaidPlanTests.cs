using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>The plan of a raid on a real island.</summary>
public sealed class RaidPlanTests : IDisposable
{
    readonly IReadOnlyList<string> words = CommandLine.Arguments;

    public void Dispose() => CommandLine.Arguments = words;

    [Fact]
    public void It_is_worth_what_the_level_asks_for_and_comes_again_after_a_restart()
    {
        using var play = Play.OnIsland(8, hasRaiders: true);
        var manager = IslandGameplayManager.Instance;
        var (raid, level) = (manager.currentIsland.Target!.raid, manager.currentIsland.Target!.levelNode.levelState);
        Assert.InRange(raid.waves.Count, level.wavesCount - 1, level.wavesCount);    // one of small boats may find no berth at all
        var asked = level.wavesCount * level.bountyPerWave;
        Assert.InRange(raid.TotalBountyWeight, asked - 1, asked + 1);
        for (var i = 1; i < raid.waves.Count; i++)
            Assert.InRange(raid.waves[i].startTime - raid.waves[i - 1].startTime, level.minWaveSpacing, level.maxWaveSpacing + 2);
        Assert.All(raid.waves.SelectMany(static wave => wave.landings), static landing =>
        {
            Assert.True(landing.placed && landing.ship!.PassengerCount > 0);
            Assert.InRange(landing.deckSpaceNeeded, 0, landing.shipTemplate!.DeckCapacity * 1.1f);
        });

        raid.AllotWaveCoins(50);
        var loads = raid.waves.SelectMany(static wave => wave.landings).SelectMany(static landing => landing.loads);
        Assert.InRange(loads.Sum(static load => load.coinShare), 30, 50);

        var places = Places();
        play.Until(() => raid.raidTime > 20, 60);
        manager.levelLeaver.RestartLevel();
        play.Until(() => raid.raidTime == 0, 60);
        play.Until(() => raid.LatestStartedWaveIndex == 0, 60);
        Assert.InRange(raid.WaveStartTime(1) - raid.raidTime, level.minWaveSpacing - 1, level.maxWaveSpacing + 2);
        Assert.Equal(places, Places());

        Vector3[] Places() => [.. raid.waves.SelectMany(static wave => wave.landings).Select(static landing => landing.position)];
    }

    [Theory]
    [InlineData(27)]    // a brute is worth more than one of its waves
    [InlineData(28)]    // a brute with others beside him is worth more than one of its waves
    [InlineData(64)]    // more small ships than its beaches have room for
    public void It_is_always_worth_the_same_whoever_comes(int island)
    {
        const int plans = 20;
        CommandLine.Arguments = ["island", $"{island}"];
        using var play = new Play("--size", "320x180") { isHidden = true };
        AllScenes.hasPlayer = false;
        play.WaitForBattle();
        var target = IslandGameplayManager.Instance.currentIsland.Target!;
        var level = target.levelNode;
        var asked = level.levelState.wavesCount * level.levelState.bountyPerWave;
        for (var i = 0; i < plans; i++)
        {
            using (var steps = target.raid.OnIslandEnter(target))
                while (steps.MoveNext()) { }
            Assert.InRange(target.raid.TotalBountyWeight, 0.96 * asked, 1.04 * asked);
            Assert.Equal(level.enemyReferences.Count, KindsOf(target.raid).Distinct().Count());
        }

        static IEnumerable<VikingType> KindsOf(Raid raid) => raid.waves.SelectMany(static wave => wave.shipGroups)
            .SelectMany(static group => group.landings).SelectMany(static landing => landing.loads).Select(static load => load.kindType);
    }

    /// <summary>Otherwise most islands would be lost to some wave that is twice as large as the others.</summary>
    [Fact]
    public void All_waves_are_equally_hard_but_for_the_last_one_which_comes_to_two_places()
    {
        const int plans = 20, dearest = 2;    // raiders with shields cost 2
        using var play = Play.OnIsland(9, hasRaiders: true);
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        var level = island.levelNode.levelState;
        var (asked, total, whole, waves, finales) = (level.bountyPerWave, level.wavesCount * level.bountyPerWave, 0, 0, 0);
        for (var i = 0; i < plans; i++)
        {
            using (var steps = island.raid.OnIslandEnter(island))
                while (steps.MoveNext()) { }
            Assert.InRange(island.raid.TotalBountyWeight, total - 1, total + 1);    // also if some of its boats find no berth
            var (last, others) = (island.raid.waves[^1], island.raid.waves.SkipLast(1).ToList());
            Assert.All(others, wave => Assert.InRange(wave.bountyWeight, 1, asked + dearest));
            whole += others.Count(wave => wave.bountyWeight >= asked - dearest);
            waves += others.Count;
            if (last.shipGroups.Count > 1 && others.TrueForAll(wave => wave.bountyWeight < last.bountyWeight)) finales++;
        }
        Assert.InRange(whole, 0.8 * waves, waves);    // the others have ships that find no berth
        Assert.InRange(finales, 0.8 * plans, plans);
    }
}
