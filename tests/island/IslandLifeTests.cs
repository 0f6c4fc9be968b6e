using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class IslandLifeTests : IslandTest
{
    readonly Island island = new();
    readonly Diary diary = new();

    public IslandLifeTests()
    {
        Scenes.Define("IslandGameplay", () => new SceneObject("IslandGameplay"));
        var campaign = new Campaign();
        scene.Add(new SceneObject("Campaign") { campaign });
        var level = new LevelNode { levelState = new() { width = 6, height = 1 } };
        campaign.levels.Add(level);
        campaign.Object.Add(new SceneObject("Level") { level });
        scene.Add(new SceneObject("Island") { island, new SceneObject("Part") { diary } });
        var layout = Solver(new(6, 1, 6));
        Run(layout);
        for (var steps = island.Process(level, layout); steps.MoveNext();) { }
    }

    /// <summary>What was noted since the last look.</summary>
    string Read()
    {
        var read = string.Join(' ', diary.entries);
        diary.entries.Clear();
        return read;
    }

    static void Go(IEnumerator steps)
    {
        while (steps.MoveNext()) { }
    }

    void Visit()
    {
        for (var steps = island.EnterOverFrames(); steps.MoveNext();) Frames();
    }

    [Fact]
    public void Each_part_of_its_life_reaches_all_who_take_part()
    {
        Assert.Equal("awake process", Read());
        Assert.False(island.Object.Active);
        Visit();
        Assert.Equal((Island.IslandPhase.Playing, true, null), (island.state, island.Object.Active, island.savedWave));
        Assert.Equal(island.levelNode, island.levelNode.campaign!.activeLevel);
        Go(island.Play());
        var container = island.runContainer!.Object;
        Go(island.Wipe());
        Assert.True(container.IsDestroyed);
        Go(island.ResetIsland());
        Go(island.Leave());
        Assert.Equal("first enter play wipe reset leave", Read());
        Assert.Equal((Island.IslandPhase.Idle, false, null), (island.state, island.Object.Active, island.levelNode.campaign.activeLevel));
        Visit();
        island.DestroyIsland();
        Assert.Equal("enter destroy-entered destroy", Read());
    }

    [Fact]
    public void Nobody_is_told_of_visits_to_an_island_that_had_none()
    {
        Read();
        island.DestroyIsland();
        Assert.Equal("destroy", Read());
    }

    [Fact]
    public void One_that_was_only_copied_goes_without_a_word()
    {
        var copy = new Island();
        var part = new Diary();
        scene.Add(new SceneObject("Copy") { copy, new SceneObject("Part") { part } });
        copy.DestroyIsland();
        Assert.Equal((true, 0), (copy.IsDestroyed, part.entries.Count));
    }

    [Fact]
    public void Chance_on_the_way_does_not_depend_on_the_frames()
    {
        Chance.Main.Seed(5);
        Visit();
        var inOneGo = diary.draws.ToArray();
        var after = Chance.Main.Int(1000000);
        Go(island.Leave());

        diary.draws.Clear();
        diary.isSlow = true;
        Chance.Main.Seed(5);
        var frames = 0;
        for (var steps = island.EnterOverFrames(); steps.MoveNext(); frames++) _ = new Chance(frames).Float();
        Assert.True(frames > 3);
        Assert.Equal(inOneGo, diary.draws);
        Assert.Equal(after, Chance.Main.Int(1000000));
    }

    [Fact]
    public void A_failure_on_the_way_blocks_nobody_and_leaves_chance_alone()
    {
        diary.fails = true;
        Chance.Main.Seed(9);
        var expected = new Chance(9);
        Assert.Throws<InvalidOperationException>(Visit);
        Assert.Equal(expected.Int(1000000), Chance.Main.Int(1000000));
        Assert.False(IslandGenerator.IsBuildingBlocked);
    }

    [Fact]
    public void Gold_from_raiders_is_told_but_for_the_fresh_start()
    {
        var told = new List<int>();
        island.onEnemyGoldChanged += told.Add;
        island.enemyGold = 3;
        Go(island.Enter());
        Assert.Equal([3], told);
        Assert.Equal(0, island.enemyGold);
    }

    sealed class Diary : IslandComponent, IIslandAwake, IIslandProcessor, IIslandFirstEnter,
        IIslandEnter, IIslandPlay, IIslandWipe, IIslandReset, IIslandLeave,
        IIslandDestroyEntered, IIslandDestroy
    {
        public readonly List<string> entries = [];
        public readonly List<int> draws = [];
        [NotCloned] public bool isSlow, fails;

        IEnumerator<GenInfo> Write(string entry)
        {
            entries.Add(entry);
            yield return default;
        }

        public void OnIslandAwake(Island island) => entries.Add("awake");
        public IEnumerator<GenInfo> OnIslandProcess(Island island, SavedWave wave) => Write("process");
        public IEnumerator<GenInfo> OnIslandFirstEnter(Island island) => Write("first");

        public IEnumerator<GenInfo> OnIslandEnter(Island island)
        {
            entries.Add("enter");
            for (var i = 0; i < 5; i++)
            {
                if (fails) throw new InvalidOperationException("The gate is stuck");
                draws.Add(Chance.Main.Int(1000000));
                if (isSlow) Thread.Sleep(17);
                yield return default;
            }
        }

        public IEnumerator<GenInfo> OnIslandPlay(Island island) => Write("play");
        public IEnumerator<GenInfo> OnIslandWipe(Island island) => Write("wipe");
        public IEnumerator<GenInfo> OnIslandReset(Island island) => Write("reset");
        public IEnumerator<GenInfo> OnIslandLeave(Island island) => Write("leave");
        public void OnIslandDestroyEntered(Island island) => entries.Add("destroy-entered");
        public void OnIslandDestroy(Island island) => entries.Add("destroy");
    }
}
