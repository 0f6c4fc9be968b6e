using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>Leads from the title onto the sea. A campaign gets ready while the player looks at the title.</summary>
sealed class Opening : Component
{
    /// <summary>Place of the title's skerry, far from where the islands stand.</summary>
    static readonly Vector3 titlePlace = new(300, 0, 0);

    /// <summary>Least seconds that the title's sea is shown, however soon the island is ready.</summary>
    const float calmSeconds = 1.5f;

    const float clearingSeconds = 1.2f;

    static bool opensScreen => CommandLine.Has("screen") || CommandLine.Has("raids");

    /// <summary>Whether something happens there that somebody wants to see, although nobody plays.</summary>
    static bool staysAtTitle => opensScreen || CommandLine.Has("attract");

    /// <summary>Shows the title, in the hour and weather of the next level.</summary>
    public static IEnumerator Begin(Scene scene, SceneSetting setting)
    {
        var building = Workers.Run(() => TitleScene.Build(setting, titlePlace));
        while (!building.IsCompleted) yield return null;
        var title = building.Result;
        yield return Rehearsal.Run(title.AllBelow<Renderer>(inactive: true));
        title.Add(new Opening());
        scene.Add(title);
    }

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        var clearing = StartRoutine(FogVeil.Instance.Open(clearingSeconds));    // while the menu comes
        var menu = TitleMenu.instance;
        Stack.Instance.menuState.Activate();
        menu.OpenMenu();
        var preparing = CampaignManager.Instance.GetCampaign() is not null ? null
            : IslandGenerationSetting.toLoadLevelSetting is not null ? SceneChanger.OpenPreview()
            : AllScenes.voyage is { } order ? StartRoutine(SceneChanger.OpenVoyage(order)) : SceneChanger.NewCampaign();
        if (opensScreen) StartRoutine(OpenScreen(preparing));
        while (!menu.hasStarted)
        {
            if ((!AllScenes.hasPlayer || IslandGenerationSetting.toLoadLevelSetting is not null) && !staysAtTitle && clearing.Done
                && preparing is not { Done: false }
                && Time.RealNow >= calmSeconds) menu.Sail();
            yield return null;
        }
        var closing = StartRoutine(FogVeil.Instance.Close());    // while the menu goes
        while (menu.Object.Active) yield return null;
        yield return GameLauncher.WaitForPlayer();
        yield return preparing;
        yield return closing;
        Stack.Instance.campaignState.Activate();
        Object.Destroy();
    }

    /// <summary>Opens the screen that was named at the start, over the title, for somebody who works on it.</summary>
    /// <param name="preparing">The campaign that gets ready below it.</param>
    static IEnumerator OpenScreen(Routine? preparing)
    {
        yield return GameLauncher.WaitForPlayer();
        var name = CommandLine.Has("raids") ? "raids" : CommandLine.After("screen").FirstOrDefault("");
        if (name == "training") SuperUpgradesTestbed.Fill(DataManager.Player!);
        if (name == "kit") KitScreen.Open();
        else if (name == "Voyage's training")
        {
            yield return preparing;    // it would take the voyage's place
            VoyageTrainingMenu.instance.Open(SuperUpgradesTestbed.Embark());
        }
        else if (UIScreens.Named(name) is { } screen) screen.OpenMenu();
        else Log.Error($"There is no screen \"{name}\"");
    }
}
