namespace Engine;

public enum TouchPhase { Began, Held, Ended, Cancelled }

/// <summary>A finger on the screen. It is listed once more in the frame in which it leaves.</summary>
/// <param name="Id">1 for the first finger; the lowest free number for each further one.</param>
/// <param name="Position">In pixels from the lower left of the screen.</param>
/// <param name="Delta">How far it moved since the last frame.</param>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase)
{
    /// <summary>The window system's number for the finger.</summary>
    internal ulong Finger { get; init; }

    public bool IsDown => Phase is TouchPhase.Began or TouchPhase.Held;

    internal PointerFrame Pointer => new(
        Id, Position, Delta, Vector2.Zero,
        Held: IsDown ? PointerButtons.Left : PointerButtons.None,
        Pressed: Phase == TouchPhase.Began ? PointerButtons.Left : PointerButtons.None,
        Released: IsDown ? PointerButtons.None : PointerButtons.Left,
        Cancelled: Phase == TouchPhase.Cancelled);
}
