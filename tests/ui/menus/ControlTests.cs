using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>How a control answers pointer, fingers, keys and gamepad.</summary>
public sealed class ControlTests : MenuTest
{
    sealed class Plain : UIMenu;

    readonly Plain menu;
    readonly UIClickable button;
    readonly List<InteractableState> states = [];
    readonly SoundBook before = Sounds.Book;

    public ControlTests()
    {
        Sounds.Book = new(("test.sound", """
            bus Interface for UI/
            event UI/ButtonClick
              loop 1
              noise pink
            event UI/Own
              loop 1
              noise pink
            event UI/Mark
              loop 1
              noise pink
            """));
        menu = Menu<Plain>(("a", 100, 100), ("b", 300, 100));
        menu.OpenMenu();
        Frames();
        button = ButtonOf(menu, "a");
        button.stateChanged += states.Add;
    }

    Look Look => button.Get<Look>()!;

    [Fact]
    public void A_mouse_hovers_presses_and_clicks_in_the_same_frame()
    {
        InputQueue.MoveMouse(new(100, 100));
        Frames();
        Assert.Equal(ControlState.Hover, Look.state);
        InputQueue.Press(PointerButton.Left);
        Frames();
        Assert.Equal(ControlState.Pressed, Look.state);
        InputQueue.Release(PointerButton.Left);
        Frames();
        Assert.Equal(["a"], pressed);
        Assert.Equal([InteractableState.Hover, InteractableState.PointerButtonDown,
            InteractableState.None, InteractableState.Hover], states);

        Press(PointerButton.Right);
        Assert.Single(pressed);
    }

    [Fact]
    public void A_press_has_one_sound()
    {
        var own = Controls.Disc("Own", RectTransform.At(default, new(80), new(400, 60)), "arrow",
            static () => AudioEventWrapper.PostEvent("UI/Own"));
        menu.Object.Add(own);
        Click(own);
        Assert.Equal("Own", Heard);
        Sounds.Stop("UI/Own");
        button.navigable!.selectSound = "UI/Mark";
        button.clicked += () => button.selected = true;
        Click(button.Object);
        Assert.Equal("ButtonClick", Heard);
    }

    [Fact]
    public void A_mark_is_heard_when_it_comes_but_not_when_it_was_there_before()
    {
        button.navigable!.selectSound = "UI/Mark";
        button.Object.Active = false;
        button.Object.Active = true;
        button.selected = true;
        Assert.Equal("", Heard);
        button.selected = false;
        Frames();
        button.selected = true;
        Assert.Equal("Mark", Heard);
    }

    static string Heard => string.Join(' ', Sounds.Names.Where(static name => Sounds.IsPlaying(name)).Select(static name => name[3..]));

    [Fact]
    public void A_finger_never_hovers()
    {
        Profile.settings.cursorBehaviour = UserSettings.CursorBehaviour.Touch;
        try
        {
            InputQueue.BeginTouch(1, new(100, 100));
            Frames();
            InputQueue.EndTouch(1, new(100, 100));
            Frames();
        }
        finally
        {
            Profile.settings.cursorBehaviour = UserSettings.CursorBehaviour.TwoButton;
            Profile.settings.Apply(markDirty: false);    // shows the pointer again
        }
        Assert.Equal([InteractableState.PointerButtonDown, InteractableState.None], states);
        Assert.Equal(["a"], pressed);
    }

    [Fact]
    public void A_closed_control_refuses()
    {
        var refusals = 0;
        button.disabledClicked += () => refusals++;
        button.disabled = true;
        Assert.Equal(ControlState.Closed, Look.state);
        Click(button.Object);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.Equal(2, refusals);
        Assert.Empty(pressed);
        button.disabled = false;
        Assert.Equal(ControlState.Focus, Look.state);
    }

    [Fact]
    public void The_focus_outdoes_the_pointer_and_a_pad_has_no_mouse()
    {
        var pad = TakePad();
        Assert.Equal(ControlState.Focus, Look.state);
        InputQueue.Press(pad, PadButton.South);
        Frames();
        Assert.Equal(["a"], pressed);
        // the face has sunk in this very frame
        Assert.InRange(((RectTransform)button.Object.Child("Face")!.Transform).AnchoredPosition.Y, -6, -4);
    }

    [Fact]
    public void A_line_of_a_list_darkens_in_the_frame_in_which_a_key_presses_it()
    {
        var line = Controls.Row("Line", 40, "mail", Words.Plain("line"), default, () => pressed.Add("line"));
        menu.Object.Add(line);
        foreach (var other in (string[])["a", "b"]) menu.Object.Child(other)!.Active = false;
        Press(Key.Down);
        InputQueue.Press(Key.Enter);
        Frames();
        Assert.Equal(["line"], pressed);
        Assert.InRange(line.Get<RowLook>()!.ground.Colour.A, 0.6f, 1);    // the focus alone is fainter
    }

    [Fact]
    public void Selecting_shows_and_ends_when_the_control_goes()
    {
        button.selected = true;
        Assert.Equal(ControlState.Chosen, Look.state);
        button.Object.Active = false;
        Assert.False(button.selected);
    }

    public override void Dispose()
    {
        Sounds.Book = before;
        base.Dispose();
    }
}
