using Qel.UISystem;
using Varnhold.Skerrywar.UI;
using Language = Varnhold.Skerrywar.UserSettings.Language;

namespace Tests.UI;

/// <summary>Rows of generated menus, used as by a player.</summary>
public sealed class WidgetTests : MenuTest
{
    sealed class Options : GeneratedMenu
    {
        public int volume = 9, choice, most = 10;
        public bool isOn;
        public IntWidget scale = null!;
        public BoolWidget toggle = null!;
        public MultiSelectWidget select = null!, onOff = null!;

        protected override void BuildWidgets()
        {
            base.BuildWidgets();
            scale = AddIntWidget("SETTINGS/MUSIC", () => volume, v => Set(v <= most, () => volume = v));
            toggle = AddBoolWidget("SETTINGS/BLOOD", () => isOn, v => Set(true, () => isOn = v));
            select = AddMultiSelectWidget("SETTINGS/LANGUAGE", ["a", "b", "c"],
                optionsAreTerms: false, () => choice, v => Set(true, () => choice = v));
            onOff = AddOnOffWidget("SETTINGS/VSYNC", () => isOn, v => Set(true, () => isOn = v));
        }

        static bool Set(bool may, Action set)
        {
            if (may) set();
            return may;
        }
    }

    readonly Options menu = new();

    public WidgetTests()
    {
        menu.widgetParent = new RectTransform { SizeDelta = new(600, 460) };
        var rows = new SceneObject("Rows", menu.widgetParent) { new ColumnLayout { Spacing = 10 } };
        canvas.Add(new SceneObject("Options", new RectTransform().Fill())
        {
            new Varnhold.Skerrywar.GameSetup(), new SceneObject("Menu", new RectTransform().Fill()) { menu, rows },
        });
        menu.OpenMenu();
        Frames(2);
    }

    string Names(MultiSelectWidget widget) =>
        string.Join("", widget.AllBelow<Label>().Skip(1).Where(l => l.Object.Active).Select(l => l.Value));

    [Fact]
    public void Keys_reach_every_row_and_change_it()
    {
        Press(Key.Down);
        Assert.Same(menu.scale.navigable, menu.focus);
        Press(Key.Right);
        Press(Key.Right);
        Assert.Equal(10, menu.volume);
        Press(Key.Left);
        Assert.Equal(9, menu.volume);
        Press(Key.Down);
        Press(Key.Enter);
        Assert.True(menu.isOn);
        Press(Key.Down);
        InputQueue.Press(Key.Right);
        Frames();
        Assert.Equal(1, menu.choice);
        var arrow = (RectTransform)menu.select.Object.Child("Choice/Next/Face")!.Transform;
        Assert.True(arrow.AnchoredPosition.X > 2);    // in the same frame
        InputQueue.Release(Key.Right);
    }

    [Fact]
    public void A_scale_is_pulled_and_its_word_goes_to_the_ends()
    {
        var slider = menu.scale.Get<Slider>()!;
        var track = menu.scale.Object.Child("Track")!;
        InputQueue.MoveMouse(MiddleOf(track));
        Frames();
        Press(PointerButton.Left);
        Assert.Equal((5, 5f), (menu.volume, slider.Value));
        menu.most = 6;
        InputQueue.Press(PointerButton.Left);
        Frames();
        InputQueue.MoveMouse(MiddleOf(track) + new Vector2(500, 0));
        Frames();
        InputQueue.Release(PointerButton.Left);
        Frames();
        Assert.Equal((5, 5f), (menu.volume, slider.Value));    // the owner refuses the value
        Click(menu.scale.Object.Child("Words")!);
        Assert.Equal(0, menu.volume);
        Click(menu.toggle.Object.Child("Words")!);
        Assert.True(menu.isOn);
    }

    [Fact]
    public void Names_of_options_slide_the_short_way()
    {
        Assert.Equal("a", Names(menu.select));
        var (before, next) = (menu.select.Object.Child("Choice/Before")!.Get<UIClickable>()!,
            menu.select.Object.Child("Choice/Next")!.Get<UIClickable>()!);
        Assert.True(before.disabled && !next.disabled);
        next.OnClick();
        Frames(3);
        Assert.Equal("ab", Names(menu.select));
        var names = menu.select.Object.Child("Choice/Names")!.AllBelow<Label>();
        Assert.Equal(names[0].RectTransform.Size.X, ((RectTransform)names[0].Object.Parent!.Transform).Size.X);
        Assert.True(MiddleOf(names[0].Object).X < MiddleOf(names[1].Object).X - 20);    // it comes from the arrow that leads there
        Frames(40);
        Assert.Equal("b", Names(menu.select));
        menu.select.WithWrap(true);
        next.OnClick();
        Frames(40);
        next.OnClick();
        Frames(3);
        Assert.Equal(0, menu.choice);
        Assert.DoesNotContain("b", Names(menu.select));    // the choice goes from the last option to the first
    }

    [Fact]
    public void Names_come_from_the_left_where_that_is_onwards()
    {
        Mirror.TurnOver(menu.Object);
        menu.select.StepUp();
        Frames(3);
        var names = menu.select.Object.Child("Choice/Names")!.AllBelow<Label>();
        Assert.Equal(["a", "b"], names.Select(static n => n.Value));
        Assert.True(MiddleOf(names[0].Object).X > MiddleOf(names[1].Object).X + 20);
    }

    [Fact]
    public void Rows_follow_what_others_change_and_can_go()
    {
        menu.isOn = true;
        menu.RefreshWidgets();
        Assert.Equal("On", Names(menu.onOff));
        Assert.True(menu.toggle.GetBelow<SwitchLook>()!.isOn);
        menu.scale.WithVisibleWhen(() => menu.isOn);
        menu.isOn = false;
        Frames();
        Assert.False(menu.scale.Object.Active);
        menu.isOn = true;
        Frames();
        Assert.True(menu.scale.Object.Active);
    }

    /// <summary>As when the game is moved to another display, which offers other sizes.</summary>
    [Fact]
    public void A_row_with_other_options_than_before_shows_their_names()
    {
        menu.select.SetOptions(["d", "e", "f", "g"], localized: false);
        menu.choice = 3;
        menu.select.Refresh();
        Assert.Equal("g", Names(menu.select));
        menu.select.StepDown();
        Frames(40);
        Assert.Equal("f", Names(menu.select));
    }

    [Fact]
    public void A_list_of_options_opens_on_the_present_one_and_takes_another()
    {
        var popup = PopupWidget_Popup.Build("Popup", RectTransform.At(new(0, 1), new(300, 400))).Get<PopupWidget_Popup>()!;
        var widget = new PopupWidget();
        canvas.Add(new SceneObject("Choice", new RectTransform()) { widget });
        canvas.Add(popup.Object);
        var (choice, told) = (2, new List<int>());
        widget.SetOptions(["a", "b", "c"], localized: false);
        widget.Init("SETTINGS/LANGUAGE", () => choice, v => v == (choice = v));
        widget.ValueChanged += told.Add;
        widget.AttachPopup(popup);
        popup.OpenMenu();
        Frames(3);
        Assert.Equal("abc", Lines());
        Assert.Equal("c", Line(popup.AllBelow<PopupWidgetOption>().Single(static o => o.interactable.selected)));
        var shortList = popup.box.Size.Y;
        Press(Key.Down);
        Press(Key.Up);
        Press(Key.Enter);
        Assert.Equal([1], told);
        Assert.False(popup.isOpen);

        widget.SetOptions([.. "abcdefghijkl".Select(static c => c.ToString())], localized: false);
        choice = 11;
        Frames(60);
        popup.OpenMenu();
        Frames(5);
        Assert.Equal("abcdefghijkl", Lines());
        Assert.True(shortList < 400);
        Assert.Equal(400, popup.box.Size.Y, 1f);
        Assert.Equal(0, popup.scrollRect!.VerticalPosition, 0.01f);    // the list has scrolled to its last option
        popup.OnBack();
        Assert.Equal(11, choice);

        string Lines() => string.Join("", popup.AllBelow<PopupWidgetOption>().Select(Line));
        static string Line(PopupWidgetOption option) => option.text.Value;
    }

    [Theory]
    [InlineData(720, 720, 1, 1)]
    [InlineData(2160, 2160, 1, 2)]
    [InlineData(1440, 1440, 1.5, 2)]
    [InlineData(1080, 2160, 1, 1.25)]
    public void Lines_grow_with_large_screens_only(float window, float display, float multiplier, float width) =>
        Assert.Equal(width, LineSizeManager.WidthFor(window, display, multiplier), 0.001f);

    [Theory]
    [InlineData("German", true)]
    [InlineData("Japanese", false)]
    public void Texts_shrink_only_in_languages_that_need_it(string language, bool shrinks)
    {
        var label = new Label { words = "PAUSE/LEAVE_TEXT" };
        var fitter = new LocalizeBestFitter { bestFitLanguages = [Language.German, Language.French] };
        canvas.Add(new SceneObject("Text", new RectTransform()) { label, fitter });
        fitter.OnGameAwake();
        Assert.False(label.BestFit);
        Varnhold.Skerrywar.LocalizationHelpers.SetLanguage(language);
        Assert.Equal(shrinks, label.BestFit);
        Varnhold.Skerrywar.LocalizationHelpers.SetLanguage("English");
        Assert.False(label.BestFit);
    }

    [Fact]
    public void Things_come_and_go_with_language_and_blood()
    {
        var settings = Varnhold.Skerrywar.Profile.settings;
        SceneObject other = new("Other", new RectTransform()),
            kana = new("Kana", new RectTransform()), asian = new("Asian", new RectTransform());
        var drop = new SceneObject("Drop", new RectTransform()) { new BloodSettingObject() };
        var bandage = new SceneObject("Bandage", new RectTransform())
        {
            new BloodSettingObject { mode = BloodSettingObject.BloodMode.BloodOff },
        };
        canvas.Add(new SceneObject("Signs", new RectTransform())
        {
            new LocalizeGameObject
            {
                defaultTarget = other, overrides = [new(kana, Language.Japanese), new(asian, Language.Japanese, Language.Korean)],
            },
            other, kana, asian, drop, bandage,
        });
        var before = (settings.language, settings.showBlood);
        (Language, bool, string)[] cases =
            [(Language.French, true, "Other Drop"), (Language.Korean, false, "Asian Bandage"),
                (Language.Japanese, true, "Kana Asian Drop")];
        foreach (var (language, blood, seen) in cases)
        {
            (settings.language, settings.showBlood) = (language, blood);
            settings.Apply(markDirty: false);
            Frames();
            Assert.Equal(seen, string.Join(" ", other.Parent!.Children.Where(static c => c.Active).Select(static c => c.Name)));
        }
        (settings.language, settings.showBlood) = before;
        settings.Apply(markDirty: false);
    }
}
