namespace Engine;

/// <summary>
/// A mask turned inside out: the pointer reaches what hangs below only outside of it. Each <see cref="HoleImage"/> has a hole there.
/// </summary>
public sealed class Hole : Mask
{
    public override bool IsRaycastLocationValid(Vector2 screenPoint) => !IsRunning || !base.IsRaycastLocationValid(screenPoint);
}
