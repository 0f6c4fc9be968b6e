using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class IslandMemoryTests : IslandTest
{
    /// <summary>Build, enter, fight, leave, come back, and throw all away, over and over.</summary>
    [Fact]
    public void Islands_leave_nothing_behind()
    {
        Sounds.Book = new();    // those of another test would be read and forgotten all the while
        Daylight.Shine(SceneSettings.springMorning);
        PrefabManager.Instance.island = IslandTemplate.Build();
        SceneObject islands = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = islands.Transform };
        var campaigns = new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform };
        scene.Add(new SceneObject("Campaigns") { campaigns, generator, islands, map });
        scene.Add(BattleScene.Build());
        Scenes.Define(IslandGameplayManager.sceneName, () => []);

        var seen = new List<WeakReference>();
        var growth = new List<long>();
        for (var round = 0; round < 20; round++)
        {
            var before = Measure();
            PlayCampaign(campaigns, round, seen);
            growth.Add(Measure() - before);
        }
        Assert.True(seen.Count >= 15);
        Assert.DoesNotContain(seen, island => island.IsAlive);
        // What is kept for the next islands grows once in a while, and so do sounds that are still being made for another test.
        // What is left behind grows each time.
        growth.Sort();
        Assert.InRange(growth[growth.Count / 4], long.MinValue, 10_000);
    }

    static long Measure()
    {
        Frames(3);
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    static void PlayCampaign(CampaignManager campaigns, int seed, List<WeakReference> seen)
    {
        var campaign = Chapters.Open(Profile.StartNewCampaign(seed: 1), chapter: 1);
        for (var steps = campaigns.BuildCampaign(campaign); steps.MoveNext();) { }
        foreach (var level in campaign.levels.Take(2))
        {
            (level.levelState.seed1, level.levelState.width, level.levelState.height) = (seed * 10, 6, 1);
            level.proxy.RequestGeneration();
            for (; level.proxy.isBusy; Thread.Sleep(1)) Frames();
            seen.Add(new(level.island));
            for (var visit = 0; visit < 2; visit++)
            {
                for (var entry = level.island!.EnterOverFrames(); entry.MoveNext();) Frames();
                var battle = IslandGameplayManager.Instance;
                for (var entering = battle.EnterIsland(level.island); !entering.Done;) Frames();
                foreach (var part in (IEnumerator<GenInfo>[])[battle.RestartSequence(), battle.LeaveSequence(reset: true)])
                    while (part.MoveNext()) { }
            }
        }
        campaigns.ExitCampaign();
        Frames();
    }
}
