using Varnhold;
using Varnhold.SetRules;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public class DominoSolverTests : IslandTest
{
    [Theory]
    [InlineData(6, 2, 3)]
    [InlineData(8, 3, 7)]
    [InlineData(11, 4, 12)]
    public void Islands_fit_together_and_offer_what_their_level_asks_for(int width, int height, int coins)
    {
        var failures = 0;
        for (var seed = 0; seed < 20; seed++)
        {
            var solver = Solver(new(width, height, width), seed, beach: 3, coins);
            Assert.False(Run(solver).isBroken, solver.message);
            AssertWhole(solver);
            Assert.True(solver.beach >= 3);
            Assert.InRange(solver.coins, 1, coins + 2);
            if (solver.resetCount >= 5) failures++;
        }
        Assert.InRange(failures, 0, 1);
    }

    /// <summary>Each cell is filled once, and each side shows what the next cell shows.</summary>
    void AssertWhole(DominoSolver solver)
    {
        var claims = new Dictionary<Int3, Claim>();
        foreach (var domino in solver.result!.dominos)
            foreach (var claim in domino.placement.claims) claims.Add((Int3)domino.offset + claim.pos, claim);
        Assert.Equal(solver.size.CellCount(), claims.Count);
        foreach (var (cell, claim) in claims)
        {
            for (var side = 0; side < 6; side++)
            {
                if (claims.TryGetValue(cell + WorldConstants.directions[side], out var next))
                    Assert.Equal(claim.keyStrings[side], next.keyStrings[WorldConstants.oppositeDirection[side]]);
                else if (cell.y > 0) Assert.Equal(Claim.FaceMode.Outside, claim.mode[side]);
            }
        }
    }

    [Fact]
    public void A_seed_always_gives_the_same_island()
    {
        var first = Solver(new(8, 3, 8), seed: 3);
        Run(first);
        var expected = Describe(first.result!);

        var others = new string[6];
        Parallel.For(0, others.Length, i =>
        {
            var solver = new DominoSolver("Again", new(8, 3, 8), 0, i % 2 == 0 ? 3000 : first.seed2, 3, 7, [], library);
            Run(solver);
            others[i] = Describe(solver.result!);
        });
        Assert.All(others, other => Assert.Equal(expected, other));

        for (var steps = first.Solve(); steps.MoveNext();) { }
        Assert.NotEqual(expected, Describe(first.result!));
    }

    /// <summary>Fails islands as soon as one of its pieces is placed.</summary>
    sealed class Veto : SetRule, IOnPlaced
    {
        public Func<DominoSolver, bool> allows = _ => false;

        public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
        {
            foreach (var type in types) type.AddRule(this);
        }

        public bool OnPlaced(Domino domino, DominoSolver solver) => allows(solver);
    }

    [Fact]
    public void What_is_too_much_to_ask_is_eased_and_the_seed_remembers_it()
    {
        // Nothing but an attempt with eased wishes is good enough here.
        var library = Library(builder => builder.AddSet("Houses", [Hut()], new HouseSet(),
            new HeightRules { maxHeightFactor = 0 }, new Veto { allows = solver => solver.seed2 >= DominoSolver.easedSeeds }));
        var solver = new DominoSolver("Greedy", new(6, 2, 6), 0, 0, minimumBeach: float.PositiveInfinity, 7, [], library);
        var failures = 0;
        solver.onFailure += _ => failures++;
        Assert.False(Run(solver).isBroken);
        Assert.InRange(failures, 12, 60);
        Assert.InRange(solver.minimumBeach, 1, 6);

        var again = new DominoSolver("Again", new(6, 2, 6), 0, solver.seed2, float.PositiveInfinity, 7, [], library);
        Run(again);
        Assert.Equal((0, Describe(solver.result!)), (again.resetCount, Describe(again.result!)));
    }

    [Fact]
    public void A_grid_without_pieces_for_it_is_no_island()
    {
        var builder = new LibraryBuilder();
        builder.AddBorder("Sea", [new ModuleMaker("Sea").Column(default, atSea: true).Make()], new HeightRules { minHeightOffset = 5 });
        builder.AddSet("Houses", [Hut()], new HouseSet());
        var solver = new DominoSolver("Empty", new(6, 1, 6), 0, 0, 0, 7, [], builder.Finish());
        Assert.True(Run(solver).isBroken);
        Assert.Contains("Empty", solver.message);
        Assert.False(solver.solved);
    }

    [Fact]
    public void The_impossible_ends_with_a_report()
    {
        var library = Library(builder => builder.AddSet("Houses", [Hut()], new HouseSet(), new Veto()));
        var solver = new DominoSolver("Cursed", new(6, 2, 6), 0, 0, 3, 7, [], library);
        var end = Run(solver);
        Assert.True(end.isBroken);
        Assert.Contains("Cursed", end.text);
        Assert.Null(solver.result);

        var stopped = new DominoSolver("Stopped", new(6, 2, 6), 0, 0, 3, 7, [], library);
        stopped.onFailure += _ => stopped.stopRequested = true;
        Assert.False(Run(stopped).isBroken);
        Assert.InRange(stopped.resetCount, 1, 2);
    }
}
