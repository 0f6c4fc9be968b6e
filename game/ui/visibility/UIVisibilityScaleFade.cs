namespace Varnhold.Skerrywar.UI;

/// <summary>A panel that grows a little while it fades in, and shrinks again as it goes.</summary>
public sealed class UIVisibilityScaleFade : UIVisibilityAnimated
{
    public float hiddenScale = 0.9f;
    public LerpTowards anim = new(0, 7.5f);

    /// <summary>How large the panel is when all of it is there. Cards are larger on a phone that stands.</summary>
    public float tallScale = 1;

    protected override ITargetAnimFuncs<float> wayIn => anim;

    protected override ITargetAnimFuncs<float> wayOut => anim;

    protected override void Apply(float value)
    {
        var scale = Maths.Lerp(hiddenScale, 1, value) * (TallPlace.isNeeded ? tallScale : 1);
        // A panel that was mirrored for a language that is read from the right stays so.
        Transform.LocalScale = new(scale * (Transform.LocalScale.X < 0 ? -1 : 1), scale, 1);
        if (canvasGroup is not null) canvasGroup.Alpha = value;
    }
}
