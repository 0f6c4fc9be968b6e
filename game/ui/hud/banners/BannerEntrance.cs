namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The cloth of a squad's banner runs out from the left, the portrait lands on it, and the buttons pop up one after the other.
/// </summary>
public sealed class BannerEntrance : UIVisibilityAnimated
{
    /// <summary>Seconds until the whole banner has come, and until it has gone.</summary>
    const float coming = 0.7f, leaving = 0.14f;

    /// <summary>Seconds after which the cloth has come, the portrait begins to fall, and the first button comes.</summary>
    const float clothThere = 0.25f, portraitFalls = 0.12f, firstButton = 0.26f;

    const float fall = 0.18f, pop = 0.18f, buttonGap = 0.04f;

    /// <summary>Scale of the portrait before it has landed, and of a button at its largest moment.</summary>
    const float nearness = 1.5f, overshoot = 1.12f;

    static readonly LerpTowards comes = new(0, 1 / coming), goes = new(0, 1 / leaving);

    /// <summary>The parts of the banner. They stay in their places; only their pivots and scales move.</summary>
    public RectTransform cloth = null!, portrait = null!, buttons = null!;

    protected override ITargetAnimFuncs<float> wayIn => comes;

    protected override ITargetAnimFuncs<float> wayOut => goes;

    protected override void Apply(float value)
    {
        if (canvasGroup is not null) canvasGroup.Alpha = visible ? 1 : value;
        if (!visible) return;    // the banner goes as a whole
        var time = value * coming;
        var out1 = 1 - Part(time, 0, clothThere);
        cloth.Pivot = cloth.Pivot with { X = out1 * out1 };    // the cloth gets ever slower

        var down = Part(time, portraitFalls, fall);
        portrait.LocalScale = new(new Vector2(Maths.Lerp(nearness, 1, down * down)), 1);
        portrait.Object.Active = down > 0;

        var start = firstButton;
        foreach (var button in buttons.Object.Children)
        {
            if (!button.Active)
            {
                button.Transform.LocalScale = Vector3.One;    // it may appear later
                continue;
            }
            var popped = Part(time, start, pop);
            var size = popped < 0.6f ? popped / 0.6f * overshoot : Maths.Lerp(overshoot, 1, (popped - 0.6f) / 0.4f);
            button.Transform.LocalScale = new(size, size, 1);
            start += buttonGap;
        }
    }

    /// <returns>How much of a movement is over that begins at a given time.</returns>
    static float Part(float time, float start, float length) => Math.Clamp((time - start) / length, 0, 1);
}
