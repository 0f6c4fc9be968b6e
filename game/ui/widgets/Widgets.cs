namespace Varnhold.Skerrywar.UI;

/// <summary>The looks of the rows in generated menus, to be copied.</summary>
public static class Widgets
{
    /// <summary>Size of a row in the settings. Its control takes the right part.</summary>
    public static readonly Vector2 row = new(748, 88);

    const float scaleWidth = 328, choiceWidth = 440, switchWidth = 122, disc = 68;

    /// <summary>Gets ready for the first copies, before the settings need them all in one frame.</summary>
    public static void PrepareClones()
    {
        foreach (var widget in (Component[])[Button(), IconButton(), Switch(), Scale(), Options()]) widget.Object.PrepareClones();
    }

    public static ButtonWidget Button(float width = 320, bool leads = false)
    {
        var control = Controls.Button("Button", Place.InMiddle(width, 104), default, leads: leads, size: 46);
        return Finish(control, new ButtonWidget(), control.GetBelow<Label>(inactive: true)!);
    }

    public static IconButtonWidget IconButton(float width = 400)
    {
        var control = Controls.Button("Button", Place.InMiddle(width, 104), default, size: 46);
        var content = control.Child("Face/Content")!;
        ((RectTransform)content.Child("Words")!.Transform).OffsetMin = new(100, 0);
        var image = new Picture();
        content.Add(new SceneObject("Icon", RectTransform.At(new(0, 0.5f), new(64), new(32, 0))) { image });
        return Finish(control, new IconButtonWidget { image = image }, control.GetBelow<Label>(inactive: true)!);
    }

    public static BoolWidget Switch()
    {
        var widget = new BoolWidget();
        var track = Controls.SwitchFace("Switch", AtEnd(switchWidth, 62), isOn: false);
        var (control, label) = Row("Bool", scaleWidth - switchWidth, track);
        var button = new UIClickable();
        button.onClickEvent.Bind(widget, static w => w.Toggle());
        label.CatchesPointer = true;    // a press on the word does as well
        Answer(control, button);
        control.Add(new BoolWidget_ToggleButtonDecorator { widget = widget, look = track.Get<SwitchLook>()! });
        Add(control, widget, label).ConfirmSound = UiSounds.toggle;
        return widget;
    }

    public static IntWidget Scale()
    {
        const float knob = 60;
        var widget = new IntWidget { max = 10 };
        var (look, slider) = (new ControlLook { relief = Relief.knob }, new Slider());
        var track = new SceneObject("Track", RectTransform.At(new(1, 0.5f), new(scaleWidth - knob / 2, knob), new(-knob / 2, 0)));
        var bar = Controls.AddScale(track, look, slider, parts: 10);
        var (control, label) = Row("Scale", 0, track);
        control.Add(look);
        control.Add(slider);
        Answer(control, new UIInteractable(), consumesSideways: true);
        control.Add(new IntWidget_SliderDecorator { widget = widget, slider = slider, bar = bar });

        // The word is no place on the scale. A press on it moves the value to one of its ends.
        var word = new UIClickable();
        word.onClickEvent.Bind(widget, static w => w.SwitchEnds());
        label.CatchesPointer = true;
        label.Object.Add(new UIPointerReceiver());
        label.Object.Add(word);
        return Add(control, widget, label);
    }

    public static MultiSelectWidget Options()
    {
        var widget = new MultiSelectWidget();
        // the row has the focus
        var back = Controls.Disc("Before", RectTransform.At(new(0, 0.5f), new(disc)), "chevron").WithoutFocus();
        back.Child("Face/Content/chevron")!.Transform.LocalScale = new(-1, 1, 1);
        var on = Controls.Disc("Next", RectTransform.At(new(1, 0.5f), new(disc)), "chevron").WithoutFocus();
        back.Get<UIClickable>()!.onClickEvent.Bind(widget, static w => w.StepDown());
        on.Get<UIClickable>()!.onClickEvent.Bind(widget, static w => w.StepUp());
        var value = Lettering.Name(default);
        var names = new SceneObject("Names", new RectTransform().Fill())
        {
            new SceneObject("Name", new RectTransform()) { value, new RtSizeTransfer { horizontal = true, vertical = true } },
        };
        ((RectTransform)names.Transform).SizeDelta = new(-2 * (disc + 18), 0);
        var choice = new SceneObject("Choice", AtEnd(choiceWidth, disc)) { back, names, on };
        var (control, label) = Row("Options", scaleWidth - choiceWidth, choice);
        var look = new RowLook { ground = new() { Radius = 18, CatchesPointer = false }, words = label, content = new() };
        control.Add(look);
        control.Add(look.content);
        var ground = new SceneObject("Ground", new RectTransform().Fill(-12)) { look.ground };
        control.Add(ground);
        ground.SiblingIndex = 0;
        Answer(control, new UIInteractable { allowHoverAudio = false }, consumesSideways: true);
        control.Add(new MultiSelectWidget_Decorator
        {
            widget = widget, valueReference = value, decrementClick = back.Get<UIClickable>()!, incrementClick = on.Get<UIClickable>()!,
        });
        return Add(control, widget, label);
    }

    static RectTransform AtEnd(float width, float height) => RectTransform.At(new(1, 0.5f), new(width, height));

    static (SceneObject row, Label label) Row(string name, float wider, SceneObject control)
    {
        var label = Lettering.Plain(default);
        label.Wraps = true;    // long words take two lines
        var words = RectTransform.At(new(0, 0.5f), new(row.X - scaleWidth - 16 + wider, row.Y));
        return (new(name, new RectTransform { SizeDelta = row }) { new SceneObject("Words", words) { label }, control }, label);
    }

    static void Answer(SceneObject control, UIInteractable interactable, bool consumesSideways = false)
    {
        control.Add(new UIPointerReceiver());
        control.Add(new UINavigable { consumeHorizontalNavigation = consumesSideways });
        control.Add(interactable);
    }

    static T Finish<T>(SceneObject control, T widget, Label label) where T : ButtonWidget
    {
        control.Get<UIClickable>()!.onClickEvent.Bind(widget, static w => w.OnButtonClickedHandler());
        return Add(control, widget, label);
    }

    static T Add<T>(SceneObject control, T widget, Label label) where T : Widget
    {
        widget.label = label;
        return control.Add(widget);
    }
}
