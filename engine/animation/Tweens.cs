namespace Engine;

/// <summary>Tweens for what is moved most.</summary>
public static class Tweens
{
    public static Tween MoveTo(this Transform transform, Vector3 to, float seconds) =>
        Tween.Start(transform, () => transform.LocalPosition, to, seconds, p => transform.LocalPosition = p, Maths.Lerp);

    /// <summary>Moves the object up or down only; x and z stay free.</summary>
    public static Tween MoveYTo(this Transform transform, float to, float seconds) =>
        Tween.Start(transform, () => transform.LocalPosition.Y, to, seconds,
            y => transform.LocalPosition = transform.LocalPosition with { Y = y }, Maths.Lerp);

    public static Tween ScaleTo(this Transform transform, Vector3 to, float seconds) =>
        Tween.Start(transform, () => transform.LocalScale, to, seconds, s => transform.LocalScale = s, Maths.Lerp);

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Tween.Start(group, () => group.Alpha, alpha, seconds, a => group.Alpha = a, Maths.Lerp);

    /// <summary>About the own z axis, by any number of degrees.</summary>
    public static Tween TurnBy(this Transform transform, float degrees, float seconds)
    {
        var from = Quaternion.Identity;
        return Tween.Start(transform, Begin, degrees, seconds, d => transform.LocalRotation = from * Maths.Euler(0, 0, d), Maths.Lerp);

        float Begin()
        {
            from = transform.LocalRotation;
            return 0;
        }
    }
}
