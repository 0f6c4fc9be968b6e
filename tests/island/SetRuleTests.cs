using Varnhold;
using Varnhold.SetRules;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>What rules do to an island on which many pieces of one kind would like to stand.</summary>
public sealed class SetRuleTests : IslandTest
{
    static readonly Land flat = new(1, 1, 1, 1), cliff = new(1, 1, 2, 2), seaCliff = new(0, 0, 2, 2), water = new(0, 0, 0, 0);

    static Module[] Marked(Land land, bool atSea = false) => [new ModuleMaker("Marked").Column(land, atSea: atSea).Make()];

    /// <summary>An island that is full of marked pieces, unless a rule has something against it.</summary>
    DominoSolver Crowded(Int3 size, Land land, bool atSea, params SetRule[] rules)
    {
        var library = Library(builder =>
        {
            builder.AddSet("Marked", Marked(land, atSea), [new ScoreModifier { factor = 50 }, .. rules]);
            builder.AddSet("Houses", [Hut()], new HouseSet(), new HeightRules { maxHeightFactor = 0 });
        });
        return new("Crowded", size, 0, 0, 0, 7, [], library);
    }

    [Fact]
    public void Sets_that_are_switched_off_are_left_out_with_their_rules()
    {
        var rule = new ScoreModifier { factor = 50 };
        var built = Library(builder => builder.AddSet("Marked", Marked(flat), rule).Object.Active = false);
        Assert.DoesNotContain(built.moduleSets, static set => set.Name == "Marked");
        Assert.Contains(built.moduleSets, static set => set.enabledByDefault);
    }

    static Int3[] MarkedCells(DominoSolver solver) =>
        [.. solver.result!.dominos.Where(domino => domino.placement.firstModule.Name == "Marked").Select(domino => (Int3)domino.offset)];

    [Theory]
    [InlineData(0, 0, 0, 1, 6, "0 1 2 3 4 5")]
    [InlineData(1, 0, 0, 0.5f, 6, "1 2 3")]
    [InlineData(0, 0.5f, -1, 1, 4, "2 3")]
    [InlineData(0, 0, 0, 0, 3, "0")]
    public void Height_rules_keep_to_storeys(int minOffset, float minFactor, int maxOffset, float maxFactor, int height, string expected)
    {
        var rule = new HeightRules
        {
            minHeightOffset = minOffset, minHeightFactor = minFactor, maxHeightOffset = maxOffset, maxHeightFactor = maxFactor,
        };
        var solver = Solver(new(6, height, 6));
        var allowed = Enumerable.Range(0, height).Where(y => rule.AllowPlacement(new(1, y, 1), library.placements[0], solver));
        Assert.Equal(expected, string.Join(' ', allowed));
    }

    [Theory]
    [InlineData(0, 0, 5, true)]
    [InlineData(0, 1, 5, false)]
    [InlineData(5, 7, 5, true)]
    [InlineData(8, 4, 5, true)]
    [InlineData(8, 7, 5, false)]
    public void Profile_limits_are_a_dome(int x, int y, int z, bool expected) =>
        Assert.Equal(expected, new ProfileLimits().AllowPlacement(new(x, y, z), library.placements[0], Solver(new(11, 8, 11))));

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(1, 0, false)]
    [InlineData(1, 1, true)]
    [InlineData(2, 2, false)]
    [InlineData(2, 3, true)]
    public void Land_rises_from_the_south(int y, int z, bool expected) =>
        Assert.Equal(expected, new RisingLand().AllowPlacement(new(4, y, z), library.placements[0], Solver(new(8, 3, 8))));

    [Theory]
    [InlineData(MaxCount.Scope.Set, 8, 3, 0, 3)]
    [InlineData(MaxCount.Scope.Self, 8, 3, 0, 3)]
    [InlineData(MaxCount.Scope.Set, 10, 2, 0.25f, 4)]
    [InlineData(MaxCount.Scope.Set, 11, 2, 0.25f, 5)]
    [InlineData(MaxCount.Scope.Set, 8, 0, 0, 1)]
    public void Counts_are_limited(MaxCount.Scope scope, int width, int count, float perWidth, int expected)
    {
        var solver = Crowded(new(width, 1, width), water, atSea: true, new MaxCount { scope = scope, count = count, perWidth = perWidth });
        Run(solver);
        Assert.Equal(expected, MarkedCells(solver).Length);
        for (var steps = solver.Solve(); steps.MoveNext();) { }   // counts from the start again
        Assert.Equal(expected, MarkedCells(solver).Length);
    }

    [Theory]
    [InlineData(NotNextToSelf.Mode.Self)]
    [InlineData(NotNextToSelf.Mode.Set)]
    public void A_ring_around_is_cleared(NotNextToSelf.Mode mode)
    {
        var solver = Crowded(new(9, 1, 9), water, atSea: true, new NotNextToSelf { mode = mode });
        Run(solver);
        var cells = MarkedCells(solver);
        Assert.True(cells.Length > 1);
        foreach (var a in cells)
            foreach (var b in cells)
                Assert.NotEqual(3, Math.Max(Math.Abs(a.x - b.x), Math.Abs(a.z - b.z)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Twins_do_not_look_the_same_way_side_by_side(bool hasRule)
    {
        var pairs = 0;
        var solver = Crowded(new(9, 2, 9), cliff, atSea: false, hasRule ? [new CaveRule()] : []);
        Run(solver);
        for (var i = 0; i < 5; i++)
        {
            var marked = solver.result!.dominos.Where(domino => domino.placement.firstModule.Name == "Marked").ToArray();
            pairs += marked.Count(a => marked.Any(b => Vector3.Distance(a.offset, b.offset) == 1
                && Vector3.Dot(a.placement.claims[0].normal, b.placement.claims[0].normal) > 0.5f));
            for (var steps = solver.Solve(); steps.MoveNext();) { }
        }
        Assert.Equal(hasRule, pairs == 0);
    }

    [Fact]
    public void Waterfalls_are_few()
    {
        var solver = Crowded(new(10, 3, 10), seaCliff, atSea: true, new WaterfallRule());
        Run(solver);
        // The column that goes beyond 0.8 · 10 − 0.3 · 3 is the last one.
        Assert.InRange(MarkedCells(solver).Select(cell => (cell.x, cell.z)).Distinct().Count(), 1, 8);
    }

    [Fact]
    public void Houses_like_to_stand_high_up_and_apart()
    {
        var solver = Solver(new(8, 3, 8));
        foreach (var _ in solver.Setup()) { }
        solver.Randomize();
        foreach (var (name, y, factor) in ((string, int, float)[])[("Hut", 0, 0.4f * 1.1f),
            ("Hut", 2, 1.1f * 1.2f), ("Hall", 0, 0.4f * 1.2f)])
        {
            var house = solver.dominoes.First(domino => domino.placement.firstModule.Name == name && domino.position.y == y);
            Assert.Equal(factor, house.weight / house.type.weight, 4);
        }
        var placed = solver.dominoes.First(domino => domino.placement.firstModule.Name == "Hut" && domino.position is { x: 2, y: 1 });
        var others = solver.dominoes.Where(domino => domino.placement.firstModule == placed.placement.firstModule)
            .Select(domino => (domino, domino.score)).ToArray();
        Assert.True(solver.Place(placed));
        foreach (var (domino, score) in others)
        {
            var away = Vector3.Abs(domino.position - (Vector3)placed.position);
            Assert.Equal(away.Y == 0 && Math.Max(away.X, away.Z) <= 4 ? score * 0.4f : score, domino.score, 5);
        }
    }

    [Fact]
    public void Nothing_faces_its_mirror_image()
    {
        // A jetty leaves its cell beside the middle of one side, and only its mirror image fits there.
        var jetty = new ModuleMaker("Jetty").Column(water, atSea: true);
        jetty.Draw(new Edge(new(0.5f, 0, 0.1f), new(0.5f, 0, 0.3f), Vector3.UnitY, Vector3.UnitX, "plank"));
        var rule = new NoMirrors();
        var library = Library(builder =>
        {
            builder.AddSet("Jetties", [jetty.Make()], rule);
            builder.AddSet("Houses", [Hut()], new HouseSet());
        });
        var solver = new DominoSolver("Harbour", new(6, 1, 6), 0, 0, 0, 7, [], library);
        foreach (var _ in solver.Setup()) { }
        const int east = 1;
        var slot = solver.SlotAt(new(2, 0, 2));
        var jetties = solver.dominoes.Where(domino => domino.placement.firstModule.Name == "Jetty").ToArray();
        var last = jetties.First(domino => domino.position == slot.position
            && domino.placement.claims[0].edges[east].Exists(edge => edge.extraString == "plank"));
        var facing = jetties.First(domino => domino.position == new Int3(3, 0, 2)
            && domino.placement.claims[0].keys[4] == last.placement.claims[0].keys[east]);
        Assert.True(rule.OnLast(last, solver, east, last.placement.claims[0], slot));
        Assert.Equal(Domino.State.removing, facing.state);
    }

    [Fact]
    public void Faults_of_a_library_are_reported_with_their_names()
    {
        var lonely = new ModuleMaker("Lonely").Column(flat);
        lonely.Draw(new Edge(new(0.5f, 0, -0.1f), new(0.5f, 0, 0.1f), normal: Vector3.UnitX, side: Vector3.UnitX));
        Library(builder => builder.AddSet("Oddities", [lonely.Make()]));
        _ = Solver(new(6, 1, 6), sets: "Volcanoes");
        Assert.Contains(complaints, error => error.Contains("Lonely"));
        Assert.Contains(complaints, error => error.Contains("no houses"));
        Assert.Contains(complaints, error => error.Contains("Volcanoes"));
        Assert.Throws<InvalidOperationException>(() => Library(builder => builder.AddSet("Houses", Marked(flat), new HouseSet())));
    }
}
