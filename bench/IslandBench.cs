using BenchmarkDotNet.Attributes;
using Engine;
using Varnhold;

namespace Bench;

/// <summary>A whole island from an empty grid, on one thread and on several.</summary>
[MemoryDiagnoser]
public class IslandBench
{
    PlacementManager library = null!;
    int seed;

    [GlobalSetup]
    public void Open()
    {
        GameLoop.Reset();
        library = ModuleLibrary.AddTo(Scenes.Create("Library"));
    }

    [Benchmark]
    [Arguments(6, 2)]
    [Arguments(8, 3)]
    [Arguments(11, 4)]
    public int Island(int width, int height) => Solve(width, height, Interlocked.Increment(ref seed));

    /// <summary>Eight islands for each thread: the time stays the same as long as threads don't get in each other's way.</summary>
    [Benchmark]
    [Arguments(1)]
    [Arguments(2)]
    [Arguments(4)]
    [Arguments(7)]
    public void EightIslandsOnEach(int threads)
    {
        var workers = new Thread[threads];
        for (var i = 0; i < threads; i++)
        {
            var first = Interlocked.Add(ref seed, 8);
            workers[i] = new(() =>
            {
                for (var j = 0; j < 8; j++) Solve(8, 3, first + j);
            });
            workers[i].Start();
        }
        foreach (var worker in workers) worker.Join();
    }

    /// <summary>Solves one island and gives the number of its pieces.</summary>
    int Solve(int width, int height, int seed)
    {
        var solver = new DominoSolver("Island", new(width, height, width), 0, seed * 1000, 3, 7, [], library);
        foreach (var _ in solver.Setup()) { }
        for (var steps = solver.Solve(); steps.MoveNext();) { }
        return solver.placedCount;
    }
}
