namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Asks beside a spot what the chosen squad is to do there: go, change places with the squad that holds it, or choose that squad instead.
/// </summary>
public sealed class TouchMoveConfirmer : Component, IslandUIManager.IAwake
{
    /// <summary>Degrees that the view has to turn in a frame to move the question right over the spot.</summary>
    const float fullTurn = 20;

    static readonly AudioEventReference placeSound = "UI/InGame/UnitMarkPlace";

    // Set by the scene

    public SceneObject moveButton = null!, selectButton = null!, swapButton = null!;

    /// <summary>Parts that show the colours of the squads that they are about.</summary>
    public Graphic moveGraphic = null!, selectGraphic = null!, swapGraphic = null!;

    /// <summary>The mark that shines on the ground while the question is open.</summary>
    public TargetNavSpot navSpotPrefab = null!;

    readonly WeakRef<EnglishSquad> movingSquad = new(), holder = new();
    readonly WeakRef<NavSpot> spot = new();
    IslandGameplayManager gameplay = null!;
    IUIVisibility visibility = null!;
    State confirmState = null!;
    TargetNavSpot? highlight;
    Vector3 anchor;
    float lastYaw;

    public EnglishSquad? squadToMove => movingSquad.Target;

    public NavSpot? targetSpot => spot.Target;

    public static SceneObject Build(TargetNavSpot mark)
    {
        const float tip = 30, above = 56, height = 136;
        var confirmer = new TouchMoveConfirmer { navSpotPrefab = mark };
        (confirmer.moveButton, confirmer.moveGraphic) = Choice("Move", "arrow", confirmer.DoMove);
        (confirmer.swapButton, confirmer.swapGraphic) = Choice("Swap", "swap", confirmer.DoSwap);
        (confirmer.selectButton, confirmer.selectGraphic) = Choice("Select", "person", confirmer.DoSelect);
        confirmer.moveButton.Child("Face/Content/arrow")!.Transform.LocalEuler = new(0, 0, 90);    // the arrow points down to the spot
        return new("Touch confirmation", new RectTransform { SizeDelta = Vector2.Zero })
        {
            confirmer, new UIVisibilityScaleFade(), new CanvasGroup(),
            new SceneObject("Tip", new RectTransform { SizeDelta = new(tip), AnchoredPosition = new(0, above), LocalEuler = new(0, 0, 45) })
            {
                new RoundedBox { Colour = Palette.ink, CatchesPointer = false },
            },
            new SceneObject("Choices", new RectTransform
            {
                Pivot = new(0.5f, 0), AnchoredPosition = new(0, above), SizeDelta = new(0, height),
            })
            {
                new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.ink },
                new RowLayout { Padding = new(20, 0, 20, 0), Spacing = 20, Alignment = new(0.5f, 0.55f) },
                new SizeFitter { FitsHeight = false },
                confirmer.moveButton, confirmer.swapButton, confirmer.selectButton,
            },
        };
    }

    static (SceneObject button, Graphic cloth) Choice(string name, string mark, Action press)
    {
        const float size = 96, inset = 12;
        var button = Controls.Disc(name, new() { SizeDelta = new(size) }, mark, press).WithoutFocus();
        var cloth = new RoundedBox { Radius = RoundedBox.Round, CatchesPointer = false };
        var ground = new SceneObject("Cloth", Place.All(inset)) { cloth };
        button.Child("Face/Content")!.Add(ground);
        ground.SiblingIndex = 0;
        return (button, cloth);
    }

    public void OnAwake(IslandUIManager manager)
    {
        gameplay = manager.GameplayManager;
        visibility = Get<IUIVisibility>()!;
        visibility.SetVisible(false, instant: true);
        confirmState = gameplay.islandStateTree.confirmState;
        confirmState.Deactivated += () =>
        {
            visibility.SetVisible(false, instant: false);
            SetHighlight(null);
        };
        gameplay.squadSelector.onSquadSelectionChanged += OnSelected;
        gameplay.GetBelow<Navigator>(inactive: true)!.held += Show;
    }

    /// <param name="tapPoint">Where the finger was, which is where the question opens.</param>
    public void Show(EnglishSquad squad, NavSpot spot, Vector3 tapPoint)
    {
        (movingSquad.Target, this.spot.Target, anchor, lastYaw) = (squad, spot, tapPoint, LevelCamera.Instance.Yaw);
        moveGraphic.Colour = ColourOf(squad);
        ShowHolder(Holder);
        ConfirmButton.SetCurrent(this);
        confirmState.Activate();
        SetHighlight(spot);
        Follow();
        visibility.SetVisible(true, instant: false);
        AudioEventWrapper.PostEvent(placeSound);
    }

    static Colour ColourOf(EnglishSquad squad) => squad.hero?.color ?? Palette.shadedPaper;

    EnglishSquad? Holder => targetSpot?.GetController()?.Squad;

    void SetHighlight(NavSpot? target)
    {
        highlight.Alive()?.SetVisible(false);
        highlight = null;
        if (target is null) return;
        highlight = gameplay.navSpotPoolManager.GetPool(navSpotPrefab).Get();
        highlight.Setup(target);
        highlight.SetVisible(true);
    }

    /// <summary>Closes the question when another squad is chosen.</summary>
    void OnSelected(EnglishSquad? selected)
    {
        if (selected is not null && selected == squadToMove) return;
        (movingSquad.Target, spot.Target) = (null, null);
        confirmState.Deactivate();
    }

    public void DoMove()
    {
        if (squadToMove is { } squad && targetSpot is { } target) SquadOrders.OrderMove(squad, target);
    }

    public void DoSwap()
    {
        if (squadToMove is { } squad && targetSpot?.GetController() is { } other) SquadOrders.SwapSquads(squad, other);
    }

    public void DoSelect()
    {
        if (Holder is { } squad) gameplay.squadSelector.SelectSquad(squad, playSound: false);
        confirmState.Deactivate();
    }

    protected override void OnLateUpdate()
    {
        if (!confirmState.IsActive) return;
        if (ConfirmButton.Current != this || targetSpot is null) confirmState.Deactivate();
        else Follow();
    }

    /// <summary>Keeps the question where the finger was, and moves it to the spot as the view turns.</summary>
    void Follow()
    {
        var yaw = LevelCamera.Instance.Yaw;
        var turn = Math.Abs(Maths.DeltaAngle(lastYaw, yaw));
        lastYaw = yaw;
        anchor = Maths.Lerp(anchor, targetSpot!.Transform.Position, Math.Min(turn / fullTurn, 1));
        ((RectTransform)Transform).StandOver(anchor, default);
        if (Holder != holder.Target) ShowHolder(Holder);
        selectButton.Active = Holder is { CanTakeOrders: true };    // a squad that has lost its hero can make room, but not be chosen
    }

    void ShowHolder(EnglishSquad? squad)
    {
        holder.Target = squad;
        swapButton.Active = squad is not null;
        if (squad is not null) selectGraphic.Colour = swapGraphic.Colour = ColourOf(squad);
    }

    protected override void OnDestroy()
    {
        if (gameplay.Alive() is { } manager) manager.squadSelector.onSquadSelectionChanged -= OnSelected;
    }
}
