namespace Varnhold.Skerrywar;

/// <summary>Decides who is told what the player points at. Of each kind of listener only the last one to come counts.</summary>
public sealed class CursorManager : Component, IGameSetup
{
    /// <summary>
    /// Told what the player does. It is active while it is the last of its kind and the player uses its kind of device: a gamepad, or mouse
    /// and fingers.
    /// </summary>
    public interface ICursor
    {
        void SetActive(bool active);
    }

    public interface IDragListener : ICursor
    {
        void OnDragStart(PointerButton button);

        void OnDragEnd(PointerButton button);

        /// <param name="delta">Movement since the last call, in pixels.</param>
        void OnDrag(PointerButton button, Vector2 delta);

        /// <summary>May choose another picture for the mouse pointer.</summary>
        void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot);
    }

    public interface IPointerCursor : ICursor
    {
        void OnButtonDown(PointerButton button, Vector2 position);

        /// <summary>Called when a button is let go without a drag.</summary>
        void OnButtonUp(PointerButton button, Vector2 position);

        /// <summary>Called in every frame.</summary>
        void UpdateHoverTarget(PointerState state, Vector2 position);

        void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot);
    }

    public interface IJoystickCursor : ICursor
    {
        /// <summary>Called in every frame with the tilt of the stick.</summary>
        void SetMoveInput(Vector2 stick);

        void OnSelectButtonDown();

        void OnSelectButtonUp();
    }

    public PointerRationalizer pointerRationalizer = null!;

    // Names of actions

    public string joystickXAxisName = "UIHorizontal";
    public string joystickYAxisName = "UIVertical";
    public string joystickSelectActionName = "UISubmit";

    /// <summary>Whether menus take what the player does, so that nothing reaches the cursor. Set by the scene.</summary>
    public Func<bool> areMenusOpen = static () => false;

    public int playerId;

    readonly List<IDragListener> dragListeners = [];
    readonly List<IPointerCursor> pointerCursors = [];
    readonly List<IJoystickCursor> joystickCursors = [];
    InputPlayer player = null!;
    bool isPointerResting;
    int wokenInFrame = -1;
    int xAxisId = -1, yAxisId = -1, selectActionId = -1;

    static bool IsGamepadActive => InputHelpers.IsControllerType(ControllerKind.Joystick);

    IDragListener? DragListener => Top(dragListeners);

    IPointerCursor? PointerCursor => Top(pointerCursors);

    IJoystickCursor? JoystickCursor => Top(joystickCursors);

    public void PushPointerCursor(IPointerCursor cursor) => PushCursor(cursor, pointerCursors, !IsGamepadActive);

    public void PushDragListener(IDragListener listener) => PushCursor(listener, dragListeners, !IsGamepadActive);

    public void PushJoystickCursor(IJoystickCursor cursor) => PushCursor(cursor, joystickCursors, IsGamepadActive);

    public void PopPointerCursor(IPointerCursor cursor) => PopCursor(cursor, pointerCursors, !IsGamepadActive);

    public void PopDragListener(IDragListener listener) => PopCursor(listener, dragListeners, !IsGamepadActive);

    public void PopJoystickCursor(IJoystickCursor cursor) => PopCursor(cursor, joystickCursors, IsGamepadActive);

    /// <summary>Lets the pointer rest while keys move a gamepad's cursor.</summary>
    public void RestPointer(bool rests)
    {
        isPointerResting = rests;
        PointerCursor?.SetActive(!rests && !IsGamepadActive);
    }

    public bool ContainsPointerCursor(IPointerCursor cursor) => pointerCursors.Contains(cursor);

    public bool ContainsDragListener(IDragListener listener) => dragListeners.Contains(listener);

    public bool ContainsJoystickCursor(IJoystickCursor cursor) => joystickCursors.Contains(cursor);

    static T? Top<T>(List<T> stack) where T : class => stack.Count > 0 ? stack[^1] : null;

    static void PushCursor<T>(T cursor, List<T> stack, bool activate) where T : class, ICursor
    {
        if (activate) Top(stack)?.SetActive(false);
        stack.Add(cursor);
        if (activate) cursor.SetActive(true);
    }

    static void PopCursor<T>(T cursor, List<T> stack, bool activate) where T : class, ICursor
    {
        var wasTop = Top(stack) == cursor;
        stack.Remove(cursor);
        if (!wasTop) return;
        cursor.SetActive(false);
        if (activate) Top(stack)?.SetActive(true);
    }

    public void OnGameAwake()
    {
        pointerRationalizer.DragStart += button => { if (!IsGamepadActive) DragListener?.OnDragStart(button); };
        pointerRationalizer.DragEnd += button => { if (!IsGamepadActive) DragListener?.OnDragEnd(button); };
        pointerRationalizer.Drag += (button, delta) => { if (!IsGamepadActive) DragListener?.OnDrag(button, delta); };
        pointerRationalizer.PointerDown += (button, position) => { if (!IsGamepadActive) PointerCursor?.OnButtonDown(button, position); };
        pointerRationalizer.Click += (button, position) => { if (!IsGamepadActive) PointerCursor?.OnButtonUp(button, position); };
        player = InputPlayer.Get(playerId);
        xAxisId = new InputActionReference(joystickXAxisName);
        yAxisId = new InputActionReference(joystickYAxisName);
        selectActionId = new InputActionReference(joystickSelectActionName);
        InputHelpers.AddInputTypeChangedListener(OnControllerTypeChanged);
    }

    protected override void OnDestroy() => InputHelpers.RemoveInputTypeChangedListener(OnControllerTypeChanged);

    void OnControllerTypeChanged(ControllerKind kind)
    {
        var isGamepad = kind == ControllerKind.Joystick;
        if (isGamepad) wokenInFrame = Time.Frame;
        DragListener?.SetActive(!isGamepad);
        PointerCursor?.SetActive(!isGamepad);
        JoystickCursor?.SetActive(isGamepad);
    }

    protected override void OnUpdate()
    {
        if (IsGamepadActive) UpdateJoystick();
        else if (!isPointerResting) UpdatePointer(pointerRationalizer.State);
    }

    void UpdatePointer(PointerState state)
    {
        Texture? texture = null;
        var hotspot = Vector2.Zero;
        PointerCursor?.UpdateHoverTarget(state, Controllers.Mouse.Position);
        if (state is PointerState.Hover or PointerState.ButtonDown) PointerCursor?.OverrideCursorTexture(state, ref texture, ref hotspot);
        if (state == PointerState.Dragging) DragListener?.OverrideCursorTexture(state, ref texture, ref hotspot);
        CursorWrapper.SetCursor(texture, hotspot);
    }

    void UpdateJoystick()
    {
        if (areMenusOpen())
        {
            JoystickCursor?.SetMoveInput(default);
            return;
        }
        var select = player[selectActionId];
        // The press that woke the gamepad gives no order: the player has yet to see where the cursor is
        if (select.Pressed && Time.Frame != wokenInFrame) JoystickCursor?.OnSelectButtonDown();
        else if (select.Released) JoystickCursor?.OnSelectButtonUp();
        JoystickCursor?.SetMoveInput(player.Axes(xAxisId, yAxisId));
    }
}
