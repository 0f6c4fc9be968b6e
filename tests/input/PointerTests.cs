using Qel.Input;
using Tests.UI;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Input;

/// <summary>How the pointer on the view of a battle is passed on to listeners.</summary>
public sealed class PointerTests : WorldTest
{
    static readonly Vector2 middle = new(640, 360);

    readonly PointerRationalizer pointer;
    readonly CursorManager cursors;
    readonly List<string> told = [];

    public PointerTests()
    {
        (Screen.Width, Screen.Height) = (1280, 720);
        InputMaps.Define();
        scene.Add(SmallBattle.Build());
        var manager = SmallBattle.Begin();
        (pointer, cursors) = (manager.pointerRationalizer, manager.cursorManager);
        pointer.StateChanged += s => told.Add(s.ToString());
        pointer.PointerDown += (b, _) => told.Add("down " + b);
        pointer.Click += (b, _) => told.Add("click " + b);
        pointer.DragStart += b => told.Add("start " + b);
        pointer.DragEnd += b => told.Add("end " + b);
        Frames();
    }

    string Told
    {
        get
        {
            Frames();
            var all = string.Join(", ", told);
            told.Clear();
            return all;
        }
    }

    [Fact]
    public void One_button_at_a_time_tells_one_story()
    {
        InputQueue.MoveMouse(middle);
        Assert.Equal("Hover", Told);
        InputQueue.Press(PointerButton.Left);
        InputQueue.Press(PointerButton.Right);
        Assert.Equal("ButtonDown, down Left", Told);
        Assert.True(pointer.IsButtonHeld(PointerButton.Left));
        InputQueue.Release(PointerButton.Right);
        InputQueue.Release(PointerButton.Left);
        Assert.Equal("Hover, click Left", Told);

        InputQueue.Press(PointerButton.Right);
        Frames();
        InputQueue.MoveMouse(middle + new Vector2(50, 0));
        Assert.Equal("ButtonDown, down Right, Dragging, start Right", Told);
        InputQueue.MouseLeft();
        Assert.Equal("Hover, end Right, None", Told);
    }

    /// <summary>Else the next tap would count as a finger that has been there for long.</summary>
    [Fact]
    public void A_button_that_was_let_go_over_a_menu_is_not_down_any_more()
    {
        InputQueue.MoveMouse(middle);
        InputQueue.Press(PointerButton.Right);
        Frames();
        var menu = scene.Add(new SceneObject("Menu", Place.All()) { new Canvas { SortingOrder = 1000 }, new Image() });
        Frames();
        InputQueue.Release(PointerButton.Right);
        Assert.Equal("Hover, ButtonDown, down Right, None", Told);
        menu.Destroy();
        Assert.Equal("Hover", Told);
        InputQueue.Press(PointerButton.Left);
        Frames();
        InputQueue.Release(PointerButton.Left);
        Assert.Equal("ButtonDown, down Left, Hover, click Left", Told);
    }

    [Fact]
    public void A_drag_lasts_until_the_last_finger_leaves()
    {
        var aside = new Vector2(0, 60);
        InputQueue.BeginTouch(1, middle);
        Frames();
        InputQueue.MoveTouch(1, middle + aside);
        Assert.EndsWith("Dragging, start Left", Told);
        InputQueue.BeginTouch(2, middle - aside);
        Frames();
        InputQueue.MoveTouch(2, middle);
        Frames();
        InputQueue.EndTouch(1, middle + aside);
        Assert.Equal("", Told);
        InputQueue.EndTouch(2, middle);
        Assert.EndsWith("end Left", Told);
    }

    sealed class Listener(string name, List<string> told) : CursorManager.IPointerCursor, CursorManager.IJoystickCursor
    {
        public void SetActive(bool active) => told.Add((active ? "+" : "-") + name);
        public void OnButtonDown(PointerButton button, Vector2 position) => told.Add($"{name} down");
        public void OnButtonUp(PointerButton button, Vector2 position) => told.Add($"{name} up");
        public void UpdateHoverTarget(PointerState state, Vector2 position) { }
        public void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot) => texture = Texture.White;
        public void SetMoveInput(Vector2 stick) { }
        public void OnSelectButtonDown() => told.Add($"{name} select");
        public void OnSelectButtonUp() { }
    }

    [Fact]
    public void Only_the_last_listener_for_the_device_in_use_is_active()
    {
        Listener squad = new("squad", told), ability = new("ability", told), stick = new("stick", told);
        cursors.PushPointerCursor(squad);
        cursors.PushPointerCursor(ability);
        cursors.PushJoystickCursor(stick);
        Assert.Equal("+squad, -squad, +ability", Told);

        InputQueue.MoveMouse(middle);
        Frames();
        Assert.Equal(Texture.White, Cursor.Picture);
        InputQueue.Press(PointerButton.Left);
        InputQueue.Release(PointerButton.Left);
        Frames();
        Assert.Equal("Hover, ButtonDown, ability down, down Left, Hover, ability up, click Left", Told);

        var pad = new Gamepad("Pad", 1, 2);
        InputQueue.Connect(pad);
        InputQueue.Press(pad, PadButton.North);
        Assert.Equal("-ability, +stick", Told);
        InputQueue.Press(pad, PadButton.South);
        Assert.Equal("stick select", Told);
        cursors.PopPointerCursor(ability);
        Assert.Equal("-ability", Told);

        InputQueue.MoveMouse(middle - Vector2.One);
        Assert.Equal("+squad, -stick", Told);
        InputQueue.Release(pad, PadButton.South);
        Frames();
        InputQueue.Press(pad, PadButton.South);    // only tells that the gamepad is used again
        Assert.Equal("-squad, +stick", Told);
        InputQueue.Disconnect(pad);
        Frames();
    }

    [Fact]
    public void The_mouse_pointer_hides_as_long_as_anybody_wants_it()
    {
        object a = new(), b = new();
        CursorWrapper.AddBlocker(a);
        CursorWrapper.AddBlocker(b);
        CursorWrapper.RemoveBlocker(a);
        Assert.False(Cursor.Visible);
        CursorWrapper.RemoveBlocker(b);
        Assert.True(Cursor.Visible);
    }

    [Fact]
    public void The_gamepad_in_use_is_missed_when_it_goes()
    {
        var lost = 0;
        Action count = () => lost++;
        InputHelpers.AddJoystickDisconnectedListener(count);
        Gamepad used = new("Used", 1, 2), other = new("Other", 1, 3);
        InputQueue.Connect(used);
        InputQueue.Connect(other);
        InputQueue.Press(used, PadButton.South);
        Frames();
        Assert.Equal((0, null), (used.Player?.Id, other.Player));
        InputQueue.Disconnect(other);
        Frames();
        Assert.Equal(0, lost);
        InputQueue.Disconnect(used);
        Frames();
        Assert.Equal(1, lost);
        InputHelpers.RemoveJoystickDisconnectedListener(count);
    }
}
