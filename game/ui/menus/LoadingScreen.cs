namespace Varnhold.Skerrywar.UI;

public enum LoadingScreenState { NOT_ACTIVE = 0, BIG_LOADING = 1, BIG_LOADING_END = 2, SMALL_LOADING = 3 }

/// <summary>
/// The wait for something: covers the game with the last picture of what was there, darkened unless it is bare fog, or with just a small
/// sign. Nothing below it answers meanwhile.
/// </summary>
public sealed class LoadingScreen : UIScreen
{
    const float darkest = 0.45f;

    /// <summary>Fog that is brighter is written on with ink.</summary>
    const byte bright = 120;

    /// <summary>Number of the tips "TIP/01", "TIP/02" … in the texts, and the step from one to the next, which leads through all.</summary>
    const int tips = 26, tipStep = 7;

    /// <summary>Those of them that are true in chapters alone: a voyage has no harvest, fish soup or stars, and no second try.</summary>
    static readonly int[] chapterTips = [7, 8, 9, 18];

    /// <summary>What it is all about. It is shown to the player until he has led a squad.</summary>
    const string goal = "TIP/00";

    static int tipIndex;

    public float shadowFadeDuration = 0.5f, frontFadeDuration = 0.3f;

    /// <summary>Seconds after a change of scenes at which the old picture begins to fade, and at which it is gone.</summary>
    public Vector2 backgroundFadeWindow = new(0.15f, 0.5f);

    UIVisibilityScaleFade bigLoading = null!, smallLoading = null!;
    RawImage bgImage = null!, frontImage = null!;
    Label caption = null!, tip = null!;
    bool bigLoadingRunning;
    Routine? capturing;
    double spinnerShowTime = double.PositiveInfinity;
    LoadingScreenState state;

    public static SceneObject Build()
    {
        var menu = new LoadingScreen
        {
            bigLoading = new() { hiddenScale = 1 }, smallLoading = new(),
            bgImage = new(), frontImage = new() { Colour = Colour.White.WithAlpha(0), Texture = new(1, 2) { Name = "Fog" } },
            caption = Lettering.Name("", Lettering.button, Palette.paper),
            tip = Lettering.Plain("", colour: Palette.paper, alignment: TextAlignment.MiddleCentre),
        };
        return Screens.Open("Loading", Place.All(), menu,
            new("Area", Place.Beyond()) { new EmptyGraphic() },
            new("Big", Place.All())
            {
                menu.bigLoading, new CanvasGroup(),
                new SceneObject("Before", Place.Beyond()) { menu.bgImage },
                Caption(menu.caption),
                new SceneObject("Tip", RectTransform.At(new(0.5f, 0), new(1400, 60), new(0, 52))) { menu.tip },
                new SceneObject("After", Place.Beyond()) { menu.frontImage },
            },
            new("Small", Place.InMiddle(120, 120)) { menu.smallLoading, new CanvasGroup(), Panels.Badge(),
                LoadingSpinner.Build(Place.InMiddle(100, 100)) });
    }

    /// <summary>What is going on, on a dark ground, since anything may lie below.</summary>
    static SceneObject Caption(Label words)
    {
        const float height = 104, side = 48, aboveTheTip = 136, dots = 84;
        words.BestFit = false;
        return new("Caption", RectTransform.At(new(0.5f, 0), new(0, height), new(0, aboveTheTip)))
        {
            Panels.Badge(),
            new RowLayout { Padding = new(side, 0, 14, 0), Spacing = 20, Alignment = new(0.5f, 0.5f) },
            new SizeFitter { FitsHeight = false },
            new SceneObject("Words", new RectTransform()) { words },
            LoadingSpinner.Build(new() { SizeDelta = new(dots) }),
        };
    }

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        bigLoading.SetVisible(false, instant: true);
        smallLoading.SetVisible(false, instant: true);
        LoadingManager.Instance.Refreshed += Follow;
        LoadingManager.Instance.Failed += ApologiseFor;
        MessageBoxManagerUIMenu.instance.opened += LoadingManager.Instance.Refresh;
        MessageBoxManagerUIMenu.instance.closed += LoadingManager.Instance.Refresh;
    }

    protected override void OnDestroy()
    {
        if (!LoadingManager.HasInstance) return;
        LoadingManager.Instance.Refreshed -= Follow;
        LoadingManager.Instance.Failed -= ApologiseFor;
    }

    static bool isAtTitle => TitleMenu.hasInstance && TitleMenu.instance.isInFront;

    void Follow(LoadingRequest? request)
    {
        // Nobody waits at the title, whatever gets ready behind it, nor while there is a question to answer.
        if (request is null || isAtTitle || MessageBoxManagerUIMenu.instance.isOpen)
        {
            SetActive(false);
            return;
        }
        SetActive(true);
        ShowLoading(request.reason, request.args);
    }

    /// <summary>Says what went wrong and lets the game go on where it can: on the chart, where the player sets off once more.</summary>
    static void ApologiseFor(LoadingReason reason) =>
        MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.ONE, "UI/COMMON/ERROR", () =>
        {
            if (reason == LoadingReason.CHANGE_SCENE && !isAtTitle) Stack.Instance.campaignState.Restart();
        });

    public LoadingScreenState GetState() => state;

    void SetState(LoadingScreenState value)
    {
        state = value;
        UIManager.Instance.isCovered = value != LoadingScreenState.NOT_ACTIVE;
    }

    public void SetActive(bool active)
    {
        LoggerHelper.Info($"LoadingScreen SetActive {active}");
        switch (state)
        {
            case LoadingScreenState.NOT_ACTIVE when active:
                Object.SiblingIndex = int.MaxValue;
                visibility.SetVisible(true, instant: false);
                break;
            case LoadingScreenState.BIG_LOADING when !active && bgImage.Texture is null:    // nothing was shown yet
                EndBigLoading();
                break;
            case LoadingScreenState.BIG_LOADING when !active:
                bigLoadingRunning = false;
                SetState(LoadingScreenState.BIG_LOADING_END);
                StartRoutine(FadeOutBigLoading());
                break;
            case LoadingScreenState.SMALL_LOADING when !active:
                smallLoading.SetVisible(false, instant: false);
                End();
                break;
        }
    }

    /// <param name="args">Values for the reason. They may begin with the seconds after which the player is shown that he waits.</param>
    public void ShowLoading(LoadingReason kind, IReadOnlyList<object> args)
    {
        var delay = args is [float seconds, ..] ? seconds : 0;
        if (kind == LoadingReason.CHANGE_SCENE)
        {
            caption.words = LoadingManager.Instance.caption;
            ShowWords(true);
            if (state is LoadingScreenState.NOT_ACTIVE or LoadingScreenState.SMALL_LOADING) BeginBigLoading(delay);
            else if (state == LoadingScreenState.BIG_LOADING_END)
            {
                SetState(LoadingScreenState.BIG_LOADING);
                bigLoadingRunning = true;
            }
            return;
        }
        if (state == LoadingScreenState.BIG_LOADING)
        {
            SetActive(false);    // the new scene can be seen already. The small sign follows when the picture before it has faded
            if (state == LoadingScreenState.BIG_LOADING_END) return;
            SetActive(true);
        }
        if (state == LoadingScreenState.BIG_LOADING_END)
        {
            EndBigLoading();    // otherwise its picture would cover all later waits
            SetActive(true);
        }
        spinnerShowTime = Math.Min(spinnerShowTime, Time.RealNow + delay);
        if (state != LoadingScreenState.NOT_ACTIVE) return;
        SetState(LoadingScreenState.SMALL_LOADING);
        StartRoutine(RunSpinner());
    }

    void ShowWords(bool on) => caption.Object.Parent!.Active = tip.Object.Active = on;

    void BeginBigLoading(float delay)
    {
        if (FirstSteps.AreLearnt(FirstStep.Orders))
        {
            while (Profile.campaign is { isVoyage: true } && chapterTips.Contains(tipIndex + 1)) TurnTip();
            tip.words = $"TIP/{tipIndex + 1:00}";
            TurnTip();
        }
        else tip.words = FirstWords.isTelling ? "" : goal;
        smallLoading.SetVisible(false, instant: false);
        SetState(LoadingScreenState.BIG_LOADING);
        bigLoadingRunning = true;
        capturing = StartRoutine(CaptureScreen(delay));
    }

    static void TurnTip() => tipIndex = (tipIndex + tipStep) % tips;

    IEnumerator CaptureScreen(float delay)
    {
        for (var showTime = Time.RealNow + delay; Time.RealNow < showTime;) yield return null;
        yield return Wait.EndOfFrame;
        frontImage.Colour = frontImage.Colour.WithAlpha(0);
        bgImage.Colour = Colour.White;
        var before = bgImage.Texture = Screen.IsOpen ? Screen.Capture() : Texture.White;
        Mirror.TurnBack(bgImage);
        var isFog = FogVeil.HasInstance && FogVeil.Instance.isClosed;
        tip.Colour = isFog && before[before.Width / 2, before.Height / 12].G > bright ? Palette.ink : Palette.paper;
        bigLoading.SetVisible(true, instant: true);    // the picture shows what was there anyway, so it needs no fading
        for (var t = 0f; bigLoadingRunning && t < shadowFadeDuration; t += Time.RealDelta)
        {
            SetShadow(isFog ? 0 : t / shadowFadeDuration);
            yield return null;
        }
    }

    protected override void OnLateUpdate()
    {
        if (bgImage.Texture is { } before) bgImage.UvArea = bgImage.RectTransform.GetUvOnScreen(before.Size);
    }

    void SetShadow(float intensity) => bgImage.RendererColour = Colour.Lerp(Colour.White, new(darkest, darkest, darkest, 1), intensity);

    IEnumerator FadeOutBigLoading()
    {
        yield return null;
        if (state != LoadingScreenState.BIG_LOADING_END) yield break;
        MatchFog();
        var (from, to) = (backgroundFadeWindow.X, backgroundFadeWindow.Y);
        for (var t = 0f; (t < frontFadeDuration || t < to) && !bigLoadingRunning; t += Time.RealDelta)
        {
            if (t < frontFadeDuration) frontImage.Colour = frontImage.Colour.WithAlpha(t / frontFadeDuration);
            if (t >= from && t < to) bgImage.Colour = Colour.White.WithAlpha((to - t) / (to - from));
            yield return null;
        }
        if (state != LoadingScreenState.BIG_LOADING_END) yield break;
        EndBigLoading();
        LoadingManager.Instance.Refresh();
    }

    /// <summary>Gives what covers the old picture the colours of the fog that is seen next, so that nothing flashes at night.</summary>
    void MatchFog()
    {
        var (fog, hour) = (frontImage.Texture!, Shader.Globals);
        (fog[0, 0], fog[0, 1]) = (hour.GetColour("_FogColor"), hour.GetColour("_FogTop"));
        fog.Changed();
    }

    void EndBigLoading()
    {
        capturing?.Stop();
        ShowWords(false);    // or they show through once more while all fades
        bigLoading.SetVisible(false, instant: false);
        bgImage.Texture = null;
        End();
    }

    void End()
    {
        SetState(LoadingScreenState.NOT_ACTIVE);
        spinnerShowTime = double.PositiveInfinity;
        visibility.SetVisible(false, instant: false);
    }

    IEnumerator RunSpinner()
    {
        while (Time.RealNow < spinnerShowTime)
        {
            if (state != LoadingScreenState.SMALL_LOADING) yield break;
            yield return null;
        }
        smallLoading.SetVisible(true, instant: false);
    }

    protected override void OnDisable()
    {
        bigLoading.SetVisible(false, instant: false);
        smallLoading.SetVisible(false, instant: false);
    }
}
