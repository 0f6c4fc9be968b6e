/*
 * Checks that while Typing is on, presses, repeats and texts become strokes in the order they were
 * queued, and that neither mapped actions nor the keyboard's own state react to them.
 */
namespace Tests.Engine.Input;

public sealed class TypingTests : WorldTest
{
    [Fact]
    public void What_is_typed_comes_in_order_and_does_nothing_else()
    {
        InputPlayer.DefaultMaps = [new InputMap(ControllerKind.Keyboard) { { "Menu", Key.N }, { "Submit", Key.Enter } }];
        var player = InputPlayer.Get(0);
        Typing.Start(new(0, 0, 100, 20));

        InputQueue.Press(Key.LeftShift);
        InputQueue.Press(Key.N);
        InputQueue.Type("Ñ");
        InputQueue.Repeat(Key.Backspace);
        InputQueue.Type("o");
        InputQueue.Press(Key.Enter);
        Frames();
        Assert.Equal(
        [
            new(Key.LeftShift, Modifiers.Shift, ""), new(Key.N, Modifiers.Shift, ""), new(Key.None, Modifiers.Shift, "Ñ"),
            new(Key.Backspace, Modifiers.Shift, ""), new(Key.None, Modifiers.Shift, "o"), new(Key.Enter, Modifiers.Shift, ""),
        ], Typing.Strokes);
        Assert.False(player["Menu"].Held);
        Assert.False(Controllers.Keyboard[Key.N].Held);

        // The caret at 5 lies beyond the two characters of "ni" and is cut to 2. The strokes read
        // above are gone by now, so the count is 0.
        InputQueue.Compose("ni", 5);
        Frames();
        Assert.Equal(("ni", 2, 0), (Typing.Composing, Typing.ComposingCaret, Typing.Strokes.Count));

        // The key that ended the text is still held.
        Typing.Stop();
        Frames(2);
        Assert.Equal((false, ""), (player["Submit"].Held, Typing.Composing));
    }
}
