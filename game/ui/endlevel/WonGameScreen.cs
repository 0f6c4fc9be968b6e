namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The end of the game, after the last island of a voyage or of all chapters: the colours go, a card says that the sea is quiet, and then
/// the names of those who made the game rise beside the island, for as long as the player likes.
/// </summary>
public sealed class WonGameScreen : UIMenu, IslandUIManager.IAwake, IslandGameplayManager.IWipeIsland
{
    /// <summary>Seconds in which the picture turns black, and for which it stays so.</summary>
    const float fadeTime = 2.5f, postFadeDelay = 0.5f;

    const float firstPause = 0.6f, beforeUnlock = 0.2f, patience = 10;

    /// <summary>How much colour is left of all that one sees: a quiet evening, and no defeat.</summary>
    const float quiet = 0.4f;

    /// <summary>Degrees by which the view turns in a second while the names rise, until the player turns it himself.</summary>
    const float turning = 2.5f;

    /// <summary>How far above the middle of the screen the cards lie, so that one sees island and heroes below them.</summary>
    const float cardHeight = 330;

    /// <summary>Share of the height that is kept free around the island.</summary>
    const float margin = 0.15f;

    const float rollWidth = 760;

    static readonly AnimatorPlan telling = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Tell", new Clip(3.4f)
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.9f), (0.3f, 1.01f), (0.4f, 1)))
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.9f), (0.3f, 1.01f), (0.4f, 1)))
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.3f, 1), (3, 1), (3.4f, 0)))),
        },
    };

    /// <summary>How the island moves into its part of the screen, and fills the whole again.</summary>
    static readonly LerpTowards viewfinderInAnim = new(1, 0.02f), viewfinderOutAnim = new(2, 0.03f);

    readonly AudioEventReference winMusic = "Mus/GameWin", veryHardUnlockSound = "UI/InGame/UnlockVeryHard";

    /// <summary>The part of the screen that the island has beside the names.</summary>
    readonly RectTransform islandView = Place.Between(rollWidth, 0);

    readonly AgentStateRoot root = new(4);
    readonly RawImage dim = new() { Colour = Colour.Black };
    State winState = null!;
    IslandUIManager uiManager = null!;
    SceneObject congratulationsCard = null!, veryHardUnlock = null!, credits = null!;
    CreditsRoll roll = null!;
    UIClickable continueButton = null!, replayButton = null!;
    IUIVisibility buttonContainerVisibility = null!;
    FadeState grayState = null!;
    LevelNode level = null!;
    bool unlocksVeryHard;

    IslandGameplayManager manager => uiManager.GameplayManager;

    /// <param name="won">On from here until the island is left.</param>
    public static SceneObject Build(State won)
    {
        var menu = new WonGameScreen { _wantsBackButton = false, _androidBackButton = false, leavesView = true, winState = won };
        menu.congratulationsCard = Card("Congratulations", "RESULT/WON", Lettering.title, new(1300, 240));
        menu.veryHardUnlock = Card("Very hard", "RESULT/VERY_HARD_OPEN", Lettering.islandName, new(900, 170));
        menu.credits = new("Credits", new RectTransform
        {
            AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = new(0, 0.5f), SizeDelta = new(rollWidth, 0),
        })
        {
            new UIVisibilityScaleFade { hiddenScale = 1 }, new CanvasGroup(),
            new SceneObject("Paper", Place.Within(-400, -400, 0, -400)) { new RawImage { Colour = Palette.paper.WithAlpha(0.86f) } },
            CreditsRoll.Build(rollWidth - 80, out menu.roll),
        };
        menu.roll.finished = menu.OnCreditsFinished;
        SceneObject on = Controls.Button("Continue", new() { SizeDelta = new(420, 128) }, "UI/COMMON/CONTINUE",
            menu.HandleContinueButton, leads: true, size: Lettering.mainButton),
            again = Controls.Button("Replay", new() { SizeDelta = new(420, 128) }, "RESULT/ONCE_MORE", menu.HandleReplayButton,
                size: Lettering.mainButton);
        (menu.continueButton, menu.replayButton) = (on.Get<UIClickable>()!, again.Get<UIClickable>()!);
        var visibility = new UIVisibilityScaleFade();
        menu.buttonContainerVisibility = visibility;
        return new("Won game", Place.All())
        {
            menu, new ShaderConstantsOverride
            {
                modifiers =
                [
                    new() { shaderId = "_Saturation", multiply = quiet, sortOrder = 1 },
                    new() { shaderId = "_Faded", multiply = 0, add = 1 - quiet },
                ],
            },
            new SceneObject("Island", menu.islandView), menu.credits, menu.congratulationsCard, menu.veryHardUnlock,
            new SceneObject("Buttons", Place.AtBottomRight(48, 48, 900, 128))
            {
                visibility, new CanvasGroup(), new RowLayout { Spacing = 32, Alignment = new(1, 0.5f) }, again, on,
            },
            new SceneObject("Dim", Place.Beyond()) { menu.dim },
        };
    }

    static SceneObject Card(string name, Words words, float size, Vector2 room) =>
        new(name, new RectTransform { SizeDelta = room, AnchoredPosition = new(0, cardHeight) })
    {
        new Animator(telling) { InRealTime = true }, new CanvasGroup(), Panels.Sheet(Panels.cardRadius),
        new SceneObject("Words", Place.All(60)) { Lettering.Name(words, size) },
    };

    public void OnAwake(IslandUIManager manager)
    {
        uiManager = manager;
        var colours = Get<ShaderConstantsOverride>()!;
        grayState = new("Gray", root.rootState);
        grayState.Bind(null, amount => colours.weight = amount);
        Object.Active = false;
    }

    /// <summary>Opens over the island that was held last.</summary>
    public void OpenWithIsland(Island island)
    {
        level = island.levelNode;
        var save = level.campaign!.save;
        manager.levelLeaver.KeepResult();    // whoever closes the game now has won all the same
        unlocksVeryHard = save.prefs.difficulty == CampaignDifficulty.Hard && Profile.GetCompletionCount(CampaignDifficulty.Hard) == 1;
        winState.Activate();
        AudioEventWrapper.PostEvent(winMusic);
        congratulationsCard.Active = veryHardUnlock.Active = dim.Object.Active = false;
        credits.Get<IUIVisibility>()!.SetVisible(false, instant: true);
        buttonContainerVisibility.SetVisible(false, instant: true);
        replayButton.Object.Active = save.prefs.allowReplays;
        Object.Active = true;
        base.OpenMenu();
        StartRoutine(WinSequence());
    }

    /// <summary>The screen needs an island: see <see cref="OpenWithIsland"/>.</summary>
    public override void OpenMenu() => throw new InvalidOperationException("calling WonGameScreen with no parameter!");

    /// <summary>Keys and gamepads begin at the button that leads on.</summary>
    protected override IUINavigable? GetDefaultFocus() =>
        focus is null && continueButton.navigable is { isNavigable: true } way ? way : base.GetDefaultFocus();

    IEnumerator WinSequence()
    {
        manager.levelCamera.FrameIsland(0, margin);
        grayState.Activate();
        yield return Wait.RealSeconds(firstPause);
        yield return Tell(congratulationsCard);
        if (unlocksVeryHard)
        {
            yield return Wait.RealSeconds(beforeUnlock);
            AudioEventWrapper.PostEvent(veryHardUnlockSound);
            yield return Tell(veryHardUnlock);
        }
        grayState.Deactivate();
        manager.levelCamera.ReleaseHeight();
        manager.levelCamera.Get<CameraZoomer>()!.zoomLocked = false;
        credits.Get<IUIVisibility>()!.SetVisible(true, instant: false);
        roll.PlayCredits(start: 0.3f);
        uiManager.IslandViewfinder.PushView(islandView, viewfinderInAnim);
        buttonContainerVisibility.SetVisible(true, instant: false);
        Settle();    // players who hurry the cards press any button
        if (InputHelpers.IsControllerType(ControllerKind.Joystick)) SelectDefaultFocus();
        var (view, yaw) = (manager.levelCamera, manager.levelCamera.Yaw);
        while (view.Yaw == yaw)
        {
            view.YawBy(turning * Time.RealDelta);
            yaw = view.Yaw;
            yield return null;
        }
    }

    static IEnumerator Tell(SceneObject card)
    {
        card.Active = true;
        yield return null;
        yield return card.Get<Animator>()!.UntilFinished(patience);
        card.Active = false;
    }

    /// <summary>Gives the island the whole screen again.</summary>
    void OnCreditsFinished()
    {
        credits.Get<IUIVisibility>()!.SetVisible(false, instant: false);
        uiManager.IslandViewfinder.PopView(islandView, viewfinderOutAnim);
    }

    void HandleContinueButton()
    {
        UiSounds.Post(UiSounds.exitLevel);
        StartRoutine(LeaveSequence());
    }

    IEnumerator LeaveSequence()
    {
        buttonContainerVisibility.SetVisible(false, instant: false);
        credits.Get<IUIVisibility>()!.SetVisible(false, instant: false);
        if (level.campaign!.isChapter) AudioEventWrapper.PostEvent(winMusic, action: AudioAction.Stop);    // the chart has its own
        dim.Object.Active = true;
        for (var amount = 0f; amount < 1; amount += Time.RealDelta / fadeTime)
        {
            dim.Colour = Colour.Black.WithAlpha(amount);
            yield return null;
        }
        dim.Colour = Colour.Black;
        yield return EndOfLevelUIRoot.RefreshFigures(level, memorial: false);
        yield return Wait.RealSeconds(postFadeDelay);
        manager.levelLeaver.ContinueAfterLevel();
    }

    void HandleReplayButton()
    {
        AudioEventWrapper.PostEvent(winMusic, action: AudioAction.Stop);
        manager.levelLeaver.RestartLevel();
    }

    public void OnWipe(Island island)
    {
        if (isOpen) CloseMenu();
    }

    public override void CloseMenu()
    {
        StopRoutines();
        grayState.Deactivate();
        grayState.Snap();
        winState.Deactivate();
        Object.Active = false;
        base.CloseMenu();
    }

    protected override void OnUpdate() => root.UpdateStates();

    protected override void OnDestroy() => root.Clear();
}
