namespace Engine;

/// <summary>What a pointer is doing. Valid during the call only: the next event writes into the same one.</summary>
public sealed class PointerEvent
{
    /// <summary>0 for the mouse, otherwise the <see cref="Touch"/>'s.</summary>
    public int PointerId { get; internal set; }

    public PointerButton Button { get; internal set; }

    /// <summary>In pixels from the lower left of the screen.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>How far the pointer moved since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Where the button went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far the wheel turned, in notches; y grows away from the player.</summary>
    public Vector2 Wheel { get; internal set; }

    /// <summary>Whether a button is held and no drag has started, so that a click may follow.</summary>
    public bool MayClick { get; internal set; }

    public bool IsDragging { get; internal set; }
}
