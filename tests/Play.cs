using System.Diagnostics;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.App;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests;

/// <summary>The real program, played by a test: on a screen in memory, a frame whenever the test says so.</summary>
/// <remarks>An exception or error that the program logs, such as a shader that can't be used, fails the test when it is disposed.</remarks>
public sealed class Play : IDisposable
{
    readonly List<string> errors = [];
    readonly string language = LocalizationHelpers.CurrentLanguage;

    /// <summary>
    /// Whether nothing is painted, as in a minimised window. Painting takes most of a test's time. Pictures still show the present moment.
    /// </summary>
    public bool isHidden;

    /// <summary>The first start of a new player.</summary>
    /// <param name="words">As on the command line.</param>
    public Play(params string[] words) : this(words, isNewPlayer: true) { }

    Play(string[] words, bool isNewPlayer)
    {
        GameLoop.Reset();
        Screen.Close();    // if a test before could not
        Profile.Reset();    // each start reads anew what is kept
        if (isNewPlayer) ForgetPlayer();
        Log.Written += Listen;
        Assert.True(Program.Start(Options.Read(["--offscreen", .. words])!));
        Screen.Understudies.Close();    // where a processor paints, several devices now and then bring down its driver
        Frames(3);
        for (; Scenes.First<LoadScene>() is not null; Frames()) Thread.Sleep(1);    // workers make the menus and the title
    }

    /// <summary>Another start of the player whose game has just ended.</summary>
    public static Play Again(params string[] words) => new(words, isNewPlayer: false);

    static void ForgetPlayer()
    {
        if (!Directory.Exists(UserFiles.Folder)) return;
        foreach (var file in Directory.GetFiles(UserFiles.Folder)) File.Delete(file);
        foreach (var folder in Directory.GetDirectories(UserFiles.Folder))
            if (Path.GetFileName(folder) is "profile" or "Screenshots") Directory.Delete(folder, recursive: true);
    }

    /// <summary>The island of a level, with everybody there.</summary>
    /// <param name="setting">Another hour and season than the level's own.</param>
    /// <param name="hasRaiders">They will come. Else there is peace.</param>
    public static Play OnIsland(
        int level, bool isHidden = true, SceneSetting? setting = null, bool hasRaiders = false, string size = "320x180")
    {
        var authored = Chapters.LevelsOf(1)[level].levelSetting;
        var own = authored.sceneSetting;
        if (setting is not null) authored.sceneSetting = setting;
        Settings.Open(null);
        Chance.Main.Seed(level + 7);
        var play = new Play("--size", size) { isHidden = isHidden };
        try
        {
            Conquest.Win(level, play.WaitFor);
            Conquest.Train();
            AllScenes.hasPlayer = false;
            play.WaitForBattle(() =>
            {
                if (hasRaiders) return;
                Scenes.First<RaidDriver>(inactive: true)?.Destroy();
                Scenes.First<IslandWinConditions>()?.Destroy();
            });
            LevelCamera.Instance.Yaw = 35;    // the same for all islands, whatever houses hide
            return play;
        }
        catch
        {
            play.Dispose();    // or the next test finds the screen taken
            throw;
        }
        finally { authored.sceneSetting = own; }
    }

    /// <summary>
    /// Lets frames fly by, and sails on from the chart, until the squads stand on an island. Workers and the server have to keep up.
    /// </summary>
    /// <param name="meanwhile">Done in each frame once the island is there.</param>
    public void WaitForBattle(Action? meanwhile = null)
    {
        const double longest = 600;
        var clock = Stopwatch.StartNew();
        while (!ChartRoad.hasLanded || !IslandGameplayManager.Instance.islandStateTree.battleState.IsActive)
        {
            Assert.True(clock.Elapsed.TotalSeconds < longest, "There is no battle");
            Thread.Sleep(1);
            Frame(0.1);
            var isThere = IslandGameplayManager.HasInstance && IslandGameplayManager.Instance.islandStateTree.startGameState.IsActive;
            if (isThere)
            {
                meanwhile?.Invoke();
                Defender.Press();
            }
            else if (CampaignMapUI.hasInstance && CampaignMapUI.instance.isTop && FogVeil.amount == 0)
                CampaignMapUI.instance.Choose(ChartRoad.Goal(CampaignManager.Instance.GetCampaign()!));
        }
    }

    /// <summary>Sails from the title onto the chart, and waits until all of it is drawn.</summary>
    public void OpenChart()
    {
        Until(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        TitleMenu.instance.Sail();
        WaitForChart();
    }

    /// <summary>Waits until the fog has opened on the chart, and all islands are drawn.</summary>
    public void WaitForChart()
    {
        WaitFor(static () => Varnhold.Skerrywar.Stack.Instance.campaignState.IsActive && LoadingManager.Instance.Requests.Count == 0);
        var levels = CampaignManager.Instance.GetCampaign()!.GetBelow<LevelSpawner>()!;
        WaitFor(() => FogVeil.amount == 0 && levels.TakePictures());
        Seconds(2);
    }

    /// <summary>The game's own server takes its time, which frames that fly by would not leave it.</summary>
    public void WaitFor(Func<bool> reply)
    {
        const double longest = 600;
        var clock = Stopwatch.StartNew();
        for (var last = 0.0; !reply();)
        {
            Assert.True(last < longest, $"The server doesn't answer. {GameLauncher.Instance.state}");
            Thread.Sleep(1);
            var now = clock.Elapsed.TotalSeconds;
            Frame(now - last);
            last = now;
        }
    }

    /// <summary>Unloads all scenes, for a test with things of its own. Waits for the server, which go on, are not shown any more.</summary>
    public static void ClearStage()
    {
        if (TitleMenu.hasInstance && TitleMenu.instance.isOpen) TitleMenu.instance.CloseMenu();
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        Scenes.First<Varnhold.Skerrywar.UI.LoadingScreen>(inactive: true)?.Object.Destroy();
    }

    void Listen(LogKind kind, string message, string trace)
    {
        if (kind is not (LogKind.Exception or LogKind.Error)) return;
        lock (errors) errors.Add(message + "\n" + trace);    // the connection and the server have threads of their own
    }

    /// <summary>Fails if the program has logged an error.</summary>
    public void ExpectNoErrors() => Assert.True(errors.Count == 0, string.Join("\n", errors));

    /// <summary>For errors that the test has caused on purpose.</summary>
    public void ForgetErrors()
    {
        lock (errors) errors.Clear();
    }

    public void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++) Frame(1 / 60.0);
    }

    void Frame(double seconds)
    {
        Screen.IsMinimised = isHidden;
        GameLoop.Frame(seconds);
    }

    public void Seconds(double seconds) => Frames((int)Math.Ceiling(seconds * 60));

    /// <summary>Goes on until something is true, and fails if it does not come to pass in time.</summary>
    /// <param name="frame">Longer frames come to the point sooner where nobody watches: they are painted without a graphics card.</param>
    public void Until(Func<bool> condition, double seconds = 30, double frame = 1 / 60.0)
    {
        for (var left = seconds; !condition(); left -= frame)
        {
            Assert.True(left > 0, $"Not within {seconds} seconds");
            Frame(frame);
        }
    }

    /// <summary>Presses a key or button and lets it go again.</summary>
    public void Press(InputControl control, int frames = 1)
    {
        InputQueue.Press(control);
        Frames(frames);
        InputQueue.Release(control);
        Frames();
    }

    /// <param name="place">In pixels from the lower left of the screen.</param>
    public void Click(Vector2 place)
    {
        InputQueue.MoveMouse(place);
        Frames();
        Press(PointerButton.Left);
    }

    public void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        InputQueue.MoveMouse(from);
        Frames();
        InputQueue.Press(PointerButton.Left);
        for (var i = 0; i <= frames; i++)
        {
            InputQueue.MoveMouse(Maths.Lerp(from, to, i / (float)frames));
            Frames();
        }
        InputQueue.Release(PointerButton.Left);
        Frames();
    }

    /// <summary>What the screen shows now.</summary>
    public Texture Picture
    {
        get
        {
            if (isHidden || Screen.IsMinimised)
            {
                Screen.IsMinimised = false;
                Cameras.Draw();
            }
            return Screen.Capture();
        }
    }

    /// <summary>Keeps the picture for people to look at.</summary>
    public void Save(string name) => Artifacts.Save(Picture, name);

    public void Dispose()
    {
        foreach (var pad in Controllers.Gamepads.ToArray()) Controllers.Remove(pad);    // or the next test has one more than it connects
        GameLoop.Reset();
        NearServer.Stop();    // the next one needs its files
        Screen.Close();
        Log.Written -= Listen;
        LocalizationHelpers.SetLanguage(language);
        ExpectNoErrors();
    }
}
