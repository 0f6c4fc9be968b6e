using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Questions to the player, and what his answers do.</summary>
public sealed class DialogTests : MenuTest
{
    readonly MessageBoxManagerUIMenu box;
    readonly List<string> answers = [];

    public DialogTests()
    {
        canvas.Add(new SceneObject("Dialogs", new RectTransform().Fill())
        {
            new GameSetup(), MessageBoxManagerUIMenu.Build(), ModalOverlayPool.Build(),
        });
        box = MessageBoxManagerUIMenu.instance;
    }

    Action Say(string answer) => () => answers.Add(answer);

    void Answer(string button) => box.Object.Child("Card/" + button)!.Get<UIClickable>()!.OnClick();

    string Buttons =>
        string.Join(" ", box.Object.Child("Card")!.Children.Where(c => c.Active && c.Get<UIClickable>() is not null).Select(c => c.Name));

    [Theory]
    [InlineData(MessageBoxButtons.ONE, "Middle", "yes")]
    [InlineData(MessageBoxButtons.TWO, "Left Right", "no yes")]
    [InlineData(MessageBoxButtons.WatchAd, "Left Sure", "no yes")]
    public void Each_button_has_its_answer_and_closes(MessageBoxButtons layout, string buttons, string expected)
    {
        foreach (var button in buttons.Split(' '))
        {
            box.Show(layout, "PAUSE/RESTART_TEXT", Say("yes"), Say("no"));
            Assert.Equal(buttons, Buttons);
            Answer(button);
            Assert.False(box.isOpen);
        }
        Assert.Equal(expected, string.Join(" ", answers));
    }

    [Fact]
    public void An_answer_may_lead_to_the_next_question()
    {
        box.Show(MessageBoxButtons.TWO, "PAUSE/RESTART_TEXT",
            () => box.Show(MessageBoxButtons.ONE, "PAUSE/LEAVE_TEXT", Say("second")), Say("never"));
        Answer("Right");
        Assert.True(box.isOpen);
        Answer("Middle");
        Assert.False(box.isOpen);

        box.Show(MessageBoxButtons.TWO, "PAUSE/RESTART_TEXT", null, Say("old"));
        Answer("Right");
        box.ShowGoToShop("Error/8");
        Answer("Left");    // the message has no action for this answer
        Assert.Equal(["second"], answers);

        box.Show(MessageBoxButtons.ONE, "PAUSE/RESTART_TEXT", Say("read"));
        Frames(30);
        Press(Key.Escape);
        Assert.True(box.isOpen);
        box.Show(MessageBoxButtons.ONE, "PAUSE/RESTART_TEXT");    // nothing waits for the answer
        Press(Key.Escape);
        Assert.True(box.isOpen);    // the key was meant for what was there before
        Frames(30);
        Press(Key.Escape);
        Assert.False(box.isOpen);
        box.Show(MessageBoxButtons.TWO, "PAUSE/RESTART_TEXT", Say("yes"), Say("no"));
        Press(Key.Escape);
        Assert.Equal((false, "no"), (box.isOpen, answers[^1]));
        box.Show(MessageBoxButtons.WatchAd, "Error/TIPS/LowVIT", Say("film"), Say("battle without it"));
        Press(Key.Escape);
        Assert.Equal((false, "no"), (box.isOpen, answers[^1]));
    }

    [Fact]
    public void The_second_press_of_a_double_one_answers_no_question()
    {
        var menu = Menu<UIMenu>(("Use", 100, 100));
        ButtonOf(menu, "Use").clicked += () => box.Show(MessageBoxButtons.TWO, "PAUSE/RESTART_TEXT", Say("yes"), Say("no"));
        menu.OpenMenu();
        for (var i = 0; i < 3; i++) Press(Key.Enter);    // the first press only shows the focus
        Assert.Empty(answers);
        Frames(17);    // enough for somebody who knows the question
        Press(Key.Enter);
        Assert.Equal(["yes"], answers);

        box.Show(MessageBoxButtons.ONE, "PAUSE/LEAVE_TEXT", () => box.Show(MessageBoxButtons.TWO, "PAUSE/RESTART_TEXT", Say("next")));
        Frames(30);
        for (var i = 0; i < 2; i++) Press(Key.Enter);
        Assert.Equal((true, 1), (box.isOpen, answers.Count));
    }

    [Theory]
    [InlineData(LoginHub.MessageBoxLayout.OK_Only, "Middle", LoginHub.MessageBoxResult.OK)]
    [InlineData(LoginHub.MessageBoxLayout.OK_Cross, "Left", LoginHub.MessageBoxResult.Cross)]
    [InlineData(LoginHub.MessageBoxLayout.Left_Right, "Right", LoginHub.MessageBoxResult.OK)]
    [InlineData(LoginHub.MessageBoxLayout.Left_Right, "Left", LoginHub.MessageBoxResult.Right)]
    public void The_game_itself_asks_too_and_gets_each_answer(
        LoginHub.MessageBoxLayout layout, string button, LoginHub.MessageBoxResult expected)
    {
        foreach (var question in (string[])["network", "battle"])
            LoginHub.ShowMessageBox!(question, layout, result => answers.Add($"{question} {result}"));
        // What the player did when the question came was meant for something else
        Press(Key.Escape);
        Click(box.Object.Child("Card/" + button)!);
        Assert.Empty(answers);
        Answer(button);
        Assert.True(box.isOpen);
        Answer(button);
        Assert.Equal([$"network {expected}", $"battle {expected}"], answers);
        Assert.False(box.isOpen);

        LoginHub.ShowMessageBox!("again", layout, result => answers.Add($"again {result}"));
        box.Show(MessageBoxButtons.ONE, "Error/TIPS/Network");    // a command has failed in the meantime
        Answer("Middle");
        manager.CloseAllMenus();    // as the pause does when it ends
        Assert.True(box.isOpen);
        Answer(button);
        Assert.Equal((false, $"again {expected}"), (box.isOpen, answers[^1]));
    }

    /// <summary>The result of a battle, for one. It is seen below the question.</summary>
    [Fact]
    public void A_question_keeps_the_keys_when_something_else_opens_by_itself()
    {
        var card = Menu<UIMenu>(("Again", 100, 100));
        ButtonOf(card, "Again").clicked += Say("again");
        LoginHub.ShowMessageBox!("network", LoginHub.MessageBoxLayout.OK_Only, result => answers.Add($"network {result}"));
        card.OpenMenu();
        Frames(60);
        for (var i = 0; i < 2; i++) Press(Key.Enter);    // the first press only shows the focus
        Assert.Equal(["network OK"], answers);
        Assert.True(card.isTop);
    }

    [Fact]
    public void Overlays_lie_over_each_other_and_come_back_to_the_pool_once()
    {
        var first = ModalOverlay.Get().SetText("SETTINGS/RESTORE_WARNING/TITLE", "SETTINGS/RESTORE_WARNING/MESSAGE", withCancel: true);
        var mayClose = false;
        var ok = first.AddOk(() => mayClose);
        Frames(12);
        Press(Key.Enter);
        Assert.Same(ok.navigable, first.focus);    // the focus is on OK rather than on Cancel

        var second = ModalOverlay.Get().Alert("UI/COMMON/ERROR", "Error/1");
        Assert.NotSame(first, second);
        Frames(12);
        Assert.Equal((false, true), (first.Object.Active, second.isTop));
        Press(Key.Escape);    // the dialog can only be left by its button
        Assert.True(second.isOpen);
        second.CloseMenu();
        second.CloseMenu();
        Frames(12);
        Assert.True(first.isTop && first.Object.Active);

        ok.OnButtonClickedHandler();
        Assert.True(first.isOpen);
        mayClose = true;
        ok.OnButtonClickedHandler();
        Assert.False(first.isOpen);
        Assert.NotEmpty(ModalOverlayPool.overlays.inUse);    // the dialog still fades away
        Frames(40);
        Assert.Empty(ModalOverlayPool.overlays.inUse);
        Assert.Equal(2, ModalOverlayPool.overlays.available.Distinct().Count());
    }

    [Fact]
    public void A_prompt_stays_until_its_line_is_good()
    {
        var overlay = ModalOverlay.Get().Prompt("SETTINGS/ACCOUNT/GIFT_CODE", "Error/13",
            "SETTINGS/ACCOUNT/GIFT_CODE_HINT", text => text == "gull", withCancel: true);
        Frames(20);
        foreach (var (word, isGood) in ((string, bool)[])[("goat", false), ("gull", true)])
        {
            InputQueue.Type(word);    // in place of the word before
            Press(Key.Enter);
            Assert.Equal((word, !isGood), (overlay.inputField.Value, overlay.isOpen));
        }
        Frames(40);
        ModalOverlay.Get().Alert("UI/COMMON/ERROR", "Error/1");
        Assert.False(overlay.inputLine.Active);
    }

    [Fact]
    public void Keys_find_back_into_the_line_of_a_prompt()
    {
        var overlay = ModalOverlay.Get().Prompt("SETTINGS/ACCOUNT/GIFT_CODE", "Error/13",
            "SETTINGS/ACCOUNT/GIFT_CODE_HINT", static text => text == "gull", withCancel: true);
        Frames(20);
        InputQueue.Type("goat");
        Press(Key.Escape);
        Assert.Equal((false, true), (overlay.inputField.IsFocused, overlay.isOpen));
        Press(Key.Down);
        Press(Key.Down);
        Assert.NotNull((overlay.focus as Component)!.Get<ButtonWidget>());
        Press(Key.Up);
        Assert.Equal("Input", Focus(overlay));
        Press(Key.Enter);
        Assert.True(overlay.inputField.IsFocused);
        InputQueue.Type("gull");    // in place of the word before
        Press(Key.Enter);
        Assert.False(overlay.isOpen);
    }
}
