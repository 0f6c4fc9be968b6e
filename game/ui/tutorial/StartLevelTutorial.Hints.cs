using Varnhold.Skerrywar.UI;
using Kind = Varnhold.Skerrywar.UI.IslandUINotification.NotificationKind;

namespace Varnhold.Skerrywar.Tutorial;

// What the player is shown in each step: words for the device in his hand, and marks on the island.
public sealed partial class StartLevelTutorial
{
    /// <summary>
    /// The part of the screen in which a spot is seen well, between the squad's banner and the island's name. With a gamepad, the banner
    /// explains itself.
    /// </summary>
    static readonly Rect clearView = new(0.06f, 0.22f, 0.88f, 0.62f), clearViewWithPad = new(0.06f, 0.42f, 0.88f, 0.42f);

    // Set by the scene

    public TutorialIcons icons = null!;
    public StartLevelTutorialDef mouseConfig = null!, oneButtonConfig = null!, touchConfig = null!;
    public StartLevelTutorialDef keysConfig = null!, joystickConfig = null!, altJoystickConfig = null!;

    StartLevelTutorialDef config = null!;
    Notice? notice;

    void Show(Step next)
    {
        isHidden = IsCovered;
        if (next == Step.None && step == Step.None) return;
        if (next == Step.None || isHidden) notice?.Close();
        else notice?.GiveWay();
        notice = null;
        if (next != step && next == Step.Turn) context.turnHints++;
        else if (next != step && next == Step.Zoom) context.zoomHints++;
        else if (next is Step.Select or Step.Move && step is not (Step.Select or Step.Move)) context.orderHints++;
        OnScreenDebug.Show(debugChannel, 0, 8, DebugVerbosity.Quiet, $"{step} → {next}");
        (step, stepAge, context.goal) = (next, 0, null);
        info.SetRotateHintShown(step == Step.Turn && !isHidden);
        info.SetZoomHintShown(step == Step.Zoom && !isHidden);
        if (isHidden || step is Step.None or Step.Turn or Step.Zoom) m_halo.Hide();
        if (!isHidden && step != Step.None) notice = ShowNotification(Text);
    }

    Notification Text => step switch
    {
        Step.Turn => config.m_RotateGuide,
        Step.Zoom => config.m_ZoomGuide,
        Step.Select => config.selectSquad,
        _ => config.moveSquad,
    };

    Notice ShowNotification(Notification entry)
    {
        var shown = notificationManager.Show(entry, Kind.Tutorial,
            leftIcon: icons.GetIcon(entry.icon), rightIcon: icons.GetIcon(entry.secondaryIcon));
        foreach (var (i, (action, pole)) in entry.keys.Index())
            if (KeyAssignmentHelpers.FindKeyboardBinding(InputPlayer.Get(0), action, pole) is { } binding)
                shown.SetParameter($"{i + 1}", KeyDisplayNames.Get(binding.Control));
        return shown;
    }

    /// <summary>Leads the player on, as long as he hasn't done what he is shown.</summary>
    void Guide()
    {
        var before = stepAge;
        stepAge += Time.RealDelta;
        switch (step)
        {
            case Step.Select when FirstSquad is { } squad:
                m_halo.ShowAt(squad.HeroAgent!.worldPosition);
                break;
            case Step.Move when context.landing is not null && gameplayManager.squadSelector.selected is { } squad:
                if (context.goal is null || !IsSeen(context.goal) && (int)stepAge != (int)before) ShowGoal(squad);
                break;
        }
        if (step is not (Step.Select or Step.Move) || stepAge < repeatAfter) return;
        notice?.FlashHighlight(Palette.lamp);
        stepAge = 0;
    }

    /// <summary>Marks the free spot that is nearest to where the ship will land, among those that can be seen.</summary>
    void ShowGoal(EnglishSquad squad)
    {
        var shore = context.landing!.spot.worldPosition;
        var free = context.island!.navSpotter.spots.Where(static spot => !spot.HasController())
            .OrderBy(spot => Vector3.DistanceSquared(spot.Transform.Position, shore)).ToArray();
        context.goal = free.FirstOrDefault(IsSeen) ?? free.FirstOrDefault();
        if (context.goal is not null) m_halo.ShowWay(squad.HeroAgent!.navPos, context.goal);
    }

    bool IsSeen(NavSpot spot)
    {
        var camera = gameplayManager.levelCamera.Camera;
        var place = camera.WorldToScreen(spot.Transform.Position).XY();
        var clear = InputHelpers.IsControllerType(ControllerKind.Joystick) ? clearViewWithPad : clearView;
        return clear.Contains(camera.WorldToViewport(spot.Transform.Position).XY()) && NavSpot.FindAtScreenPoint(place) == spot
            && !Physics.Raycast(camera.ScreenRay(place), out _, layers: GameLayers.houses.mask);
    }

    /// <summary>The words for the device in hand.</summary>
    StartLevelTutorialDef ChooseConfig()
    {
        if (PlatformInfo.IsPlatform(EPlatform.Console) || InputHelpers.IsControllerType(ControllerKind.Joystick))
            return ChooseJoystickConfig();
        if (InputHelpers.IsControllerType(ControllerKind.Keyboard)) return keysConfig;
        return Controllers.Mouse.IsFinger ? touchConfig : Profile.settings.cursorBehaviour switch
        {
            UserSettings.CursorBehaviour.Touch => touchConfig,
            UserSettings.CursorBehaviour.OneButton => oneButtonConfig,
            _ => mouseConfig,
        };
    }

    StartLevelTutorialDef ChooseJoystickConfig() =>
        Profile.settings.gamepadLayout == UserSettings.GamepadLayout.QuickSelect ? altJoystickConfig : joystickConfig;
}
