namespace Varnhold.Skerrywar;

/// <summary>What the pointer does with the view of the world. Each state is more than the one before.</summary>
public enum PointerState
{
    /// <summary>The pointer is not on the view.</summary>
    None = 0,

    Hover = 1,

    /// <summary>A button is pressed, but this is no drag yet.</summary>
    ButtonDown = 2,

    Dragging = 3,
}
