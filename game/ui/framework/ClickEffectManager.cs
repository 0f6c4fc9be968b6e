using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>Plays a short effect where the player lifts the first finger or lets go of the mouse button.</summary>
public sealed class ClickEffectManager : Component
{
    static readonly int animation = Animator.Id("animation");

    /// <summary>The effect: a ring that spreads and fades.</summary>
    static readonly AnimatorPlan ring = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("Rest", new Clip(0).Move((CanvasGroup g) => g.Alpha, Curve.Flat)),
            new AnimatorState("animation", new Clip(0.32f)
                .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0.7f), (0.32f, 0)))
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.3f), (0.32f, 1)))
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.3f), (0.32f, 1)))),
        },
    };

    /// <summary>Stands on an overlay canvas. Its state "animation" is the effect.</summary>
    public Animator effect = null!;

    public static SceneObject Build()
    {
        var manager = new ClickEffectManager { effect = new(ring) { InRealTime = true } };
        return new("Taps", Place.All())
        {
            manager,
            new SceneObject("Ring", Place.InMiddle(110, 110))
            {
                manager.effect, new CanvasGroup { BlocksPointer = false },
                new RoundedBox
                {
                    Radius = RoundedBox.Round, Colour = Colour.Clear, Line = 7, LineColour = Palette.paper, CatchesPointer = false,
                },
            },
        };
    }

    protected override void OnUpdate()
    {
        if (ReleasePoint is not { } point) return;
        effect.Transform.Position = point.WithZ();
        effect.Play(animation, 0);
    }

    static Vector2? ReleasePoint =>
        Controllers.Touches is [{ Phase: TouchPhase.Ended } first, ..] ? first.Position
        : Controllers.Mouse[PointerButton.Left].Released ? Controllers.Mouse.Position : null;
}
