namespace Varnhold.Skerrywar.UI;

/// <summary>Slides the knob of a switch to its end and lights the track.</summary>
public sealed class SwitchLook : Component
{
    readonly AgentStateRoot motions = new(1);
    readonly FloatTargetAnimator sliding;
    float way;

    public RoundedBox track = null!;
    public RectTransform knob = null!;

    public SwitchLook() => sliding = new("Slide", () => way, Show, motions.rootState, LerpTowards.standard);

    public bool isOn
    {
        get;
        set
        {
            field = value;
            sliding.Target = value ? 1 : 0;
        }
    }

    protected override void OnEnable()
    {
        sliding.Target = isOn ? 1 : 0;
        sliding.Complete();
    }

    protected override void OnUpdate() => motions.UpdateStates();

    void Show(float value)
    {
        way = value;
        track.Colour = Colour.Lerp(Palette.oldPaper, Palette.lamp, way);
        var end = track.RectTransform.Size.Y / 2 - track.Line / 2;   // the middle of the round end
        knob.AnchorMin = knob.AnchorMax = new(way, 0.5f);
        knob.AnchoredPosition = new(Maths.Lerp(end, -end, way), 3);
    }
}
