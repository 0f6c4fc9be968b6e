using Bench;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

// dotnet run -c Release --project bench -- WORD [...], from the root of the repository: some write what they find into content/
Engine.SystemCulture.UseInvariant();
if (args is [Bench.Drawing.StartBench.EmptyWindowWord])
{
    Bench.Drawing.StartBench.ShowEmptyWindow();
    return;
}

// The files of the player in a bench are not those of the person who runs it.
Engine.UserFiles.Folder = Path.Combine(Path.GetTempPath(), $"skerrywar-bench-{Environment.ProcessId}");
AppDomain.CurrentDomain.ProcessExit += static (_, _) =>
{
    try { Directory.Delete(Engine.UserFiles.Folder, recursive: true); }
    catch (IOException) { }    // nothing was written, or some of it is still open
};

var reports = new Dictionary<string, Action<string[]>>
{
    ["start"] = _ => Bench.Drawing.StartBench.Run(),
    ["islands"] = _ => IslandReport.Write(),
    ["layouts"] = _ => IslandSweep.Run(),
    ["seeds"] = words => SeedPicker.Run("content/levels/levels.tsv", words is [var chapter] ? int.Parse(chapter) : 0),
    ["land"] = _ => LandReport.Write("content"),
    ["frames"] = _ => FrameReport.Write(),
    ["chart"] = _ => ChartReport.Write(),
    ["soldiers"] = _ => SoldiersReport.Write(),
    ["fights"] = words =>
        Bench.Fights.FightsReport.Write(words is [var times, ..] ? int.Parse(times) : 50, words is [_, var wanted] ? wanted : ""),
    ["raids"] = words => RaidReport.Write(words is [var chapter] ? int.Parse(chapter) : 0),
    ["melee"] = _ => Bench.Fights.MeleeReport.Write(),
    ["abilities"] = words => Bench.Fights.AbilitiesReport.Write(
        words is [var times, ..] ? int.Parse(times) : 60, words is [_, var wanted, ..] ? wanted : "",
        words is [_, _, var scale] ? float.Parse(scale) : 1),
    ["battles"] = words => Bench.Battles.BattlesReport.Write(
        words is [var times, ..] ? int.Parse(times) : 30, words is [_, var level, ..] ? int.Parse(level) : 0,
        words is [_, _, var scale] ? float.Parse(scale) : 1),
    ["career"] = words => Bench.Battles.CareerReport.Write(
        words is [var careers, ..] ? int.Parse(careers) : 2, words is [_, var first, ..] ? int.Parse(first) : 1,
        words is [_, _, var last, ..] ? int.Parse(last) : 8,
        words is [_, _, _, var talent] ? Enum.Parse<Bench.Battles.Talent>(talent, ignoreCase: true) : default),
    [Bench.Battles.CareerReport.one] = words => Bench.Battles.CareerReport.Play(
        int.Parse(words[0]), int.Parse(words[1]), int.Parse(words[2]), Enum.Parse<Bench.Battles.Talent>(words[3])),
    ["loudness"] = words => Bench.Battles.LoudnessReport.Write(
        words is [var level, ..] ? int.Parse(level) : 8, words is [_, var scale] ? float.Parse(scale) : 1),
    ["journey"] = _ => Bench.Battles.JourneyReport.Write(),
    ["garbage"] = words => Bench.Battles.GarbageReport.Write(words is [var level, ..] ? int.Parse(level) : 8),
    ["evening"] = words => Bench.Battles.LongEveningReport.Write(words is [var battles, ..] ? int.Parse(battles) : 100),
    ["voyages"] = words => VoyagesReport.Write(
        words is [var maps, ..] ? int.Parse(maps) : 1000, words is [_, var voyages, ..] ? int.Parse(voyages) : 4,
        words is [_, _, var difficulty, ..] ? int.Parse(difficulty) : 1, words is [_, _, _, var first] ? int.Parse(first) : 1),
    ["maps"] = _ => MapPicker.Run("content"),
    ["missiles"] = _ => MissilesReport.Write(),
    ["flights"] = _ => Varnhold.Skerrywar.Flights.Store("content"),
    ["texts"] = words => TextsReport.Write(words.FirstOrDefault()),
    ["figures"] = _ => FiguresReport.Write(),
    ["server"] = _ => Bench.Servers.ServerReport.Write(),
    ["fleet"] = words => Bench.Servers.FleetReport.Write(words is [var seconds] ? int.Parse(seconds) : 10),
    ["restart"] = _ => Bench.Servers.RestartReport.Write(),
    ["kills"] = words => Bench.Servers.KillsReport.Write(words is [var kills] ? int.Parse(kills) : 100),
};
Proto.TablesConfig.LoadAll(Engine.Content.Folder);    // levels and heroes read them, as in the program
if (args is [var word, .. var rest] && reports.TryGetValue(word, out var report))
{
    report(rest);
    return;
}

if (args.Length == 0) Console.WriteLine("Words for reports: " + string.Join(", ", reports.Keys.Except([Bench.Battles.CareerReport.one])));

// Any other words choose measured loops: --filter '*Objects*'. They run in this process, which needs no second build.
var job = Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance);
BenchmarkSwitcher.FromAssembly(typeof(ObjectsBench).Assembly).Run(args, DefaultConfig.Instance.AddJob(job));
