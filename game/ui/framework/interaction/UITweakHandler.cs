using Varnhold.Skerrywar.UI;

namespace Qel.UISystem;

/// <summary>Turns the directions that a control with the focus takes into steps of one, as for values and pages.</summary>
public sealed class UITweakHandler : Component
{
    /// <summary>Told 1 for up and right, −1 for down and left. In a mirrored menu, what comes next lies to the left.</summary>
    public event Action<int>? verticalStep, horizontalStep;

    protected override void OnCreate() => Get<UINavigable>()!.navigationConsumed += OnDirection;

    public void OnDirection(Vector2 direction)
    {
        if (VectorAxis.IsVertical(direction)) verticalStep?.Invoke(direction.Y > 0 ? 1 : -1);
        else horizontalStep?.Invoke(direction.X > 0 != Mirror.IsTurned(Transform) ? 1 : -1);
    }
}
