namespace Varnhold.Skerrywar;

/// <summary>
/// Makes one simple story of what mouse and fingers do on the view of the world: one button at a time, and either a click or a drag.
/// </summary>
/// <remarks>It stands on a graphic behind the menus that covers the view.</remarks>
public sealed class PointerRationalizer : Component,
    IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IDragStart, IDrag, IDragEnd
{
    public event Action<PointerState>? StateChanged;

    /// <summary>Heard with the place, in pixels of the screen.</summary>
    public event Action<PointerButton, Vector2>? PointerDown;

    /// <summary>Heard when a button was pressed and let go without a movement.</summary>
    public event Action<PointerButton, Vector2>? Click;

    public event Action<PointerButton>? DragStart;

    /// <summary>Heard with the movement since the last call, in pixels.</summary>
    public event Action<PointerButton, Vector2>? Drag;

    public event Action<PointerButton>? DragEnd;

    /// <summary>A bit for each pointer that takes part in the drag: it lasts until the last finger is lifted.</summary>
    int dragging;

    /// <summary>The pointer that is down. None once it was let go.</summary>
    int? pressedBy;

    public PointerState State { get; private set; }

    /// <summary>The button of the present press or drag.</summary>
    public PointerButton ActiveButton { get; private set; }

    public bool IsInside { get; private set; }

    public bool IsState(PointerState state) => State == state;

    public bool IsButtonHeld(PointerButton button) => State >= PointerState.ButtonDown && button == ActiveButton;

    void SetState(PointerState state)
    {
        if (State == state) return;
        State = state;
        StateChanged?.Invoke(state);
    }

    void Rest() => SetState(IsInside ? PointerState.Hover : PointerState.None);

    void IPointerEnter.OnPointerEnter(PointerEvent e)
    {
        IsInside = true;
        if (State <= PointerState.Hover) Rest();
    }

    void IPointerExit.OnPointerExit(PointerEvent e)
    {
        IsInside = false;
        if (State <= PointerState.Hover) Rest();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (State > PointerState.Hover) return;
        pressedBy = e.PointerId;
        SetState(PointerState.ButtonDown);
        ActiveButton = e.Button;
        PointerDown?.Invoke(e.Button, e.Position);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (e.PointerId == pressedBy && e.Button == ActiveButton) pressedBy = null;
    }

    /// <summary>What was let go over a menu that has opened meanwhile doesn't become a click.</summary>
    protected override void OnUpdate()
    {
        if (State == PointerState.ButtonDown && pressedBy is null) Rest();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (State != PointerState.ButtonDown || e.Button != ActiveButton) return;
        Rest();
        Click?.Invoke(ActiveButton, e.Position);
    }

    void IDragStart.OnDragStart(PointerEvent e)
    {
        if (State == PointerState.Dragging)
        {
            if (e.Button == ActiveButton) dragging |= 1 << e.PointerId;
            return;
        }
        dragging = 1 << e.PointerId;
        SetState(PointerState.Dragging);
        ActiveButton = e.Button;
        DragStart?.Invoke(e.Button);
    }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (IsDraggedBy(e)) Drag?.Invoke(ActiveButton, e.Delta);
    }

    void IDragEnd.OnDragEnd(PointerEvent e)
    {
        if (!IsDraggedBy(e)) return;
        dragging &= ~(1 << e.PointerId);
        if (dragging != 0) return;
        Rest();
        DragEnd?.Invoke(ActiveButton);
    }

    bool IsDraggedBy(PointerEvent e) => State == PointerState.Dragging && e.Button == ActiveButton && (dragging & 1 << e.PointerId) != 0;

    protected override void OnDisable()
    {
        IsInside = false;
        dragging = 0;
        SetState(PointerState.None);
    }
}
