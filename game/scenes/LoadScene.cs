using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>Covers the start with a bare sky, until the game's services and the title's sea stand behind it.</summary>
sealed class LoadScene : Component
{
    /// <summary>The pictures without which the start doesn't get on, in the order in which they are needed.</summary>
    static readonly string[] firstPictures = ["icons", "things", "portraits", "soldiers", "raiders"];

    /// <summary>Pictures that are only seen on islands, and those that some menus show larger than they are.</summary>
    static readonly string[] people = ["soldiers", "veterans", "crews/2", "crews/3", "crews/4"], large = ["portraits", "heroes"];

    /// <summary>The hour and weather of the next level, which the title shows too.</summary>
    public SceneSetting setting = null!;

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.EndOfFrame;    // the sky is seen before anything else begins
        Pictures.TellSizes(large, people, BattleView.NarrowestView);
        foreach (var folder in firstPictures) Workers.Run(() => Pictures.In(folder));
        _ = Workers.Run(Widgets.PrepareClones);
        var rehearsal = StartRoutine(Rehearsal.RunAhead(NavSpotter.litKeyword, hasTime: false));
        yield return null;
        if (!Stack.HasInstance)
        {
            GameLauncher.UnusableFile();    // menus ask for addresses; what is wrong with a file is told once there is somebody to tell it
            InputMaps.Define();
            Profile.GameInit();
            var root = Workers.Run(Root.Build);    // it holds all menus
            while (!root.IsCompleted) yield return null;
            SceneMarks.Heed(root.Result, GameLauncher.isDebug, CommandLine.Has("attract"));
            Scenes.Keep(root.Result);
            rehearsal.Stop();
            LoadingManager.Instance.StartRoutine(Rehearsal.RunAhead(NavSpotter.litKeyword));    // it goes on from there for good
            yield return null;
        }
        FogVeil.amount = 1;    // so that the title looks like the bare sky at first
        yield return Opening.Begin(Object.Scene!, setting);
        Object.Destroy();
    }
}
