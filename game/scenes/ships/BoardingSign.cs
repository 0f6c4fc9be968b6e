namespace Varnhold.Skerrywar;

/// <summary>The sign that floats over a ship on which the chosen squad can leave.</summary>
static class BoardingSign
{
    const string hidden = "Hidden", offered = "Offered", pointedAt = "Pointed at";

    /// <summary>
    /// Seconds in which the sign appears and rises once. Time runs at a tenth of its pace while players aim, so they see it ten times as
    /// long.
    /// </summary>
    const float soon = 0.015f, rise = 0.12f;

    const float height = 0.85f;

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState(hidden, Sized(0)), new AnimatorState(offered, Sized(1)), new AnimatorState(pointedAt, Sized(1.35f)),
            { hidden, offered, When.On("Highlight"), soon },
            { offered, pointedAt, When.On("Hover"), soon },
            { pointedAt, offered, When.Off("Hover"), soon },
            { offered, hidden, When.Off("Highlight"), soon },
        },
    };

    static Clip Sized(float size) => new Clip(rise, loops: true)
        .Move((Transform t) => t.LocalScale.X, Curve.Linear((0, size)), "Sign")
        .Move((Transform t) => t.LocalScale.Y, Curve.Linear((0, size)), "Sign")
        .Move((Transform t) => t.LocalPosition.Y, Curve.Soft((0, height), (rise / 2, height + 0.1f), (rise, height)), "Sign");

    public static SceneObject Build() => new("Boarding")
    {
        new Animator(plan),
        new SceneObject("Sign", GameLayers.background.number) { Cursors.Mark() },
    };
}
