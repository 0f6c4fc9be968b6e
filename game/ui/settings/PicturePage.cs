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
        AddScreenEdge(menu, page);
        Stain(menu.AddBoolWidget("SETTINGS/BLOOD", static () => Settings.showBlood, static on => Apply(s => s.showBlood = on), page));
        menu.AddBoolWidget("SETTINGS/SHAKE", static () => Settings.shake, static on =>
        {
            LoggerHelper.Info("OnShakeCilck");
            return Apply(s => s.SetShake(on));
        }, page);
    }

    /// <summary>
    /// Adds the scale that says how much of the screen the menus use. It stands in one itself: it only moves when the pointer has let it
    /// go, or it would jump to and fro below it.
    /// </summary>
    static void AddScreenEdge(GeneratedMenu menu, Transform page)
    {
        int? wish = null;
        var row = menu.AddIntWidget("SETTINGS/SCREEN_EDGE",
            () => wish ?? (int)MathF.Round(Maths.InverseLerp(UserSettings.minSafeArea, 1, Settings.displaySafeArea) * edgeSteps),
            step =>
            {
                wish = step;
                return true;
            }, page);
        var scale = row.Get<Slider>()!;
        row.WithOnReevaluate(() =>
        {
            if (!scale.IsHeld) Fulfil();
        });
        menu.closed += Fulfil;    // the pointer may still hold it

        void Fulfil()
        {
            if (wish is not { } step) return;
            wish = null;
            Apply(s => s.displaySafeArea = Maths.Lerp(UserSettings.minSafeArea, 1, (float)step / edgeSteps));
        }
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
