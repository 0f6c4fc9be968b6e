using Varnhold.Skerrywar.RaidGeneration;
using Varnhold.Skerrywar.UI;
using Kind = Varnhold.Skerrywar.UI.IslandUINotification.NotificationKind;

namespace Varnhold.Skerrywar.Tutorial;

/// <summary>
/// Teaches the first battle while it goes on: to choose a squad and send it, to turn the view and to come nearer. The player sees one thing
/// at a time, and nothing that he has done before.
/// </summary>
/// <remarks>
/// The raiders wait offshore for the first order, which ends the tutorial's state. What is left to learn about the view can still come
/// after that.
/// </remarks>
public sealed class StartLevelTutorial : Component, IslandUIManager.IAwake, IslandGameplayManager.ISetupIsland,
    IslandGameplayManager.IWipeIsland
{
    /// <summary>Seconds in which only the island's name is seen, before the fight begins.</summary>
    const float opening = 0.5f;

    /// <summary>How near to the land ships come before they wait, in units, and how many seconds they wait at most.</summary>
    const float offshore = 1.5f, longestHold = 60;

    /// <summary>Seconds after which a hint draws the eye again, and for which one about the view is seen.</summary>
    const float repeatAfter = 12, viewHintShownFor = 8;

    /// <summary>How far the view has to be turned, in degrees, and by which share it has to change its width, to have learnt it.</summary>
    const float enoughTurn = 20, enoughZoom = 0.1f;

    /// <summary>Seconds that it takes to read a hint.</summary>
    const float readingSeconds = 1;

    /// <summary>Seconds for which the player is told what it is all about.</summary>
    const float defendSeconds = 2;

    /// <summary>
    /// The part of the screen in which a spot is seen well, between the squad's banner and the island's name. With a gamepad, the banner
    /// explains itself.
    /// </summary>
    static readonly Rect clearView = new(0.06f, 0.22f, 0.88f, 0.62f), clearViewWithPad = new(0.06f, 0.42f, 0.88f, 0.42f);

    static readonly AudioEventReference correctSound = "UI/InGame/TutorialCorrect";

    enum Step { None, Turn, Zoom, Select, Move }

    /// <summary>What holds for one battle.</summary>
    struct Context
    {
        public Island? island;

        /// <summary>Whether there is still something to teach.</summary>
        public bool isTeaching;

        /// <summary>The landing whose ship was the first to come near.</summary>
        public Landing? landing;

        /// <summary>Seconds since the beginning, and for which the raiders have waited.</summary>
        public float age, held;

        /// <summary>The squad that was chosen last, and the spot it held then.</summary>
        public EnglishSquad? chosen;
        public NavSpot? chosenSpot;

        /// <summary>The spot that the player is shown.</summary>
        public NavSpot? goal;

        /// <summary>How far the view has been turned and zoomed, and how it was in the last frame.</summary>
        public float turned, zoomed, yaw, width;
    }

    // Set by the scene

    public TutorialIcons icons = null!;
    public StartLevelTutorialDef mouseConfig = null!, oneButtonConfig = null!, touchConfig = null!;
    public StartLevelTutorialDef keysConfig = null!, joystickConfig = null!, altJoystickConfig = null!;

    /// <summary>Whether somebody is there who could learn.</summary>
    public Func<bool> hasPlayer = static () => true;

    IslandGameplayManager gameplayManager = null!;
    IslandUINotificationManager notificationManager = null!;
    BattleShowInfoUI info = null!;
    TutorialHalo m_halo = null!;
    Context context;
    Step step;
    StartLevelTutorialDef config = null!;
    Notice? notice;
    float stepAge;
    bool isTouching;

    IslandStateTree States => gameplayManager.islandStateTree;

    public void OnAwake(IslandUIManager manager)
    {
        gameplayManager = manager.GameplayManager;
        notificationManager = manager.NotificationManager;
        info = manager.GetBelow<BattleShowInfoUI>(inactive: true)!;
        m_halo = gameplayManager.GetBelow<TutorialHalo>(inactive: true)!;
        States.tutorialState.ActiveChanged += OnTutorialStateChanged;
        gameplayManager.squadSelector.onSquadSelectionChanged += squad =>
        {
            if (squad is not null) (context.chosen, context.chosenSpot) = (squad, squad.navSpotController.NavSpot);
        };
    }

    public void OnSetup(Island island) => context = new() { island = island };

    public void OnWipe(Island island)
    {
        Show(Step.None);
        context = default;
    }

    void OnTutorialStateChanged(bool isActive)
    {
        if (isActive) context.isTeaching = UIManager.HasInstance && hasPlayer() && Profile.campaign?.prefs.skipTutorial != true;
        else HoldRaid(false);    // whatever has ended the tutorial
    }

    void HoldRaid(bool on)
    {
        if (context.island.Alive() is { } island) island.raidsPaused = on;
    }

    protected override void OnUpdate()
    {
        if (!context.isTeaching && !States.tutorialState.IsActive) return;
        if (!gameplayManager.levelPauser.paused) context.age += Time.RealDelta;
        if (States.battleState.IsActive)
        {
            if (context.isTeaching) Teach();
            else States.tutorialState.Deactivate();
        }
        else if (!States.tutorialState.IsActive) OnWipe(context.island!);    // the battle is over
        else if (context.age >= opening) gameplayManager.EnterBattleState();
    }

    void Teach()
    {
        WatchView();
        if (States.tutorialState.IsActive) WatchRaid();
        if (States.tutorialState.IsActive && context.chosen.Alive()?.navSpotController.NavSpot is { } spot && spot != context.chosenSpot)
            OnOrderGiven();
        var (next, device) = (NextStep(), ChooseConfig());
        if (next != step || device != config)
        {
            config = device;
            Show(next);
        }
        Guide();
        context.isTeaching = States.tutorialState.IsActive || !FirstSteps.AreLearnt(FirstStep.Turning | FirstStep.Nearing);
    }

    /// <summary>Notes how far the player has turned the view and come nearer, there and back.</summary>
    void WatchView()
    {
        var (yaw, width) = (gameplayManager.levelCamera.Yaw, gameplayManager.levelCamera.GetViewWidth());
        if (context.width > 0)
        {
            context.turned += Math.Abs(MathF.IEEERemainder(yaw - context.yaw, 360));
            context.zoomed += Math.Abs(1 - width / context.width);
        }
        (context.yaw, context.width) = (yaw, width);
        if (context.turned >= enoughTurn) FirstSteps.Learn(FirstStep.Turning);
        if (context.zoomed >= enoughZoom) FirstSteps.Learn(FirstStep.Nearing);
    }

    /// <summary>Lets the raiders wait when they come near, until the player has given an order or a minute is over.</summary>
    void WatchRaid()
    {
        if (FirstSteps.AreLearnt(FirstStep.Orders) || FirstSquad is null) States.tutorialState.Deactivate();
        else if (context.landing is null)
        {
            context.landing = FindShipNearby();
            if (context.landing is not null) HoldRaid(true);
        }
        else if (!gameplayManager.levelPauser.paused && (context.held += Time.RealDelta) >= longestHold) HoldRaid(false);
    }

    Landing? FindShipNearby()
    {
        var reach = context.island!.size.X / 2 + offshore;
        foreach (var wave in context.island.raid.waves)
            foreach (var landing in wave.landings)
                if (landing.ship is { IsRunning: true } ship
                    && ship.Transform.Position.Flatten().LengthSquared() < reach * reach) return landing;
        return null;
    }

    EnglishSquad? FirstSquad
    {
        get
        {
            foreach (var squad in gameplayManager.squadSelector.squads)
                if (squad is EnglishSquad { CanTakeOrders: true } first) return first;
            return null;
        }
    }

    /// <summary>Any order will do. Who gives one before he has read how knows such games, and needs no other hint either.</summary>
    void OnOrderGiven()
    {
        var isTaught = context.landing is not null || step == Step.Move && stepAge > readingSeconds;
        FirstSteps.Learn(isTaught ? FirstStep.Orders : FirstStep.Orders | FirstStep.Turning | FirstStep.Nearing);
        States.tutorialState.Deactivate();
        if (context.landing is null) return;
        Show(Step.None);
        notificationManager.Show("UI/Guide/Defend", Kind.Tutorial, defendSeconds);
        AudioEventWrapper.PostEvent(correctSound);
        context.age = -defendSeconds;    // the view can wait until that is read
    }

    Step NextStep()
    {
        if (UIManager.Instance.topMenu is not null || gameplayManager.levelPauser.paused || context.age < 0) return Step.None;
        if (States.tutorialState.IsActive)
        {
            if (gameplayManager.squadSelector.selected is not null) return Step.Move;    // also if he has chosen a squad by himself
            if (context.landing is not null) return Step.Select;
        }
        return !FirstSteps.AreLearnt(FirstStep.Turning) ? Step.Turn : !FirstSteps.AreLearnt(FirstStep.Nearing) ? Step.Zoom : Step.None;
    }

    void Show(Step next)
    {
        if (next == Step.None && step == Step.None) return;
        notice?.Close();
        notice = null;
        (step, stepAge, context.goal) = (next, 0, null);
        info.SetRotateHintShown(step == Step.Turn);
        info.SetZoomHintShown(step == Step.Zoom);
        if (step is Step.None or Step.Turn or Step.Zoom) m_halo.Hide();
        if (step != Step.None) notice = ShowNotification(Text);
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
            case Step.Turn or Step.Zoom when before < viewHintShownFor && stepAge >= viewHintShownFor:
                notice?.Close();
                info.SetRotateHintShown(false);
                info.SetZoomHintShown(false);
                break;
            case Step.Turn or Step.Zoom when stepAge >= repeatAfter:
                Show(step);
                break;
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
        if (Controllers.Touches.Count > 0) isTouching = true;
        else if (Controllers.Mouse.IsPresent) isTouching = false;
        return isTouching ? touchConfig : Profile.settings.cursorBehaviour switch
        {
            UserSettings.CursorBehaviour.Touch => touchConfig,
            UserSettings.CursorBehaviour.OneButton => oneButtonConfig,
            _ => mouseConfig,
        };
    }

    StartLevelTutorialDef ChooseJoystickConfig() =>
        Profile.settings.gamepadLayout == UserSettings.GamepadLayout.QuickSelect ? altJoystickConfig : joystickConfig;
}
