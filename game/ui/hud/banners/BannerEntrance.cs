namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The cloth of a squad's banner runs out from the left, the portrait lands on it, and the buttons pop up one after the other.
/// </summary>
public sealed class BannerEntrance : UIVisibilityAnimated
{
    /// <summary>Seconds until all of it is there, and until all of it is gone.</summary>
    const float coming = 0.7f, leaving = 0.14f;

    /// <summary>When the cloth has come, when the portrait begins to fall, and when the first button comes. All in seconds.</summary>
    const float clothThere = 0.25f, portraitFalls = 0.12f, firstButton = 0.26f;

    const float fall = 0.18f, pop = 0.18f, buttonGap = 0.04f;

    /// <summary>How large the portrait is before it has landed, and a button for a moment.</summary>
    const float nearness = 1.5f, overshoot = 1.12f;

    static readonly LerpTowards comes = new(0, 1 / coming), goes = new(0, 1 / leaving);

    /// <summary>Their own places stay, only pivots and scales move.</summary>
    public RectTransform cloth = null!, portrait = null!, buttons = null!;

    protected override ITargetAnimFuncs<float> wayIn => comes;

    protected override ITargetAnimFuncs<float> wayOut => goes;

    protected override void Apply(float value)
    {
        if (canvasGroup is not null) canvasGroup.Alpha = visible ? 1 : value;
        if (!visible) return;    // it goes as a whole
        var time = value * coming;
        var out1 = 1 - Part(time, 0, clothThere);
        cloth.Pivot = cloth.Pivot with { X = out1 * out1 };    // ever slower

        var down = Part(time, portraitFalls, fall);
        portrait.LocalScale = new(new Vector2(Maths.Lerp(nearness, 1, down * down)), 1);
        portrait.Object.Active = down > 0;

        var start = firstButton;
        foreach (var button in buttons.Object.Children)
        {
            if (!button.Active) continue;
            var popped = Part(time, start, pop);
            var size = popped < 0.6f ? popped / 0.6f * overshoot : Maths.Lerp(overshoot, 1, (popped - 0.6f) / 0.4f);
            button.Transform.LocalScale = new(size, size, 1);
            start += buttonGap;
        }
    }

    /// <returns>How much of something is over that begins at a time.</returns>
    static float Part(float time, float start, float length) => Math.Clamp((time - start) / length, 0, 1);
}
