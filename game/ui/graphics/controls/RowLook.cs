namespace Varnhold.Skerrywar.UI;

/// <summary>The look of a line in a list, which lies flat and is only lit.</summary>
public sealed class RowLook : Look
{
    readonly AgentStateRoot motions = new(1);
    readonly TargetAnimator<Colour> lighting;

    public RoundedBox ground = null!;

    /// <summary>Lies so far inside the line that the focus goes around within it: lists cut off what lies beside.</summary>
    readonly RoundedBox frame = new() { Radius = 2, Colour = Colour.Clear, CatchesPointer = false };

    protected override RoundedBox outline => frame;

    public Text words = null!;

    /// <summary>Content of the line, which pales while it can't be used.</summary>
    public CanvasGroup content = null!;

    public RowLook() => lighting = new("Light", () => ground.Colour, c => ground.Colour = c, motions.rootState, LerpTowardsColor.standard);

    public override ControlState state
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Show();
            if (value == ControlState.Pressed) lighting.Complete();
        }
    }

    Colour Light => state switch
    {
        ControlState.Hover => Palette.glow.WithAlpha(0.2f),
        ControlState.Focus => Palette.glow.WithAlpha(0.35f),
        ControlState.Chosen => Palette.glow.WithAlpha(0.55f),
        ControlState.Pressed => Palette.shadedPaper,
        _ => Palette.glow.WithAlpha(0),
    };

    void Show()
    {
        lighting.Target = Light;
        words.Weight = state == ControlState.Chosen ? FontWeight.Bold : FontWeight.SemiBold;
        content.Alpha = state == ControlState.Closed ? 0.35f : 1;
    }

    protected override void OnCreate()
    {
        Object.Add(new SceneObject("Frame", Place.All(16)) { frame, new LayoutElement { IsIgnored = true } });
        base.OnCreate();
    }

    public override void Dip() => lighting.ApplyAndPlay(Palette.shadedPaper);

    protected override void OnEnable()
    {
        Show();
        lighting.Complete();
    }

    protected override void OnUpdate() => motions.UpdateStates();
}
