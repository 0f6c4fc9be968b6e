namespace Engine;

// A component that implements one of these gets the pointer's events on its object's graphic, and on those of everything
// below that has no handler of its own for them.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent e);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>The button went up again, wherever the pointer is now, or a drag took the press over.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released on the same thing, without a drag between. Comes right after the release.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>A drag that began anywhere ended here.</summary>
public interface IPointerDrop
{
    void OnPointerDrop(PointerEvent e);
}

/// <summary>The pointer went down on something that this component would drag.</summary>
public interface IDragReady
{
    void OnDragReady(PointerEvent e);
}

public interface IDragStart
{
    void OnDragStart(PointerEvent e);
}

/// <summary>Comes in every frame in which the pointer moves, beginning with the one in which the drag starts.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent e);
}

public interface IDragEnd
{
    void OnDragEnd(PointerEvent e);
}

public interface IPointerScroll
{
    void OnPointerScroll(PointerEvent e);
}
