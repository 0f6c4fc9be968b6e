using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

if (args is [Bench.Drawing.StartBench.EmptyWindowWord])
{
    Bench.Drawing.StartBench.ShowEmptyWindow();
    return;
}

if (args is ["start"])
{
    Bench.Drawing.StartBench.Run();
    return;
}

if (args is ["islands"])
{
    Bench.IslandReport.Write();
    return;
}

if (args is ["soldiers"])
{
    Bench.SoldiersReport.Write();
    return;
}

if (args is ["melee"])
{
    Bench.Fights.MeleeReport.Write();
    return;
}

if (args is ["fights", .. var choice])
{
    Bench.Fights.FightsReport.Write(choice is [var times, ..] ? int.Parse(times) : 50, choice is [_, var wanted] ? wanted : "");
    return;
}

if (args is ["layouts"])
{
    Bench.IslandSweep.Run();
    return;
}

if (args is ["flights"])
{
    // From where it is run: the root of the repository
    Varnhold.Skerrywar.Flights.Store("content");
    return;
}

// In this process, so that a run needs no second build: dotnet run -c Release --project bench -- --filter '*Objects*'
var job = Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance);
BenchmarkSwitcher.FromAssembly(typeof(Bench.ObjectsBench).Assembly).Run(args, DefaultConfig.Instance.AddJob(job));
