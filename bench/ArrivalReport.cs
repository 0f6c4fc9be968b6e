using Engine;
using Varnhold.Skerrywar;
using App = Varnhold.Skerrywar.App;

namespace Bench;

/// <summary>How long islands hold up the frames of the real game: from the request for one until it lies open.</summary>
static class ArrivalReport
{
    const int rounds = 10;

    public static void Write()
    {
        Arrive(0, seed: 0);   // the first run compiles code that players get in compiled form
        Console.WriteLine($"\nThe longest frame on the way to an island, without its drawing, in ms: "
            + $"the middle and the longest of {rounds} islands");
        foreach (var level in Chapters.LevelsOf(1))
        {
            var frames = new double[rounds];
            for (var round = 0; round < rounds; round++) frames[round] = Arrive(level.index - 1, round);
            Array.Sort(frames);
            Console.WriteLine($"{level.Name,-44}{frames[rounds / 2],9:0.0}{frames[^1],9:0.0}");
        }
    }

    /// <summary>Starts the game as players do, on a screen as small as a stamp, and waits for its island.</summary>
    static double Arrive(int level, int seed)
    {
        const double frame = 0.1;   // nobody watches the sea meanwhile, so frames may be long
        GameLoop.Reset();
        Settings.Open(null);
        Chance.Main.Seed(seed);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "96x54"])!);
        Tests.Conquest.Win(level, Battles.BattlesReport.WaitFor);
        AllScenes.hasPlayer = false;
        var clock = new FrameClock();
        Scenes.Keep(new("Clock") { clock });
        var longest = 0.0;
        while (!ChartRoad.hasLanded)
        {
            var isWanted = CampaignManager.HasInstance && CampaignManager.Instance.GetCampaign() is not null;
            clock.Start();
            GameLoop.Frame(frame);
            if (isWanted) longest = Math.Max(longest, clock.work);
        }
        GameLoop.Reset();
        Screen.Close();
        return longest;
    }
}
