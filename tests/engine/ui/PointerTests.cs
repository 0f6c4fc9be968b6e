/*
 * Checks which objects hear of pointer events, and in which order, by feeding made-up mouse and
 * touch input through the queue and running frames. Recording components write what they hear into
 * one shared list; Do plays a line of steps, returns that list as text and empties it. Whatever
 * was recorded between two calls of Do, such as during Frames, therefore appears in the result of
 * the second. Pointer position and pressed buttons also carry over from step to step.
 */
namespace Tests.Engine.Interface;

public sealed class PointerTests : InterfaceTest
{
    /// <summary>
    /// Static, so that the nested components can write to it without knowing the test. xUnit makes
    /// a new instance for each test, so the constructor starts every one with an empty list.
    /// </summary>
    static readonly List<string> calls = [];

    public PointerTests() => calls.Clear();

    abstract class Recorder : Component
    {
        public Action<string>? on;

        /// <summary>
        /// Writes "name.event", then ".Right" or the like for other buttons than the left and "#1"
        /// for pointers with an id above 0. The entry is made before the callback runs, so it
        /// stands even if the callback throws.
        /// </summary>
        protected void Note(string what, PointerEvent e)
        {
            var button = e.Button == PointerButton.Left ? "" : "." + e.Button;
            calls.Add($"{Name}.{what}{button}{(e.PointerId > 0 ? "#" + e.PointerId : "")}");
            on?.Invoke(what);
        }
    }

    /// <summary>An element that takes everything but drags.</summary>
    sealed class Button : Recorder, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IPointerDrop
    {
        /// <summary>
        /// MayClick is asked first: a held press that has not become a drag reads as "enter
        /// pressed", even over another control.
        /// </summary>
        public void OnPointerEnter(PointerEvent e) => Note(e.MayClick ? "enter pressed" : e.IsDragging ? "enter dragging" : "enter", e);
        public void OnPointerExit(PointerEvent e) => Note("exit", e);
        public void OnPointerDown(PointerEvent e) => Note("down", e);
        public void OnPointerUp(PointerEvent e) => Note("up", e);
        public void OnPointerClick(PointerEvent e) => Note("click", e);
        public void OnPointerDrop(PointerEvent e) => Note("drop", e);
    }

    sealed class Pulled : Recorder, IDragStart, IDrag, IDragEnd, IPointerScroll
    {
        public void OnDragStart(PointerEvent e) => Note("start", e);
        public void OnDrag(PointerEvent e) => Note(FormattableString.Invariant($"drag {e.Delta.X}"), e);
        public void OnDragEnd(PointerEvent e) => Note(FormattableString.Invariant($"end {e.Delta.X}"), e);
        public void OnPointerScroll(PointerEvent e) => Note(FormattableString.Invariant($"scroll {e.Wheel.Y}"), e);
    }

    static Graphic Surface => new RawImage();

    /// <summary>
    /// Each step is a frame: "12" moves the mouse to x = 12, "+" presses, "-" releases, "r+"
    /// and "r-" the right button, "o" turns the wheel; several in one step come in one frame.
    /// </summary>
    static string Do(string steps)
    {
        foreach (var step in steps.Split(' '))
        {
            // Numbers are tried first; "+" and "-" alone do not parse and fall through to the
            // buttons. The height of 5 is the middle of boxes that are 10 high.
            if (float.TryParse(step, out var x)) InputQueue.MoveMouse(new(x, 5));
            else if (step == "o") InputQueue.TurnWheel(new(0, 1));
            else
            {
                var button = step[0] == 'r' ? PointerButton.Right : PointerButton.Left;
                if (step.Contains('+')) InputQueue.Press(button);
                if (step.Contains('-')) InputQueue.Release(button);
            }
            GameLoop.Frame(1.0 / 60);
        }
        var text = string.Join(", ", calls);
        calls.Clear();
        return text;
    }

    // a covers 0 to 100 and has a label of its own; b covers 100 to 200; both stand in a list that can be pulled.
    // Outside, x = 300, there is nothing.
    [Theory]
    [InlineData("300 50 60 300", "a.enter, a.exit")]
    [InlineData("50 + -", "a.enter, a.down, a.up, a.click")]
    [InlineData("50 + 55 -", "a.enter, a.down, a.up, a.click")]
    [InlineData("95 + 103 -", "a.enter, a.down, a.exit, b.enter pressed, a.up")]
    [InlineData("50 + 70 75 -", "a.enter, a.down, a.up, list.start, list.drag 20, list.drag 5, a.drop, list.end 0")]
    [InlineData("50 + 150 -", "a.enter, a.down, a.exit, b.enter pressed, a.up, list.start, list.drag 100, b.drop, list.end 0")]
    [InlineData("50 + 170 300 - 150",
        "a.enter, a.down, a.exit, b.enter pressed, a.up, list.start, list.drag 120, b.exit, list.drag 130, list.end 0, b.enter")]
    [InlineData("50 + r+ r- -", "a.enter, a.down, a.down.Right, a.up.Right, a.click.Right, a.up, a.click")]
    [InlineData("300 + 50 -", "a.enter pressed")]
    [InlineData("50 o", "a.enter, list.scroll 1")]
    public void Everything_comes_once_and_in_its_order(string steps, string expected)
    {
        var list = canvas.Add(Box("list", 0, 0, 200, 10, new Pulled()));
        // Add returns the child, so the label lands inside a. At x = 50 it lies on top but handles
        // nothing itself, and the events have to climb to a, or for drags and the wheel to the
        // list.
        list.Add(Box("a", 0, 0, 100, 10, new Button(), Surface)).Add(Box("label", 20, 0, 60, 10, Surface));
        list.Add(Box("b", 100, 0, 100, 10, new Button(), Surface));
        Frames();
        // Moves of 5 and 8 start no drag, one of 20 does. The pressed control then gets its up
        // without a click, and the first drag counts the whole way from the press, 50 to 70. The
        // release frame brings no movement, hence "end 0".
        Assert.Equal(expected, Do(steps));
    }

    [Fact]
    public void Release_and_click_come_in_one_frame_before_any_update()
    {
        var frames = new List<int>();
        canvas.Add(Box("a", 0, 0, 10, 10, new Button { on = _ => frames.Add(Time.Frame) }, Surface));
        Frames();
        Do("5 + -");
        // The last two entries are the up and the click.
        Assert.Equal(frames[^1], frames[^2]);
    }

    [Fact]
    public void Fingers_press_like_the_mouse_each_for_itself_and_leave_nothing_behind()
    {
        canvas.Add(Box("a", 0, 0, 100, 10, new Button(), Surface));
        canvas.Add(Box("b", 100, 0, 100, 10, new Button(), Surface));
        Frames();
        InputQueue.BeginTouch(7, new(50, 5));
        Frames();
        InputQueue.BeginTouch(8, new(150, 5));
        Frames();
        // Touches 7 and 8 are reported as pointers 1 and 2. The second is lifted over a after a
        // press on b, so it leaves b, enters a, gives b its up and clicks nothing; a lifted finger
        // also leaves what it was over.
        InputQueue.EndTouch(7, new(50, 5));
        Frames();
        InputQueue.EndTouch(8, new(50, 5));
        Frames();
        Assert.Equal("a.enter#1, a.down#1, b.enter#2, b.down#2, a.up#1, a.click#1, a.exit#1, b.exit#2, a.enter pressed#2, b.up#2, a.exit#2",
            string.Join(", ", calls));
    }

    [Theory]
    [InlineData("destroy", "")]
    [InlineData("hide", "")]
    [InlineData("disable", "")]
    [InlineData("hide and show", "a.enter pressed")]
    [InlineData("move", "a.exit, a.up")]
    [InlineData("lose focus", "a.up")]
    public void Nothing_that_happens_to_a_pressed_control_leaves_the_pointer_stuck(string what, string expected)
    {
        var a = canvas.Add(Box("a", 0, 0, 100, 10, new Button(), Surface));
        canvas.Add(Box("b", 100, 0, 100, 10, new Button(), new Pulled(), Surface));
        Frames();
        Do("50 +");
        // The press is still held here. A control that is destroyed, hidden or disabled hears
        // nothing more, while one that merely moved away still gets its exit and its up. Shown
        // again, it is entered anew, but the old press is forgotten.
        switch (what)
        {
            case "destroy": a.Destroy(); break;
            case "hide": a.Active = false; break;
            case "disable": a.Get<Button>()!.Enabled = false; break;
            case "hide and show": a.Active = false; a.Active = true; break;
            case "move": a.Transform.LocalPosition += new Vector3(0, 100, 0); break;
            case "lose focus": InputQueue.LoseFocus(); break;
        }
        Frames();
        Assert.Equal(expected, Do("-"));
        if (what == "lose focus") return;   // the mouse is elsewhere
        // Only the end is compared, since a control that was shown again first reports its exit.
        Assert.EndsWith("b.enter, b.down, b.up, b.click", Do("150 + -"));
    }

    [Fact]
    public void A_control_that_hides_itself_when_pressed_gets_no_release()
    {
        var a = Box("a", 0, 0, 100, 10, Surface);
        // Added after the box is made because the callback needs the variable. Only "down"
        // switches the object off, and neither up nor exit may follow.
        a.Add(new Button { on = what => a.Active = what != "down" });
        canvas.Add(a);
        Frames();
        Assert.Equal("a.enter, a.down", Do("50 + -"));
    }

    [Fact]
    public void A_failing_handler_is_named_and_the_next_one_still_hears()
    {
        canvas.Add(Box("a", 0, 0, 100, 10, new Button { on = _ => throw new InvalidOperationException("no") }, new Button(), Surface));
        Frames();
        Assert.Equal("a.enter, a.enter", Do("50"));
        Assert.Contains("canvas/a", Assert.Single(TakeExceptions()));
    }

    [Fact]
    public void The_pointer_finds_what_is_on_top_and_passes_through_what_lets_it()
    {
        var low = canvas.Add(Box("low", 0, 0, 100, 10, Surface, new Button()));
        var high = canvas.Add(Box("high", 0, 0, 100, 10, Surface, new Button()));
        // Now high covers 0 to 70, so 60 hits it and 80 finds low. The zero depth leaves a matrix
        // without an inverse, which the search has to cope with.
        high.Transform.LocalScale = new(0.7f, 0.7f, 0);
        Frames();
        Assert.Equal("high.enter", Do("60"));
        Assert.Equal("high.exit, low.enter", Do("80"));

        Change(() => high.Get<Graphic>()!.CatchesPointer = false, "");
        Change(() => high.Get<Graphic>()!.CatchesPointer = true, "low.exit, high.enter");
        var group = high.Add(new CanvasGroup { BlocksPointer = false });
        Change(() => { }, "high.exit, low.enter");
        // Invisible by its alpha, the group still catches the pointer.
        Change(() => (group.BlocksPointer, group.Alpha) = (true, 0), "low.exit, high.enter");
        Change(() => low.SiblingIndex = 1, "high.exit, low.enter");

        // The expected text depends on where the change before left the pointer, so these calls
        // cannot be reordered.
        void Change(Action change, string expected)
        {
            change();
            Frames();   // the order is that of the last picture
            Assert.Equal(expected, Do("60"));
        }
    }

    [Fact]
    public void Masks_keep_the_pointer_off_what_they_hide()
    {
        canvas.Add(Box("behind", 0, 0, 200, 10, Surface, new Button()));
        // The mask cuts the row off at 50, so 60 falls through to what is behind. The hole works
        // the other way round: shade covers 100 to 160 but gives way from 120 to 140, until the
        // hole is disabled.
        var cut = canvas.Add(Box("cut", 0, 0, 50, 10, new RectMask()));
        cut.Add(Box("row", 0, 0, 100, 10, Surface, new Button()));
        var hole = canvas.Add(Box("hole", 120, 0, 20, 10, Surface, new Hole()));
        hole.Add(Box("shade", -20, 0, 60, 10, Surface, new Button()));
        Frames();
        Assert.Equal("row.enter", Do("40"));
        Assert.Equal("row.exit, behind.enter", Do("60"));
        Assert.Equal("behind.exit, shade.enter", Do("110"));
        Assert.Equal("shade.exit, behind.enter", Do("130"));
        hole.Get<Hole>()!.Enabled = false;
        Frames();
        Assert.Equal("behind.exit, shade.enter", Do("131"));
    }
}
