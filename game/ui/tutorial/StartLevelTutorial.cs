using Varnhold.Skerrywar.RaidGeneration;
using Varnhold.Skerrywar.UI;
using Kind = Varnhold.Skerrywar.UI.IslandUINotification.NotificationKind;

namespace Varnhold.Skerrywar.Tutorial;

/// <summary>
/// Teaches the first battle while it goes on: to turn the view and to come nearer, then to choose a squad and send it. The player sees one
/// thing at a time, and nothing that he has done before. This file says what comes next, the other one how he is shown that.
/// </summary>
/// <remarks>
/// In the first battle of all, the raiders leave him time for the view, and wait offshore for the first order, which ends the tutorial's
/// state. What is left to learn comes when nobody fights, also in later battles.
/// </remarks>
public sealed partial class StartLevelTutorial : Component, IslandUIManager.IAwake, IslandGameplayManager.ISetupIsland,
    IslandGameplayManager.IWipeIsland
{
    /// <summary>Seconds for which the player sees his first island before anything covers it, the last of them with its name.</summary>
    const float firstSight = 3, opening = 0.5f;

    /// <summary>Seconds that the first ship leaves the player at most to turn the view and come nearer: enough to be shown both.</summary>
    const float headStart = 2 * (viewHintShownFor + breath);

    /// <summary>How near to the land ships come before they wait, in units, and how many seconds they wait at most.</summary>
    const float offshore = 1.5f, longestHold = 60;

    /// <summary>
    /// Seconds after which a hint draws the eye again, for which one about the view is seen, and how often each comes in a battle. From
    /// the second battle on, those about the view come once.
    /// </summary>
    const float repeatAfter = 12, viewHintShownFor = 8;
    const int mostTimes = 3;

    /// <summary>Seconds after a hint about the view in which there is none, and before a landing, when the beach is what matters.</summary>
    const float breath = 1, beforeLanding = 4;

    /// <summary>How far the view has to be turned, in degrees, and by which share it has to change its width, to have learnt it.</summary>
    const float enoughTurn = 20, enoughZoom = 0.1f;

    /// <summary>Seconds for which the player is told what it is all about.</summary>
    const float defendSeconds = 2;

    static readonly DebugChannelGroup debugChannel = new("StartLevelTutorial");
    static readonly AudioEventReference correctSound = "UI/InGame/TutorialCorrect";

    enum Step { None, Turn, Zoom, Select, Move }

    /// <summary>What holds for one battle.</summary>
    struct Context
    {
        public Island? island;

        /// <summary>Whether there is still something to teach, and whether this is the player's first battle of all.</summary>
        public bool isTeaching, isFirst;

        /// <summary>Whether the raiders wait for the lesson.</summary>
        public bool isHolding;

        /// <summary>The landing whose ship came near last.</summary>
        public Landing? landing;

        /// <summary>Seconds for which the island was seen before the fight, since it began, and for which a ship waited offshore.</summary>
        public float seen, age, held;

        /// <summary>The age at which the next hint may come, and at which one about the view may come again.</summary>
        public float silentUntil, viewRestsUntil;

        /// <summary>How often the player was shown how to turn the view, to come nearer, and to give an order.</summary>
        public int turnHints, zoomHints, orderHints;

        /// <summary>The squad that was chosen last, and the spot it held then.</summary>
        public EnglishSquad? chosen;
        public NavSpot? chosenSpot;

        /// <summary>The spot that the player is shown.</summary>
        public NavSpot? goal;

        /// <summary>How far the view has been turned and zoomed, and how it was in the last frame.</summary>
        public float turned, zoomed, yaw, width, aspect;
    }

    /// <summary>Whether somebody is there who could learn, and whether he sees the island, without fog.</summary>
    public Func<bool> hasPlayer = static () => true, hasLanded = static () => true;

    IslandGameplayManager gameplayManager = null!;
    IslandUINotificationManager notificationManager = null!;
    BattleShowInfoUI info = null!;
    TutorialHalo m_halo = null!;
    Context context;
    Step step;
    float stepAge;

    /// <summary>Whether a menu hides the present step, which comes back when it closes.</summary>
    bool isHidden;

    IslandStateTree States => gameplayManager.islandStateTree;

    bool IsCovered => UIManager.HasInstance && UIManager.Instance.topMenu is not null || gameplayManager.levelPauser.paused;

    public void OnAwake(IslandUIManager manager)
    {
        gameplayManager = manager.GameplayManager;
        notificationManager = manager.NotificationManager;
        info = manager.GetBelow<BattleShowInfoUI>(inactive: true)!;
        m_halo = gameplayManager.GetBelow<TutorialHalo>(inactive: true)!;
        States.tutorialState.Activated += () => context.isFirst = true;
        States.battleState.Activated += () => context.isTeaching = UIManager.HasInstance && hasPlayer()
            && !CinematicCamera.IsCinematicActive && Profile.campaign?.prefs.skipTutorial != true;
        gameplayManager.squadSelector.onSquadSelectionChanged += squad =>
        {
            if (squad is not null) (context.chosen, context.chosenSpot) = (squad, squad.navSpotController.NavSpot);
        };
    }

    public void OnSetup(Island island) => context = new() { island = island };

    public void OnWipe(Island island)
    {
        StopTeaching();
        context = default;
    }

    void StopTeaching()
    {
        Show(Step.None);
        HoldRaid(false);
        context.isTeaching = false;
    }

    /// <summary>Lets the raiders wait, or come again, unless somebody else keeps them away.</summary>
    void HoldRaid(bool on)
    {
        if (context.island.Alive() is not { } island || island.raidsPaused != context.isHolding) return;
        island.raidsPaused = context.isHolding = on;
    }

    protected override void OnUpdate()
    {
        if (States.battleState.IsActive)
        {
            if (context.isTeaching) Teach();
            else if (States.tutorialState.IsActive) States.tutorialState.Deactivate();
        }
        else if (context.isTeaching) StopTeaching();    // the battle is over
        else if (States.tutorialState.IsActive && !hasPlayer()) gameplayManager.EnterBattleState();
        else if (hasLanded() && !IsCovered) LookAround();
    }

    /// <summary>Lets the first fight begin when the player has seen his island, the last moment of it with its name.</summary>
    void LookAround()
    {
        var isReady = States.tutorialState.IsActive;
        context.seen = Math.Min(context.seen + Time.RealDelta, isReady ? firstSight : firstSight - opening);
        if (!isReady) return;
        WatchView();
        if (context.seen >= firstSight) gameplayManager.EnterBattleState();
    }

    void Teach()
    {
        if (!IsCovered) context.age += Time.RealDelta;
        WatchView();
        WatchRaid();
        if (!FirstSteps.AreLearnt(FirstStep.Orders)
            && context.chosen.Alive()?.navSpotController.NavSpot is { } spot && spot != context.chosenSpot) OnOrderGiven();
        var (next, device) = (IsCovered ? step : NextStep(), ChooseConfig());
        if (next != step || device != config || isHidden != IsCovered)
        {
            config = device;
            Show(next);
        }
        if (!isHidden) Guide();
        if (FirstSteps.AreLearnt(FirstStep.Orders | FirstStep.Turning | FirstStep.Nearing)) StopTeaching();
    }

    /// <summary>Notes how far the player has turned the view and come nearer, there and back, not how it moves by itself.</summary>
    void WatchView()
    {
        var (yaw, width, aspect) =
            (gameplayManager.levelCamera.Yaw, gameplayManager.levelCamera.GetViewWidth(), gameplayManager.levelCamera.Aspect);
        if (aspect != context.aspect)
        {
            context.aspect = aspect;    // the window has another shape, to which the view fits itself
            return;
        }
        if (context.width > 0 && hasLanded() && !IsCovered)
        {
            context.turned += Math.Abs(MathF.IEEERemainder(yaw - context.yaw, 360));
            context.zoomed += Math.Abs(1 - width / context.width);
        }
        (context.yaw, context.width) = (yaw, width);
        if (context.turned >= enoughTurn) FirstSteps.Learn(FirstStep.Turning);
        if (context.zoomed >= enoughZoom) FirstSteps.Learn(FirstStep.Nearing);
    }

    /// <summary>
    /// In the first battle, lets the raiders wait while the player learns to look around, and offshore until he has given an order. They
    /// come in any case.
    /// </summary>
    void WatchRaid()
    {
        if (FirstSteps.AreLearnt(FirstStep.Orders) || FirstSquad is null) States.tutorialState.Deactivate();
        var isHeld = context.landing is null
            ? context.isFirst && context.age < headStart && !FirstSteps.AreLearnt(FirstStep.Turning | FirstStep.Nearing)
            : States.tutorialState.IsActive && context.held < longestHold;
        HoldRaid(isHeld);
        if (!isHeld)
        {
            if (NextShip is { } ship && ship.Transform.Position.Flatten().Length() < context.island!.size.X / 2 + offshore)
                context.landing = ship.GetLanding();
        }
        else if (context.landing is not null && !IsCovered) context.held += Time.RealDelta;
    }

    /// <summary>The ship that lands next, or has just landed.</summary>
    Longship? NextShip
    {
        get
        {
            Longship? next = null;
            foreach (var wave in context.island!.raid.waves)
                foreach (var landing in wave.landings)
                    if (landing.ship is { IsRunning: true } ship && !(next?.TimeToLanding <= ship.TimeToLanding)) next = ship;
            return next;
        }
    }

    bool AreRaidersAshore => context.island!.enemyFaction.agents.Exists(static raider => raider.navPos.hasIsland);

    EnglishSquad? FirstSquad
    {
        get
        {
            foreach (var squad in gameplayManager.squadSelector.squads)
                if (squad is EnglishSquad { CanTakeOrders: true } first) return first;
            return null;
        }
    }

    /// <summary>Any order will do. Then the player is told once more what it is all about.</summary>
    void OnOrderGiven()
    {
        FirstSteps.Learn(FirstStep.Orders);
        States.tutorialState.Deactivate();
        notice?.GiveWay();
        Show(Step.None);
        notificationManager.Show("UI/Guide/Defend", Kind.Tutorial, defendSeconds);
        AudioEventWrapper.PostEvent(correctSound);
        context.silentUntil = context.age + defendSeconds;    // until that is read
    }

    Step NextStep()
    {
        if (context.age < context.silentUntil || AreRaidersAshore) return Step.None;
        var isChosen = gameplayManager.squadSelector.selected is not null;
        var isAwaited = context.landing is not null && context.island!.raidsPaused;
        if (!FirstSteps.AreLearnt(FirstStep.Orders) && (isChosen || context.landing is not null)
            && (isAwaited || step is Step.Select or Step.Move || context.orderHints < mostTimes))
            return isChosen ? Step.Move : Step.Select;    // also if he has chosen a squad by himself
        return isChosen ? Step.None : NextAboutTheView();
    }

    /// <summary>Shows the one that the player has seen less often. After both of them he has a rest.</summary>
    Step NextAboutTheView()
    {
        var (turning, nearing) = (FirstSteps.AreLearnt(FirstStep.Turning), FirstSteps.AreLearnt(FirstStep.Nearing));
        var quiet = NextShip is { } ship ? ship.TimeToLanding - beforeLanding : context.island!.raid.LastWaveLanded ? 0 : float.MaxValue;
        if (step is Step.Turn or Step.Zoom)
        {
            if (quiet > 0 && stepAge < viewHintShownFor && !(step == Step.Turn ? turning : nearing)) return step;
            (context.silentUntil, context.viewRestsUntil) = (context.age + breath, context.age + repeatAfter);
            return Step.None;
        }
        var next = turning || !nearing && context.zoomHints < context.turnHints ? Step.Zoom : Step.Turn;
        var times = next == Step.Turn ? context.turnHints : context.zoomHints;
        var isDue = times == 0 || context.isFirst && times < mostTimes && context.age >= context.viewRestsUntil;
        return isDue && quiet > viewHintShownFor && !(turning && nearing) ? next : Step.None;
    }
}
