namespace Tests.Engine.Input;

public sealed class DeviceTests : WorldTest
{
    static readonly Keyboard keyboard = Controllers.Keyboard;
    static readonly Mouse mouse = Controllers.Mouse;

    /// <summary>
    /// Each letter before a bar is an event between two frames: D down, U up. After it,
    /// what each frame sees: P pressed, H held on, R released, dot nothing.
    /// </summary>
    [Theory]
    [InlineData("D  | PHH")]
    [InlineData("DU | PR.")]
    [InlineData("DUDU | PRPR.")]
    [InlineData("D,,U | PHR.")]
    [InlineData("D,UD | PRPH")]
    [InlineData("D,UDU | PRPR.")]
    [InlineData("DD,UU | PR.")]
    public void Every_press_is_seen_once(string course)
    {
        var (input, expected) = (course.Split('|')[0].Trim().Split(','), course.Split('|')[1].Trim());
        var seen = "";
        for (var frame = 0; frame < expected.Length; frame++)
        {
            foreach (var e in frame < input.Length ? input[frame] : "")
                if (e == 'D') InputQueue.Press(Key.Space);
                else InputQueue.Release(Key.Space);
            Frames();
            var key = keyboard[Key.Space];
            seen += key.Pressed ? 'P' : key.Released ? 'R' : key.Held ? 'H' : '.';
        }
        Assert.Equal(expected, seen);
    }

    [Fact]
    public void A_click_happens_where_it_was_made()
    {
        InputQueue.MoveMouse(new(10, 20));
        InputQueue.Press(PointerButton.Left);
        InputQueue.Release(PointerButton.Left);
        InputQueue.MoveMouse(new(500, 300));

        Frames();
        Assert.Equal((new Vector2(10, 20), PointerButtons.Left), (Pointer.Position, Pointer.Pressed));
        Frames();
        Assert.Equal((new Vector2(10, 20), PointerButtons.Left), (Pointer.Position, Pointer.Released));
        Frames();
        Assert.Equal((new Vector2(500, 300), new Vector2(490, 280)), (Pointer.Position, Pointer.Delta));
    }

    [Fact]
    public void Fingers_are_pointers_with_the_lowest_free_number()
    {
        InputQueue.BeginTouch(finger: 70, new(10, 10));
        InputQueue.BeginTouch(finger: 71, new(90, 10));
        InputQueue.MoveTouch(finger: 70, new(10, 40));
        Frames();
        Assert.Equal([(1, TouchPhase.Began), (2, TouchPhase.Began)], Controllers.Touches.Select(t => (t.Id, t.Phase)));

        InputQueue.EndTouch(finger: 70, new(10, 50));
        Frames();
        Assert.Equal(new Touch(1, new(10, 50), new(0, 40), TouchPhase.Ended), Controllers.Touches[0] with { Finger = 0 });
        Assert.Equal(PointerButtons.Left, Controllers.Pointers[0].Released);

        InputQueue.BeginTouch(finger: 72, new(5, 5));
        Frames();
        Assert.Equal([2, 1], Controllers.Touches.Select(t => t.Id));
        // The mouse is where the first finger is, and hovers over nothing while there are fingers.
        Assert.Equal(new Vector2(90, 10), mouse.Position);
        Assert.Equal([2, 1], Controllers.Pointers.Select(p => p.Id));
    }

    static PointerFrame Pointer => Assert.Single(Controllers.Pointers);
}
