namespace Varnhold.Skerrywar;

/// <summary>Plays a short effect where the player lifts the first finger or lets go of the mouse button.</summary>
public sealed class ClickEffectManager : Component
{
    static readonly int animation = Animator.Id("animation");

    /// <summary>On an overlay canvas. Its state "animation" is the effect.</summary>
    public Animator effect = null!;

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
