namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Decides in which part of the screen the island is shown. A menu that leaves room for it asks for that part, and the view moves there
/// softly.
/// </summary>
public sealed class IslandViewfinder : Singleton<IslandViewfinder>,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    static readonly LerpTowards usualPace = new(8, 0.25f);

    /// <summary>The whole screen, which the island has while no menu asks for a part of it.</summary>
    public RectTransform defaultTransform = null!;

    /// <summary>The parts that menus ask for, the newest last.</summary>
    readonly List<RectTransform> viewStack = new(4);

    readonly AgentStateRoot stateRoot = new(4);
    LevelCamera? levelCamera;
    FloatTargetAnimator viewAnim = null!;
    Rect startRect = new(0, 0, 1, 1);
    float progress = 1;

    public void OnAwake(IslandGameplayManager manager)
    {
        levelCamera = manager.levelCamera;
        viewAnim = new(() => progress, Show, stateRoot.rootState, usualPace);
        viewStack.Add(defaultTransform);
    }

    public void OnSetup(Island island) => ResetView();

    public void OnWipe(Island island) => ResetView();

    /// <param name="pace">How the view moves there, if not as usual.</param>
    public void PushView(RectTransform view, LerpTowards? pace = null)
    {
        if (viewStack.Contains(view)) return;
        viewStack.Add(view);
        BeginTransition(pace);
    }

    /// <param name="pace">How the view moves back, if not as usual.</param>
    public void PopView(RectTransform view, LerpTowards? pace = null)
    {
        var isShown = viewStack[^1] == view;
        if (viewStack.Remove(view) && isShown) BeginTransition(pace);
    }

    void BeginTransition(LerpTowards? pace)
    {
        viewAnim.SetFuncs(pace ?? usualPace);
        startRect = levelCamera!.ScreenRect;
        viewAnim.Target = 1;
        viewAnim.ApplyValue(0);
    }

    void ResetView()
    {
        viewStack.RemoveRange(1, viewStack.Count - 1);
        viewAnim.Target = 1;
        viewAnim.Complete();
    }

    /// <summary>
    /// Shows the island in its part of the screen. Only the part's width counts, since the island has the whole height, but for tall
    /// screens.
    /// </summary>
    void Show(float value)
    {
        progress = value;
        var (whole, part) = (defaultTransform.GetWorldRect(), viewStack[^1].GetWorldRect());
        var width = Math.Max(whole.Width, 1);
        var left = Maths.Lerp(startRect.Min.X, (part.Min.X - whole.Min.X) / width, value);
        var right = Maths.Lerp(startRect.Max.X, (part.Max.X - whole.Min.X) / width, value);
        var (low, high) = TallPlace.isNeeded ? (part.Min.Y / whole.Height, part.Max.Y / whole.Height) : (0, 1);
        var (bottom, top) = (Maths.Lerp(startRect.Min.Y, low, value), Maths.Lerp(startRect.Max.Y, high, value));
        levelCamera!.SetScreenRect(new(left, bottom, right - left, top - bottom));
    }

    protected override void OnUpdate()
    {
        stateRoot.UpdateStates();
        if (!viewAnim.State.isActive) Show(1);    // the window may have another size
    }

    protected override void OnDestroy() => stateRoot.Clear();
}
