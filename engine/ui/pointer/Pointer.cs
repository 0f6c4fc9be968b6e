namespace Engine;

/// <summary>The mouse or one finger: what it is over, and what each of its buttons holds.</summary>
sealed class Pointer(int id)
{
    /// <summary>So many pixels a pressed pointer may tremble before it drags, on screens up to 1080 high; more on finer ones.</summary>
    const float DragThreshold = 10;

    readonly Press[] presses = [new(PointerButton.Left), new(PointerButton.Right), new(PointerButton.Middle)];
    readonly PointerEvent hover = new() { PointerId = id };
    SceneObject? hovered;

    public int Id => id;

    bool IsTouch => id != 0;

    /// <summary>One button from going down to going up. All its events go to the objects chosen when it went down.</summary>
    sealed class Press(PointerButton button)
    {
        public readonly PointerEvent e = new() { Button = button };
        public readonly PointerButtons flag = (PointerButtons)(1 << (int)button);
        public bool isHeld;
        public SceneObject? pressed, clicked, dragged;
    }

    public void Follow(in PointerFrame frame)
    {
        var over = Canvases.OverScreen.Order.HitTest(frame.Position)?.Object;
        Describe(hover, frame);
        foreach (var press in presses) Describe(press.e, frame);

        Hover(HandlerAt<IPointerEnter, IPointerExit>(over));
        foreach (var press in presses)
            if (press.isHeld && !frame.Delta.Equals(Vector2.Zero)) Move(press);
        foreach (var press in presses)
        {
            if (press.isHeld && (frame.Released & press.flag) != 0) Release(press, frame.Cancelled ? null : over);
            if (!press.isHeld && (frame.Pressed & press.flag) != 0) Begin(press, over);
        }
        if (!frame.Wheel.Equals(Vector2.Zero))
            Send<IPointerScroll>(HandlerAt<IPointerScroll, IPointerScroll>(over), hover, static (h, e) => h.OnPointerScroll(e));
        if (IsTouch && frame.Held == PointerButtons.None) Hover(null);
    }

    /// <summary>Lets go of everything that the pointer held, since it is gone.</summary>
    public void LetGo()
    {
        foreach (var press in presses)
            if (press.isHeld) Release(press, over: null);
        Hover(null);
    }

    public void Forget(SceneObject gone)
    {
        if (hovered == gone) hovered = null;
        foreach (var press in presses)
        {
            if (press.pressed == gone) press.pressed = null;
            if (press.clicked == gone) press.clicked = null;
            if (press.dragged == gone) press.dragged = null;
        }
    }

    void Hover(SceneObject? now)
    {
        if (now == hovered) return;
        hover.MayClick = Array.Exists(presses, static p => p.isHeld && p.e.MayClick);
        hover.IsDragging = Array.Exists(presses, static p => p.isHeld && p.e.IsDragging);
        var before = hovered;
        hovered = now;
        Send<IPointerExit>(before, hover, static (h, e) => h.OnPointerExit(e));
        Send<IPointerEnter>(now, hover, static (h, e) => h.OnPointerEnter(e));
    }

    static void Begin(Press press, SceneObject? over)
    {
        press.isHeld = true;
        (press.e.MayClick, press.e.IsDragging, press.e.PressPosition) = (true, false, press.e.Position);
        press.pressed = HandlerAt<IPointerDown, IPointerUp>(over);
        press.clicked = HandlerAt<IPointerClick, IPointerClick>(over);
        press.dragged = HandlerAt<IDragStart, IDrag>(over);
        Send<IPointerDown>(press.pressed, press.e, static (h, e) => h.OnPointerDown(e));
        Send<IDragReady>(press.dragged, press.e, static (h, e) => h.OnDragReady(e));
    }

    static void Move(Press press)
    {
        var e = press.e;
        if (press.dragged is null) return;
        if (!e.IsDragging)
        {
            var threshold = DragThreshold * Math.Max(1, Screen.Height / 1080f);
            if (Vector2.Distance(e.Position, e.PressPosition) < threshold) return;
            (e.MayClick, e.IsDragging) = (false, true);
            if (press.pressed != press.dragged)
            {
                // A list is dragged by the button in it that was pressed: from now on that button is not pressed any more.
                Send<IPointerUp>(press.pressed, e, static (h, e) => h.OnPointerUp(e));
                press.pressed = null;
            }
            Send<IDragStart>(press.dragged, e, static (h, e) => h.OnDragStart(e));
        }
        Send<IDrag>(press.dragged, e, static (h, e) => h.OnDrag(e));
    }

    /// <param name="over">What the pointer is on; nothing when the button was taken away rather than let go.</param>
    static void Release(Press press, SceneObject? over)
    {
        var e = press.e;
        press.isHeld = false;
        Send<IPointerUp>(press.pressed, e, static (h, e) => h.OnPointerUp(e));
        if (e.IsDragging) Send<IPointerDrop>(HandlerAt<IPointerDrop, IPointerDrop>(over), e, static (h, e) => h.OnPointerDrop(e));
        else if (press.clicked is not null && press.clicked == HandlerAt<IPointerClick, IPointerClick>(over))
            Send<IPointerClick>(press.clicked, e, static (h, e) => h.OnPointerClick(e));
        if (e.IsDragging) Send<IDragEnd>(press.dragged, e, static (h, e) => h.OnDragEnd(e));
        (e.MayClick, e.IsDragging) = (false, false);
        press.pressed = press.clicked = press.dragged = null;
    }

    void Describe(PointerEvent e, in PointerFrame frame) =>
        (e.PointerId, e.Position, e.Delta, e.Wheel) = (id, frame.Position, frame.Delta, frame.Wheel);

    /// <summary>The nearest object, from here up, on which a running component takes one of two kinds of events.</summary>
    static SceneObject? HandlerAt<T1, T2>(SceneObject? at)
    {
        for (; at is not null; at = at.Parent)
        {
            var components = at.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is T1 or T2 && components[i].IsRunning) return at;
        }
        return null;
    }

    static void Send<T>(SceneObject? to, PointerEvent e, Action<T, PointerEvent> call)
    {
        if (to is null) return;
        var components = to.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not T handler || !components[i].IsRunning) continue;
            try { call(handler, e); }
            catch (Exception failure) { Log.Exception(failure, components[i]); }
        }
    }
}
