using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>The look of a control that stands out of the paper: a face that rises, sinks, glows and shakes on its ink edge.</summary>
public sealed class ControlLook : Look, IReadable
{
    /// <summary>Width of the lamp-coloured ring of a chosen control.</summary>
    public const float ring = 16;

    /// <summary>How far the face sinks onto its edge, and rises under the pointer.</summary>
    const float sink = 6, rise = 3;

    const float glowReach = 16, glowBlur = 10, breath = 1.2f, faintestBreath = 0.85f;
    const float closedPaper = 0.5f, closedLine = 0.25f, closedInk = 0.35f;
    const float shakeReach = 8, shakes = 2;

    // Effects that last a fixed time run straight from 1 to 0 in it.
    static readonly LerpTowards fade = new(0, 1 / 0.1f), pop = new(0, 1 / 0.18f), shake = new(0, 1 / 0.2f), flash = new(0, 1 / 0.25f);

    readonly AgentStateRoot motions = new(4);
    readonly FloatTargetAnimator lifting, glowing, popping, shaking, flashing;
    readonly TargetAnimator<Vector2> nudging;
    float lift, glow, popLeft, shakeLeft, flashLeft;
    Vector2 aside;
    bool hasMoved;

    /// <summary>
    /// The face, which moves and changes its colour. It hangs in the control by all its corners; all that is on it hangs below it.
    /// </summary>
    public RoundedBox face = null!;

    protected override RoundedBox outline => face;

    public Relief relief = Relief.control;

    /// <summary>Whether the face has the colour of the lamp instead of paper, as the one button has that leads on.</summary>
    public bool leads
    {
        get;
        set
        {
            field = value;
            if (face is not null) Show();
        }
    }

    /// <summary>Words or picture on the face, which pale while the control can't be used.</summary>
    public CanvasGroup? content;

    /// <summary>How much of the ring lies outside the rim at rest, where there is room.</summary>
    public float ringOutside = 10;

    /// <summary>The paper inside the ring of a chosen control whose content doesn't fill it.</summary>
    public RoundedBox? plate;

    /// <summary>Name of the chosen control, above it.</summary>
    public SceneObject? tag;

    /// <summary>Covers as much of the face as is left of the time to wait.</summary>
    public RoundedBox? wedge;

    public Text? seconds;

    public ControlLook()
    {
        lifting = Motion("Lift", () => lift, v => lift = v, LerpTowards.standard);
        glowing = Motion("Glow", () => glow, v => glow = v, fade);
        popping = Motion("Pop", () => popLeft, v => popLeft = v, pop);
        shaking = Motion("Shake", () => shakeLeft, v => shakeLeft = v, shake);
        flashing = Motion("Flash", () => flashLeft, v => flashLeft = v, flash);
        nudging = new("Nudge", () => aside, v => (aside, hasMoved) = (v, true), motions.rootState, LerpTowardsVector2.standard);
    }

    public override ControlState state
    {
        get;
        set
        {
            if (field == value) return;
            if (field == ControlState.CoolingDown) flashing.ApplyAndPlay(1);
            if (value == ControlState.Chosen) popping.ApplyAndPlay(1);
            field = value;
            Aim();
            if (value == ControlState.Pressed) lifting.Complete();   // a finger leaves sooner than any motion ends
            Show();
        }
    }

    /// <summary>Whether the wedge and the figure tell how long an effect still lasts.</summary>
    public bool counts
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Show();
        }
    }

    bool waits => counts || state == ControlState.CoolingDown;

    public override void Refuse() => shaking.ApplyAndPlay(1);

    public override void Flash() => flashing.ApplyAndPlay(1);

    public override void Dip()
    {
        lifting.ApplyAndPlay(-1);
        Show();
    }

    public override void Nudge(Vector2 way) => nudging.ApplyAndPlay(aside + way);

    /// <summary>Sets the wedge and the figure of a control that cools down.</summary>
    public void ShowWait(float secondsLeft, float secondsInAll)
    {
        if (wedge is not null) wedge.Sweep = Math.Clamp(secondsLeft / secondsInAll, 0, 1);
        if (seconds is not null) seconds.Value = IntStringCache.GetNumber((int)MathF.Ceiling(secondsLeft));
    }

    FloatTargetAnimator Motion(string name, Func<float> getter, Action<float> setter, LerpTowards course) => new(name, getter, v =>
    {
        setter(v);
        hasMoved = true;
    }, motions.rootState, course);

    void Aim()
    {
        lifting.Target = state switch { ControlState.Pressed => -1, ControlState.Hover => 1, _ => 0 };
        glowing.Target = state is ControlState.Focus or ControlState.Chosen ? 1 : 0;
    }

    /// <summary>The time to wait runs clockwise in every language.</summary>
    public void KeepReadable()
    {
        if (wedge is not null) Mirror.TurnBack(wedge);
    }

    /// <summary>Ends all motions that were under way when the menu was left.</summary>
    protected override void OnEnable()
    {
        KeepReadable();
        Aim();
        lifting.Complete();
        glowing.Complete();
        popping.Complete();
        shaking.Complete();
        flashing.Complete();
        nudging.Complete();
        Show();
    }

    protected override void OnUpdate()
    {
        motions.UpdateStates();
        if (hasMoved || state == ControlState.Focus) Show();
    }

    void Show()
    {
        hasMoved = false;
        var isClosed = state == ControlState.Closed;
        var isChosen = state == ControlState.Chosen;
        var (sunk, raised) = (Math.Max(-lift, 0), Math.Max(lift, 0));

        var place = face.RectTransform;
        place.SizeDelta = new(relief.line + (isChosen ? 2 * ringOutside : 0));
        place.AnchoredPosition = aside + new Vector2(shakeReach * MathF.Sin(shakeLeft * shakes * MathF.Tau), rise * raised - sink * sunk);
        place.LocalScale = new(new Vector2(1 + 0.05f * raised + 0.12f * popLeft), 1);

        face.Colour = FaceColour;
        face.Line = isClosed ? relief.line - 1 : relief.line;
        face.LineColour = isClosed ? Palette.ink.WithAlpha(closedLine) : Palette.ink;
        face.Edge = isClosed ? 0 : relief.edge * (1 + 0.25f * raised - sunk);
        face.Shadow = isClosed
            ? default : relief.shadow with { Colour = relief.shadow.Colour.WithAlpha(relief.shadow.Colour.A * (1 - sunk)) };
        face.Glow = new(Palette.glow.WithAlpha(Math.Max(glow * Breath, flashLeft)), glowBlur, Spread: glowReach);

        if (content is not null) content.Alpha = isClosed || waits ? closedInk : 1;
        if (plate is not null) plate.Object.Active = isChosen;
        if (tag is not null) tag.Active = isChosen;
        if (wedge is not null) wedge.Object.Active = waits;
        if (seconds is not null) seconds.Object.Active = waits;
    }

    Colour FaceColour
    {
        get
        {
            var (rest, lit, pressed) = leads
                ? (Palette.lamp, Palette.litLamp, Palette.pressedLamp) : (Palette.paper, Palette.litPaper, Palette.shadedPaper);
            return state switch
            {
                ControlState.Closed => Palette.oldPaper.WithAlpha(closedPaper),
                ControlState.CoolingDown => Palette.shadedPaper,
                ControlState.Chosen => Palette.lamp,
                _ => lift < 0 ? Colour.Lerp(rest, pressed, -lift) : Colour.Lerp(rest, lit, lift),
            };
        }
    }

    float Breath => state != ControlState.Focus ? 1
        : Maths.Lerp(faintestBreath, 1, 0.5f + 0.5f * MathF.Cos((float)(Time.RealNow % breath) / breath * MathF.Tau));
}
