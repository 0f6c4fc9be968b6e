namespace Varnhold.Skerrywar.UI;

/// <summary>Says over the chart that a campaign has ended, and why. Its parts come and go one by one.</summary>
public sealed class CampaignMapGameOverHeader : Component
{
    const float height = 420;

    /// <summary>Dark enough for small letters over the islands.</summary>
    const float darkness = 0.84f;

    static readonly LerpTowards visibilityAnims = new(5, 0.2f), gameOverAnims = new(5, 2), dimAnims = new(0.75f, 0.15f),
        reasonAnims = new(5, 0.2f);

    // Set by the scene

    public SceneObject root = null!, title = null!, victory = null!, gameOver = null!, reason = null!;
    public CanvasGroup dim = null!;
    public SceneObject continueButton = null!, checkpointButton = null!;

    readonly AgentStateRoot rootState = new(4);
    FadeState visibleState = null!, dimState = null!, reasonState = null!, continueState = null!, checkpointState = null!;

    /// <param name="leave">Done when the player has read it all.</param>
    /// <param name="goBack">Done when he wants to go on from the last harbour.</param>
    public static SceneObject Build(Action leave, Action goBack)
    {
        var header = new CampaignMapGameOverHeader
        {
            dim = new(),
            victory = Line("Victory", "GAME_OVER/WON", Palette.ink), gameOver = Line("Game over", "GAME_OVER/LOST", Palette.paper),
            reason = new("Reason", Place.AcrossTop(200, 230, 90)) { new CanvasGroup(), Lettering.Name(default, 50, Palette.paper) },
            continueButton = Button("Leave", Place.AtBottomRight(96, 72, 440, 112), "GAME_OVER/LEAVE", leave, leads: true),
            checkpointButton = Button("Harbour", Place.AtBottom(96, 72, 640, 112), "GAME_OVER/HARBOUR", goBack, leads: false),
        };
        header.title = new("Title", Place.AcrossTop(100, 70, 150)) { header.victory, header.gameOver };
        header.root = new("Band", Place.AcrossTop(0, 0, height)) { header.title, header.reason };
        return new("Header", Place.All())
        {
            header, new SceneObject("Dim", Place.Beyond()) { header.dim, new RawImage { Colour = Palette.ink.WithAlpha(darkness) } },
            header.root, header.continueButton, header.checkpointButton,
        };
    }

    static SceneObject Line(string name, Words words, Colour colour) =>
        new(name, Place.All()) { Lettering.Name(words, Lettering.title, colour) };

    static SceneObject Button(string name, RectTransform place, Words words, Action press, bool leads) =>
        new(name, Place.All()) { new CanvasGroup(), Controls.Button("Button", place, words, press, leads, size: 50) };

    public void Setup()
    {
        visibleState = new("Visible", rootState.rootState, funcs: visibilityAnims);
        visibleState.Bind(on => root.Active = on, amount =>
        {
            Slide(root, Math.Min(amount * 1.025f, 1));
            Slide(title, amount);
        });
        dimState = New("Dim", dim, dimAnims);
        reasonState = new("Reason", rootState.rootState, funcs: reasonAnims);
        reasonState.Bind(null, amount =>
        {
            reason.Get<CanvasGroup>()!.Alpha = amount * 3;
            Slide(reason, 2 - amount);
        });
        continueState = New("Continue", continueButton.Get<CanvasGroup>()!, LerpTowards.standard);
        checkpointState = New("Checkpoint", checkpointButton.Get<CanvasGroup>()!, LerpTowards.standard);
        SetRootActive(false);

        FadeState New(string name, CanvasGroup group, LerpTowards funcs)
        {
            var state = new FadeState(name, rootState.rootState, funcs: funcs);
            state.BindCanvasGroup(group);
            return state;
        }

        static void Slide(SceneObject part, float pivot)
        {
            var place = (RectTransform)part.Transform;
            place.Pivot = place.Pivot with { Y = pivot };
        }
    }

    protected override void OnUpdate() => rootState.UpdateStates();

    public void SetRootActive(bool active)
    {
        if (!active)
            foreach (var state in (FadeState[])[visibleState, dimState, reasonState, continueState, checkpointState])
                SetStateActive(state, false, instant: true);
        Object.Active = active;
    }

    public void SetReason(GameOverReason why)
    {
        (victory.Active, gameOver.Active) = (why == GameOverReason.Won, why != GameOverReason.Won);
        visibleState.FadeAnimator.SetFuncs(why == GameOverReason.Won ? visibilityAnims : gameOverAnims);
        if (why != GameOverReason.Won) reason.Get<Label>()!.words = ReasonTerm(why);
    }

    public static string ReasonTerm(GameOverReason reason) => reason switch
    {
        GameOverReason.AllDead => "GAME_OVER/REASON/NO_COMMANDERS",
        GameOverReason.VikingFrontier => "GAME_OVER/REASON/VIKING_FRONTIER",
        GameOverReason.NoLevels => "GAME_OVER/REASON/NO_LEVELS",
        _ => throw new NotImplementedException($"unknown game over reason {reason}"),
    };

    public void ShowHeader(bool visible, bool instant) => SetStateActive(visibleState, visible, instant);

    public void ShowDim(bool visible, bool instant) => SetStateActive(dimState, visible, instant);

    public void ShowReason(bool visible, bool instant) => SetStateActive(reasonState, visible, instant);

    public void ShowButtons(bool leave, bool checkpoint, bool instant)
    {
        SetStateActive(continueState, leave, instant);
        SetStateActive(checkpointState, checkpoint, instant);
        // The lamp's colour is on the answer that loses nothing
        continueButton.GetBelow<ControlLook>(inactive: true)!.leads = !checkpoint;
        checkpointButton.GetBelow<ControlLook>(inactive: true)!.leads = checkpoint;
    }

    static void SetStateActive(FadeState state, bool active, bool instant)
    {
        state.SetActive(active);
        if (instant) state.Snap();
    }
}
