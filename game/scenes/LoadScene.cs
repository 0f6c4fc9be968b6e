namespace Varnhold.Skerrywar;

/// <summary>Covers the start with a bare sky, until the game's services and the title's sea stand behind it.</summary>
sealed class LoadScene : Component
{
    /// <summary>Place of the title's skerry, far from where the islands stand.</summary>
    static readonly Vector3 titlePlace = new(300, 0, 0);

    /// <summary>The pictures without which the start doesn't get on, in the order in which they are needed.</summary>
    static readonly string[] firstPictures = ["icons", "things", "portraits", "soldiers", "raiders"];

    /// <summary>The hour and weather of the next level, which the title shows too.</summary>
    public SceneSetting setting = null!;

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.EndOfFrame;    // the sky is seen before anything else begins
        foreach (var folder in firstPictures) Workers.Run(() => Pictures.In(folder));
        yield return null;
        if (!Stack.HasInstance)
        {
            InputMaps.Define();
            Profile.GameInit();
            var root = Workers.Run(Root.Build);    // it holds all menus
            while (!root.IsCompleted) yield return null;
            Scenes.Keep(root.Result);
            yield return null;
        }
        FogVeil.amount = 1;    // so that the title looks like the bare sky at first
        var building = Workers.Run(() => TitleScene.Build(setting, titlePlace));
        while (!building.IsCompleted) yield return null;
        var title = building.Result;
        title.Add(new Opening());
        Object.Scene!.Add(title);
        Object.Destroy();
    }
}
