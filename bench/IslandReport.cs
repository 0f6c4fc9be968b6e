using System.Diagnostics;
using Engine;
using Varnhold;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>
/// How long islands take to make and to enter, and which of their steps are the longest: dotnet run -c Release --project bench -- islands
/// </summary>
static class IslandReport
{
    const int islands = 10;
    const double frame = 1 / 60.0;

    public static void Write()
    {
        GameLoop.Reset();
        var scene = Scenes.Create("Bench");
        Scenes.Define(IslandGameplayManager.sceneName, () => new SceneObject(IslandGameplayManager.sceneName));
        Daylight.Shine(SceneSettings.springMorning);
        var timer = Stopwatch.StartNew();
        ModuleLibrary.AddTo(scene);
        PrefabManager.Instance.island = IslandTemplate.Build();
        Console.WriteLine($"Library and template: {timer.ElapsedMilliseconds} ms");

        SceneObject container = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = container.Transform };
        var campaigns = new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform };
        scene.Add(new SceneObject("Campaigns") { campaigns, generator, container, map });
        StepByStep(campaigns);
        ArrivalReport.Write();
    }

    /// <summary>Makes an island in one go on this thread, to see where the time goes.</summary>
    static void StepByStep(CampaignManager campaigns)
    {
        var times = new Dictionary<string, (double total, double longest)>();
        var campaign = Open(campaigns);
        for (var i = 0; i <= islands; i++)
        {
            var layout = new DominoSolver("Bench", new(8, 3, 8), 0, i * 1000, 3, 7, []);
            var isWarm = i > 0;
            Note("Layout: set-up", layout.Setup().Cast<object?>().Select(_ => default(GenInfo)).GetEnumerator());
            Note("Layout: attempts", layout.Solve());
            var island = PrefabManager.Instance.island.Clone(campaign.Object);
            Note("Building", island.Process(campaign.levels[0], layout));
            campaign.levels[0].levelState.houses = [.. island.village.houses.Select(house => house.record)];
            island.Object.Active = true;
            Note("First visit", island.Enter());
            island.DestroyIsland();
            GameLoop.Frame(frame);

            void Note(string part, IEnumerator<GenInfo> steps)
            {
                while (true)
                {
                    var start = Stopwatch.GetTimestamp();
                    var goesOn = steps.MoveNext();
                    var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                    if (isWarm) Add(part, time);
                    if (isWarm && steps.Current.text is { } step) Add($"{part}: {step}", time);
                    if (!goesOn) return;
                }
            }

            void Add(string key, double time)
            {
                var (total, longest) = times.GetValueOrDefault(key);
                times[key] = (total + time, Math.Max(longest, time));
            }
        }
        Console.WriteLine($"\nMean of {islands} islands of 8 x 3 x 8, and the longest single step, in ms");
        foreach (var (key, (total, longest)) in times) Console.WriteLine($"{key,-44}{total / islands,9:0.0}{longest,9:0.0}");
    }

    static Campaign Open(CampaignManager campaigns)
    {
        var campaign = Chapters.Open(Profile.StartNewCampaign(seed: 1), chapter: 1);
        for (var steps = campaigns.BuildCampaign(campaign); steps.MoveNext();) { }
        return campaign;
    }
}
