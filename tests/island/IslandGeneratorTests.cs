using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

using ProxyState = IslandProxy.ProxyState;

public sealed class IslandGeneratorTests : IslandTest
{
    readonly Campaign campaign = new() { meshPool = new() };
    readonly IslandGenerator generator;
    readonly SceneObject islands = new("Islands");
    readonly Probe probe = new();

    public IslandGeneratorTests()
    {
        PrefabManager.Instance.island = TemplateWith(probe);
        scene.Add(new SceneObject("Campaign") { campaign });
        generator = scene.Add(new SceneObject("Generator") { islands }).Add(new IslandGenerator { islandContainer = islands.Transform });
        Probe.work = static (_, _) => null;
    }

    static Island TemplateWith(Component part)
    {
        var island = new Island { moduleContainer = new(), village = new() };
        _ = new SceneObject("Island") { island, new SceneObject("Modules") { island.moduleContainer }, new SceneObject("Part") { part } };
        return island;
    }

    IslandProxy AddLevel(int seed = 0, byte coins = 5)
    {
        var node = new LevelNode { levelState = new() { seed1 = seed, width = 6, height = 2, coinTarget = coins, unlocked = true } };
        campaign.Object.Add(new SceneObject($"Level {campaign.levels.Count}") { node, new SceneObject("Island") { new IslandProxy() } });
        campaign.levels.Add(node);
        return node.proxy;
    }

    static void Make(IslandProxy proxy)
    {
        proxy.RequestGeneration();
        FramesWhile(() => proxy.isBusy);
    }

    static void FramesWhile(Func<bool> condition)
    {
        for (var end = Time.SinceStart + 60; condition(); Thread.Sleep(1))
        {
            Assert.True(Time.SinceStart < end, "Nothing happens any more");
            Frames();
        }
    }

    [Fact]
    public void Every_level_that_asks_gets_its_island()
    {
        IslandProxy[] levels = [AddLevel(1), AddLevel(2), AddLevel(3)];
        foreach (var level in levels) level.RequestGeneration();
        FramesWhile(() => levels.Any(level => level.isBusy));
        Assert.All(levels, level =>
        {
            Assert.Equal((ProxyState.Ready, Island.IslandPhase.Idle), (level.state, level.island!.state));
            Assert.False(level.island.Object.Active);
            Assert.True(level.island.moduleContainer.Object.Children.Count > 10);
            Assert.True(level.levelNode.levelState.goodSeed);
        });
        Assert.Equal(3, islands.Children.Count);
        Assert.False(generator.isBusy);
    }

    /// <summary>One fault at a time: the island is thrown away with its reason in the log, and the next seed is taken.</summary>
    [Theory]
    [InlineData(false, "no beach at all")]
    [InlineData(true, "a wheel came off")]
    public void After_a_useless_island_comes_another(bool throws, string reason)
    {
        var seeds = new List<int>();
        var level = AddLevel();
        Probe.work = (_, _) =>
        {
            seeds.Add(level.layout!.seed2);
            if (seeds.Count > 1) return null;
            return throws ? throw new InvalidOperationException(reason) : new GenInfo(reason, GenInfo.InterruptMode.broken);
        };
        Make(level);
        Assert.Equal(ProxyState.Ready, level.state);
        Assert.True(seeds[1] > seeds[0]);
        Assert.Equal(seeds[1], level.levelNode.levelState.seed2);
        Assert.Contains(complaints, line => line.Contains(reason) && line.Contains(level.levelNode.Name));
        Assert.Single(islands.Children);
        Assert.Equal(throws ? 1 : 0, TakeExceptions().Count);
    }

    [Fact]
    public void A_level_without_a_good_island_gives_up_and_holds_nobody_up()
    {
        var (hopeless, fine) = (AddLevel(), AddLevel(1));
        var wishes = new List<float>();
        hopeless.levelNode.minimumBeach = 4;
        Probe.work = (island, _) =>
        {
            if (island.levelNode != hopeless.levelNode) return null;
            wishes.Add(island.minimumBeach);
            return new("never", GenInfo.InterruptMode.broken);
        };
        hopeless.RequestGeneration();
        Make(fine);
        FramesWhile(() => hopeless.isBusy);
        Assert.Equal((ProxyState.None, ProxyState.Ready), (hopeless.state, fine.state));
        Assert.Equal((4, 0), (wishes[0], wishes[^1]));
        Assert.InRange(wishes.Count, 4, 20);
        Assert.Single(islands.Children);
        Assert.Contains(complaints, line => line.Contains("no island for this level"));

        Probe.work = static (_, _) => null;
        Make(hopeless);
        Assert.Equal(ProxyState.Ready, hopeless.state);
    }

    [Fact]
    public void What_blocks_building_hides_the_half_built_island()
    {
        var level = AddLevel();
        level.RequestGeneration();
        FramesWhile(() => level.state != ProxyState.Building);
        IslandGenerator.AddBlockers(this, null);
        IslandGenerator.AddBlockers(this, null);
        Frames(5);
        Assert.Equal((ProxyState.Building, false), (level.state, level.island!.Object.Active));
        IslandGenerator.RemoveBlockers(this, this);
        Assert.True(level.island.Object.Active);
        FramesWhile(() => level.isBusy);
        Assert.Equal(ProxyState.Ready, level.state);
    }

    [Fact]
    public void While_laying_out_is_blocked_nothing_starts()
    {
        IslandGenerator.AddBlockers(null, this);
        var level = AddLevel();
        level.RequestGeneration();
        Frames(5);
        Assert.Equal(ProxyState.GenerateQueue, level.state);
        IslandGenerator.RemoveBlockers(null, this);
        FramesWhile(() => level.isBusy);
        Assert.Equal(ProxyState.Ready, level.state);
    }

    [Fact]
    public void Can_be_emptied_in_the_middle_of_everything()
    {
        for (var i = 0; i < 12; i++) AddLevel(i).RequestGeneration();
        FramesWhile(() => islands.Children.Count == 0);
        for (var steps = generator.ClearAll(); steps.MoveNext();) Frames();
        Assert.Empty(islands.Children);
        Assert.False(generator.isBusy);

        generator.ResetGenerator();
        var level = AddLevel(20);
        Make(level);
        Assert.Equal(ProxyState.Ready, level.state);
    }

    [Theory]
    [InlineData(true, 0, 3, 9, 0, false, 103)]
    [InlineData(true, 2, 9, 3, 0, false, 1003)]
    [InlineData(false, 0, 9, 5, 2, false, 3005)]
    [InlineData(false, 0, 9, 5, int.MaxValue, false, int.MaxValue)]
    [InlineData(false, 0, 9, 5, 2, true, 0)]
    public void What_can_be_played_soon_comes_first(bool unlocked, byte played,
        byte fromStart, byte fromEnd, int fromUnlock, bool requested, int priority)
    {
        AddLevel();
        var level = AddLevel();
        (level.requested, level.levelNode.stepsFromUnlock) = (requested, fromUnlock);
        var state = level.levelNode.levelState;
        (state.unlocked, state.playCount, state.stepsFromStart, state.stepsFromEnd, state.frontierDepth) =
            (unlocked, played, fromStart, fromEnd, 3);
        Assert.Equal(priority, level.ComputePriority());
        campaign.save.vikingFrontierPosition = 3;
        Assert.Equal(int.MaxValue, level.ComputePriority());
        state.hasSprite = true;
        Assert.Equal(-1, level.ComputePriority());
    }

    /// <summary>Does on every island what the test wants.</summary>
    sealed class Probe : IslandComponent, IIslandProcessor
    {
        public static Func<Island, SavedWave, GenInfo?> work = static (_, _) => null;

        public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave)
        {
            yield return new("Probing", GenInfo.InterruptMode.forceInterrupt);
            if (work(island, wave) is { } step) yield return step;
        }
    }
}
