namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Controls to press, pull and write in, ready to be placed. They answer pointer, fingers, keys and gamepad, and do what they are given.
/// </summary>
public static class Controls
{
    /// <summary>Size of the picture and of the mark on a disc, in parts of its width.</summary>
    internal const float pictureSize = 0.66f, markSize = 0.52f;

    /// <summary>A button with words, round at both ends; 88 high or more.</summary>
    /// <param name="press">
    /// Called by a press. None for a button whose <see cref="UIClickable"/> somebody else listens to, or that does nothing.
    /// </param>
    /// <param name="leads">Whether it is the one button of a screen that leads on. It has the colour of the lamp.</param>
    public static SceneObject Button(string name, RectTransform place, Words words,
        Action? press = null, bool leads = false, float size = Lettering.button)
    {
        const float side = 48;    // keeps the words well clear of the ring of a chosen button
        var label = new SceneObject("Words", new RectTransform().Fill()) { Lettering.Name(words, size) }.Inset(side);
        return Control(name, place, new ControlLook { leads = leads, plate = Plate(), ringOutside = 0 }, press, label);
    }

    /// <summary>A round button with a mark in ink.</summary>
    public static SceneObject Disc(string name, RectTransform place, string mark, Action? press = null) =>
        Control(name, place, new ControlLook { plate = Plate() }, press,
            Marks.Mark(new RectTransform { SizeDelta = place.SizeDelta * markSize }, mark));

    /// <summary>A round button with a picture, which can be armed and has to cool down.</summary>
    /// <param name="title">Words on the tag above the button while it is chosen.</param>
    /// <param name="more">A second line on that tag.</param>
    public static SceneObject Ability(string name, RectTransform place, string picture, Words title, Action? press = null,
        Text? more = null)
    {
        var look = new ControlLook
        {
            plate = Plate(),
            wedge = new() { Radius = RoundedBox.Round, Colour = Palette.ink.WithAlpha(0.62f), CatchesPointer = false },
            seconds = Lettering.Name("", 64, Palette.paper),
            tag = Panels.Tooltip(new()
            {
                AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 0),
                AnchoredPosition = new(0, 40), SizeDelta = new(0, 68),
            },
                Lettering.Name(title), more is null ? RoundedBox.Round : 34, more: more),
        };
        var size = (place.SizeDelta + new Vector2(Relief.control.line)) * pictureSize;
        return new SceneObject(name, place)
        {
            look,
            TouchArea(place.SizeDelta),
            Face(look,
                Content(look, Marks.Icon(new() { SizeDelta = size }, picture)),
                new("Wedge", new RectTransform().Fill(Relief.control.line)) { look.wedge },
                new("Seconds", new RectTransform().Fill()) { look.seconds, new TextOutline { Width = 6, Colour = Palette.ink } }),
            look.tag,
        }.Pressable(press);
    }

    /// <summary>A round button for one of a hero's upgrades. Its <see cref="MaskedSprite"/> shows which one.</summary>
    public static SceneObject Upgrade(string name, RectTransform place, Action? press = null)
    {
        var token = MaskedSprite.Make(place.SizeDelta, out var picture, out var counter);
        var control = Control(name, place, new ControlLook { plate = Plate() }, press, picture, counter);
        control.Add(token);
        control.Add(new MaskedSpriteAnimated());
        control.Get<UIClickable>()!.hoverSound = control.Get<UINavigable>()!.focusSound = "UI/Upgrade/Hover";
        return control;
    }

    /// <summary>An amount that the player owns. A press leads to where there is more of it. 80 high.</summary>
    public static SceneObject Purse(string name, RectTransform place, string picture, out Label amount, Action? press = null)
    {
        amount = Lettering.Name(Words.Plain(""), Lettering.figure);
        return Control(name, place, new ControlLook { relief = Relief.cell }, press,
            Marks.Icon(RectTransform.At(new(0, 0.5f), new(62), new(7, 0)), picture),
            new SceneObject("Amount", new RectTransform().Fill()) { amount }.Inset(76, 60),
            Marks.Mark(RectTransform.At(new(1, 0.5f), new(24), new(-27, 0)), "plus", Palette.softInk));
    }

    /// <summary>The portrait of somebody whom the player can choose. Its ring then gets the lamp's colour.</summary>
    public static SceneObject Person(string name, RectTransform place, Likeness likeness, Action? press = null) =>
        Control(name, place, new ControlLook(), press, Portrait.Framed(likeness, Portrait.broadRing));

    /// <summary>A line of a list. The chosen one is lit. Its <see cref="ListRow"/> changes what it says.</summary>
    public static SceneObject Row(string name, float height, string mark, Words words, Words note, Action? press = null)
    {
        var row = new ListRow { words = Lettering.Plain(words), note = Lettering.Note(note) };
        var look = new RowLook { ground = new() { Radius = 18 }, words = row.words, content = new() };
        var sign = Marks.Mark(new RectTransform { SizeDelta = new(height / 2) }, mark);
        row.mark = sign.Get<Image>()!;
        row.news = Marks.News(RectTransform.At(new(1, 1), new(30), new(12, 8)));
        row.news.Active = false;
        sign.Add(row.news);
        return new SceneObject(name, new RectTransform { SizeDelta = new(0, height) })
        {
            row, look, look.ground, look.content,
            new LayoutElement { PreferredSize = new(-1, height) },
            new RowLayout { Padding = new(22, 0, 20, 0), Spacing = 19, Alignment = new(0, 0.5f) },
            sign,
            new SceneObject("Words", new RectTransform())
            {
                row.words, new LayoutElement { PreferredSize = new(0, -1), FlexibleSize = new(1, -1) },
            },
            new SceneObject("Note", new RectTransform()) { row.note },
        }.Pressable(press);
    }

    /// <summary>A line of a list with nothing but words. The chosen one is lit.</summary>
    public static SceneObject Line(string name, Vector2 size, Words words, Action press, float letters = Lettering.button)
    {
        var look = new RowLook { ground = new() { Radius = 18 }, words = Lettering.Plain(words, letters), content = new() };
        return new SceneObject(name, new RectTransform { SizeDelta = size })
        {
            look, look.ground, look.content,
            new SceneObject("Words", Place.Between(24, 24)) { look.words },
        }.Pressable(press);
    }

    /// <summary>A switch with two ends. It has the lamp's colour while it is on.</summary>
    public static SceneObject Switch(string name, RectTransform place, bool isOn, Action<bool>? changed = null)
    {
        var made = SwitchFace(name, place, isOn);
        var look = made.Get<SwitchLook>()!;
        return made.Pressable(() =>
        {
            look.isOn = !look.isOn;
            changed?.Invoke(look.isOn);
        });
    }

    /// <summary>The look of a switch that something else turns.</summary>
    internal static SceneObject SwitchFace(string name, RectTransform place, bool isOn)
    {
        var look = new ControlLook { relief = Relief.smallKnob };
        var track = new RoundedBox { Radius = RoundedBox.Round, Line = 5, LineColour = Palette.ink, CatchesPointer = false };
        var slide = new SwitchLook { track = track, knob = new() { SizeDelta = new(48) }, isOn = isOn };
        return new(name, place)
        {
            look, slide,
            TouchArea(place.SizeDelta),
            new SceneObject("Track", new RectTransform().Fill(-2.5f)) { track },
            new SceneObject("Knob", slide.knob) { Face(look) },
        };
    }

    /// <summary>A scale with a knob on it.</summary>
    /// <param name="parts">How many parts the ticks make.</param>
    /// <param name="changed">Told of values from 0 to 1.</param>
    public static SceneObject Slider(string name, RectTransform place, float value, int parts, Action<float>? changed = null)
    {
        var look = new ControlLook { relief = Relief.knob };
        var slider = new Slider();
        var made = new SceneObject(name, place) { look, slider, new UIPointerReceiver(), new UIInteractable() };
        slider.Changed.Bind(AddScale(made, look, slider, parts), static (b, v) => b.Amount = v);
        slider.Value = value;
        if (changed is not null) slider.Changed += changed;
        return made;
    }

    /// <summary>Adds the bar and the knob of a slider to its track.</summary>
    internal static ScaleBar AddScale(SceneObject track, ControlLook look, Slider slider, int parts)
    {
        const float knob = 60, height = 26;
        var bar = Marks.Bar(
            new RectTransform { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(5, height + 5) }, 0, parts);
        var grip = new RectTransform { SizeDelta = new(knob), AnchoredPosition = new(0, 3) };
        var touch = TouchArea(((RectTransform)track.Transform).SizeDelta);
        ((RectTransform)touch.Transform).SizeDelta += new Vector2(knob, 0);    // half of the knob stands out at either end
        track.Add(touch);
        track.Add(bar);
        track.Add(new SceneObject("Knob", grip) { Face(look) });
        slider.Knob = grip;
        return bar.Get<ScaleBar>()!;
    }

    /// <summary>A line to write in.</summary>
    public static SceneObject Field(string name, RectTransform place, Words hint)
    {
        const float side = 36;
        var line = new InputField
        {
            Text = Lettering.Plain(Words.Plain("")), Placeholder = Lettering.Plain(hint, colour: Palette.softInk), Colour = Palette.ink,
        };
        line.Text.BestFit = false;   // a long line slides along instead of getting smaller
        var look = new ControlLook { relief = new(5, 0, default) };
        return new(name, place)
        {
            look, new FieldFocus { field = line, look = look },
            Face(look),
            new SceneObject("Line", new RectTransform().Fill())
            {
                line, new RectMask(),
                new SceneObject("Words", new RectTransform().Fill()) { line.Text },
                new SceneObject("Hint", new RectTransform().Fill()) { line.Placeholder }.Inset(8, 0),    // clear of the caret
            }.Inset(side),
        };
    }

    /// <summary>
    /// The tree of every control: an area that catches the pointer and stays in place, and a face that moves with all that is on it.
    /// </summary>
    public static SceneObject Control(string name, RectTransform place,
        ControlLook look, Action? press, params ReadOnlySpan<SceneObject> content) =>
        new SceneObject(name, place) { look, TouchArea(place.SizeDelta), Face(look, Content(look, content)) }.Pressable(press);

    /// <summary>
    /// Lets a gamepad button press the control, wherever the focus is. The button's sign hangs on the control while a gamepad is in use.
    /// </summary>
    public static SceneObject WithPadButton(this SceneObject control, UIAction action)
    {
        var sign = new Picture { Colour = Palette.paper };
        control.Add(new UIActionListener { action = action });
        control.Add(new SceneObject("Sign", RectTransform.At(new(1, 0), new(54), new(16, -16)))
        {
            new CanvasGroup(),
            Panels.Badge(rim: 4),
            new SceneObject("Picture", Place.All(9)) { sign },
        });
        control.Add(new UIActionListenerVisuals { iconImage = sign });
        return control;
    }

    /// <summary>Marks a button that shows a film.</summary>
    public static SceneObject WithFilm(this SceneObject button)
    {
        FilmMark.AddTo(button);
        return button;
    }

    /// <summary>Keeps the focus away from a control, because keys and gamepads have another way to do the same.</summary>
    public static SceneObject WithoutFocus(this SceneObject control)
    {
        control.Get<UINavigable>()!.Destroy();
        return control;
    }

    /// <summary>Lets an object take clicks and the focus.</summary>
    internal static SceneObject Pressable(this SceneObject control, Action? press)
    {
        var button = new UIClickable();
        control.Add(new UIPointerReceiver());
        control.Add(new UINavigable());
        control.Add(button);
        if (press is not null) button.clicked += () => UiSounds.Answer(press);
        return control;
    }

    /// <summary>The paper that makes a ring of the face of a chosen control.</summary>
    internal static RoundedBox Plate() => new()
    {
        Radius = RoundedBox.Round, Colour = Palette.paper, Line = 4, LineColour = Palette.ink, CatchesPointer = false,
    };

    internal static SceneObject Face(ControlLook look, params ReadOnlySpan<SceneObject> content)
    {
        look.face = new() { Radius = RoundedBox.Round, CatchesPointer = false };
        var face = new SceneObject("Face", new RectTransform().Fill()) { look.face };
        if (look.plate is not null) face.Add(new SceneObject("Plate", new RectTransform().Fill(ControlLook.ring)) { look.plate });
        foreach (var part in content) face.Add(part);
        return face;
    }

    internal static SceneObject Content(ControlLook look, params ReadOnlySpan<SceneObject> parts)
    {
        look.content = new();
        var content = new SceneObject("Content", new RectTransform().Fill()) { look.content };
        foreach (var part in parts) content.Add(part);
        return content;
    }

    /// <summary>
    /// The area that catches the pointer. It stays while the face moves, and is as large as the control, at least large enough for a
    /// finger.
    /// </summary>
    internal static SceneObject TouchArea(Vector2 control)
    {
        const float smallest = 120;
        var place = new RectTransform
        {
            AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Max(new Vector2(smallest) - control, Vector2.Zero),
        };
        return new("Touch", place) { new EmptyGraphic() };
    }

    /// <summary>Keeps room free at the sides of a thing that fills its place.</summary>
    static SceneObject Inset(this SceneObject stretched, float left, float? right = null)
    {
        var place = (RectTransform)stretched.Transform;
        (place.OffsetMin, place.OffsetMax) = (new(left, 0), new(-(right ?? left), 0));
        return stretched;
    }
}
