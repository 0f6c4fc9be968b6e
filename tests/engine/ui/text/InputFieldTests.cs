/*
 * Checks a text field from typing, keys, composing and the pointer through to its value, its
 * selection and the text it shows. The constructor builds one field of 300 × 60 at (100, 100) with
 * its text and placeholder as children. Insert and Press speak to the field directly and need no
 * focus, while InputQueue takes the way of real input and needs frames before its effect can be
 * read. Shown puts value and selection into one string for comparison.
 */
namespace Tests.Engine.Interface;

public sealed class InputFieldTests : InterfaceTest
{
    readonly InputField input;
    readonly Text text = new() { Alignment = TextAlignment.MiddleLeft, Wraps = false }, placeholder = new() { Value = "Name" };

    public InputFieldTests()
    {
        input = new() { Text = text, Placeholder = placeholder };
        canvas.Add(Box("field", 100, 100, 300, 60, input));
        input.Object.Add(Box("text", 0, 0, 300, 60, text));
        input.Object.Add(Box("placeholder", 0, 0, 300, 60, placeholder));
        Frames();
    }

    void Press(Key key, Modifiers modifiers = Modifiers.None) => input.Take(new(key, modifiers, ""));

    /// <summary>
    /// Press, drag and release come in separate frames, so the field sees the press before the
    /// pointer moves on. A dragTo of 0 means a plain click.
    /// </summary>
    void Click(Vector2 place, float dragTo = 0)
    {
        InputQueue.MoveMouse(place);
        InputQueue.Press(PointerButton.Left);
        Frames();
        if (dragTo > 0)
        {
            InputQueue.MoveMouse(place with { X = dragTo });
            Frames();
        }
        InputQueue.Release(PointerButton.Left);
        Frames();
    }

    /// <summary>The value with the selection in brackets, or a bar for the caret.</summary>
    string Shown
    {
        get
        {
            var (start, end) = input.Selection;
            // The closing bracket goes in first, because inserting at the start would shift the
            // end.
            return start == end ? input.Value.Insert(start, "|") : input.Value.Insert(end, "]").Insert(start, "[");
        }
    }

    [Fact]
    public void A_click_gives_it_the_keyboard_and_one_elsewhere_takes_it_back()
    {
        // Typed before the field has the keyboard, so it must not turn up later.
        InputQueue.Type("lost");
        Frames();
        Click(new(150, 130));
        Assert.True(input.IsFocused);
        InputQueue.Type("Eira");
        InputQueue.Press(Key.Left);
        InputQueue.Release(Key.Left);
        Frames(2);
        Assert.Equal("Eir|a", Shown);
        Assert.Equal("Eira", text.Value);
        Assert.False(placeholder.Object.Active);

        Click(new(800, 400));
        Assert.False(input.IsFocused || Typing.IsOn);
        InputQueue.Type("lost");
        Frames();
        Assert.Equal("Eira", input.Value);
        // The placeholder comes back at once, without a frame.
        input.Value = "";
        Assert.True(placeholder.Object.Active);
    }

    [Fact]
    public void Characters_come_with_their_marks_and_words_as_the_language_has_them()
    {
        input.Insert("Hold e\u0301 👨‍👩‍👧");
        // Three presses take the family emoji, the space and the e with its accent, each as one
        // character although two of them consist of several code points.
        Press(Key.Backspace);
        Press(Key.Backspace);
        Press(Key.Backspace);
        Assert.Equal("Hold |", Shown);
        input.Insert("the beach");
        Press(Key.Left, Modifiers.Control);
        Assert.Equal("Hold the |beach", Shown);
        Press(Key.Left, Modifiers.Control | Modifiers.Shift);
        Assert.Equal("Hold [the ]beach", Shown);
        input.Insert("a");
        Press(Key.Home);
        // Deletes "Hold " up to the next word, after "a" has replaced the selected "the ".
        Press(Key.Delete, Modifiers.Control);
        Assert.Equal("|abeach", Shown);
        // Thai is written without spaces, so the end of the word has to come from knowledge of the
        // language.
        input.Value = "เรือยาวมาถึง";
        Press(Key.Home);
        Press(Key.Right, Modifiers.Control);
        Assert.Equal("เรือยาว|มาถึง", Shown);
    }

    [Fact]
    public void Arabic_is_walked_through_as_it_is_seen()
    {
        input.Insert("سفن");
        // The caret stands after the last letter, which is the left end. Right therefore goes back
        // in the string, from 3 to 2, and the second Left finds nothing further to go to.
        Press(Key.Right);
        Assert.Equal("سف|ن", Shown);
        Press(Key.Left);
        Press(Key.Left);
        Assert.Equal("سفن|", Shown);
        Assert.Equal(text.CharacterRect(2).X, text.Layout.CaretRect(3).X);
        Assert.Equal(text.CharacterRect(0).Max.X, text.Layout.CaretRect(0).X);
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("سفن", 0)]
    [InlineData("سفن", 3)]
    [InlineData("Throws a line down to the beach below", 37)]
    public void A_mirrored_field_shows_its_caret_beside_the_letters(string value, int caret)
    {
        text.Direction = TextDirection.RightToLeft;
        input.RectTransform.Pivot = text.RectTransform.Pivot = new(0.5f);
        text.RectTransform.Fill();
        // Both are flipped, so the letters read normally while the caret is placed in the flipped
        // space of the field. The two places are compared after being brought into common
        // coordinates.
        input.Transform.LocalScale = text.Transform.LocalScale = new(-1, 1, 1);    // words are turned back
        input.Value = value;
        input.Select(caret, caret);
        var drawn = input.Transform.TransformPoint(new(input.CaretPlace.Centre, 0)).X;
        Assert.Equal(text.Transform.TransformPoint(new(text.Layout.CaretRect(caret).X, 0, 0)).X, drawn, 2f);
        Assert.InRange(input.CaretPlace.X, input.RectTransform.Rect.X, input.RectTransform.Rect.Max.X - 3);
    }

    [Fact]
    public void Copies_cuts_and_pastes_one_line_within_the_limit()
    {
        input.Limit = 8;
        input.Insert("Eira\nof Skarholm");
        // The line break is dropped before the limit counts, which leaves "Eiraof S" with 8.
        Assert.Equal("Eiraof S|", Shown);
        Press(Key.A, Modifiers.Control);
        Press(Key.X, Modifiers.Control);
        Assert.Equal("|", Shown);
        Press(Key.V, Modifiers.Control);
        Press(Key.V, Modifiers.Control);
        Assert.Equal("Eiraof S|", Shown);
        Press(Key.Backspace);
        // Seven are taken, and this character is a surrogate pair, so it is left out whole instead
        // of being cut in half.
        input.Insert("𠮷");   // needs two
        Assert.Equal("Eiraof |", Shown);
    }

    [Fact]
    public void What_is_being_composed_is_shown_but_not_yet_written()
    {
        input.Focus();
        input.Insert("ab");
        Press(Key.Left);
        InputQueue.Compose("にほ", 2);
        Frames();
        Assert.Equal(("ab", "aにほb"), (input.Value, text.Value));
        // Ending the composition and typing the result come in one frame, as the caret must still
        // stand between a and b.
        InputQueue.Compose("", 0);
        InputQueue.Type("日本");
        Frames();
        Assert.Equal(("a日本b", "a日本b"), (input.Value, text.Value));
    }

    [Fact]
    public void The_pointer_finds_the_gap_between_letters_and_drags_a_selection()
    {
        input.Value = "longship";
        var place = text.CharacterRect(4);
        // Two units past the left edge of the fifth letter, the nearest gap is the one before it,
        // at index 4.
        var gap = text.Transform.TransformPoint(new(place.X + 2, place.Centre.Y, 0)).XY();
        var end = text.Transform.TransformPoint(new(text.CharacterRect(6).X, 0, 0)).X;
        Click(gap);
        Assert.Equal("long|ship", Shown);
        Click(gap, dragTo: end);
        Assert.Equal("long[sh]ip", Shown);
    }

    [Fact]
    public void A_long_line_slides_so_that_the_caret_stays_in_the_field()
    {
        input.Insert("Throws a line down to the beach below");
        // The whole line is wider than the field, so the text itself has slid left; after Home it
        // must be back at the start.
        Assert.InRange(CaretInField(), 250, 300);
        Press(Key.Home);
        Assert.InRange(CaretInField(), 0, 1);

        float CaretInField() =>
            input.RectTransform.InverseTransformPoint(text.Transform.TransformPoint(new(text.Layout.CaretRect(input.Caret).X, 0, 0))).X;
    }

    [Fact]
    public void Enter_submits_what_is_written()
    {
        var news = new List<string>();
        input.Changed += v => news.Add(v);
        input.Submitted += v => news.Add(v + "!");
        input.Focus();
        InputQueue.Type("Eira");
        InputQueue.Press(Key.Enter);
        InputQueue.Release(Key.Enter);
        Frames(2);
        // The four letters come as one change, and the change is told before the submission.
        Assert.Equal(["Eira", "Eira!"], news);
        Assert.False(input.IsFocused);
    }
}
