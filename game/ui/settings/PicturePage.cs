namespace Varnhold.Skerrywar.UI;

/// <summary>How the game is drawn, and what of it is seen.</summary>
static class PicturePage
{
    /// <summary>Steps of the scale that says how much of the screen the menus use.</summary>
    const int edgeSteps = 10;

    static readonly int[] frameRates = [30, 60, 120, UserSettings.ratedByScreen];

    static readonly string[] frameRateNames = ["30", "60", "120", "SETTINGS/FRAME_RATE/SCREEN"],
        smoothEdges = ["SETTINGS/OFF", "SETTINGS/ON", "SETTINGS/SMOOTH_EDGES/FINEST"];

    static UserSettings Settings => Profile.settings;

    public static void Fill(GeneratedMenu menu, Transform page)
    {
        if (PlatformInfo.IsPlatform(EPlatform.PC))
        {
            menu.AddBoolWidget("SETTINGS/FULL_SCREEN", static () => Screen.FullScreen, static on =>
            {
                Screen.FullScreen = on;
                return Screen.FullScreen == on;
            }, page);
            var size = menu.AddMultiSelectWidget(page);
            size.Object.Add(new ResolutionSelectWidgetHelper()).Init("SETTINGS/SCREEN_SIZE");
            size.WithVisibleWhen(() => Screen.FullScreen && size.options.Length > 1);
        }
        menu.AddBoolWidget("SETTINGS/VSYNC", static () => Settings.vSync, static on => Apply(s => s.vSync = on), page);
        menu.AddMultiSelectWidget("SETTINGS/FRAME_RATE", frameRateNames, optionsAreTerms: true,
            static () => Math.Max(Array.IndexOf(frameRates, Settings.targetFramerate), 0),
            static index => Apply(s => s.targetFramerate = frameRates[index]), page)
            .WithVisibleWhen(static () => !Settings.vSync);
        menu.AddMultiSelectWidget("SETTINGS/SMOOTH_EDGES", smoothEdges, optionsAreTerms: true,
            static () => (int)Settings.antiAliasingLevel,
            static index => Apply(s => s.antiAliasingLevel = (UserSettings.AntiAliasing)index), page);
        menu.AddIntWidget("SETTINGS/SCREEN_EDGE",
            static () => (int)MathF.Round(Maths.InverseLerp(UserSettings.minSafeArea, 1, Settings.displaySafeArea) * edgeSteps),
            static step => Apply(s => s.displaySafeArea = Maths.Lerp(UserSettings.minSafeArea, 1, (float)step / edgeSteps)), page);
        Stain(menu.AddBoolWidget("SETTINGS/BLOOD", static () => Settings.showBlood, static on => Apply(s => s.showBlood = on), page));
        menu.AddBoolWidget("SETTINGS/SHAKE", static () => Settings.shake, static on =>
        {
            LoggerHelper.Info("OnShakeCilck");
            return Apply(s => s.SetShake(on));
        }, page);
    }

    static bool Apply(Action<UserSettings> change) => SettingsMenu.Apply(change);

    /// <summary>Puts a blood stain beside the switch, as long as the player wants to see blood.</summary>
    static void Stain(BoolWidget blood)
    {
        var stain = Marks.Mark(RectTransform.At(new(1, 0.5f), new(72), new(-150, 0)), "splash", Palette.ember);
        stain.Add(new BloodSettingObject());
        blood.Object.Add(stain);
        stain.SiblingIndex = 0;
    }
}
