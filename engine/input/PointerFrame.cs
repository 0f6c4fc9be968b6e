namespace Engine;

[Flags]
public enum PointerButtons { None = 0, Left = 1, Right = 2, Middle = 4, Back = 8, Forward = 16 }

/// <summary>What the mouse or a finger did in one frame; a finger holds the left button.</summary>
/// <param name="Id">0 for the mouse, otherwise the <see cref="Touch"/>'s.</param>
/// <param name="Position">In pixels from the lower left of the screen. All buttons changed right there.</param>
/// <param name="Held">Down at the end of the frame.</param>
/// <param name="Pressed">Went down. Never in the same frame as the same button's release.</param>
/// <param name="Released">Went up.</param>
/// <param name="Cancelled">The buttons were not let go but taken away, as when another window came up: no click.</param>
public readonly record struct PointerFrame(
    int Id, Vector2 Position, Vector2 Delta, Vector2 Wheel,
    PointerButtons Held, PointerButtons Pressed, PointerButtons Released, bool Cancelled);
