using Tests.Engine.Drawing;

namespace Tests.Engine.Interface;

/// <summary>The shapes that menus are made of, for people to look at: <c>artifacts/interface-kit-….png</c>.</summary>
public sealed class KitPictures : DrawingTest
{
    static readonly Colour ink = Colour.Hex("1d2b36"), softInk = Colour.Hex("51606a"),
        paper = Colour.Hex("f7f0e1"), shaded = Colour.Hex("e9dec7"), old = Colour.Hex("cfc1a2");
    static readonly Colour lamp = Colour.Hex("f3a32b"), lampLit = Colour.Hex("ffbf55"), lampPressed = Colour.Hex("e2921f"),
        glow = Colour.Hex("ffd27a"), ember = Colour.Hex("b8432f"), sea = Colour.Hex("c8d2c6");

    /// <summary>Measured from the upper left of a layout of 2160 × 1080.</summary>
    static SceneObject At(string name, float x, float y, float width, float height, Graphic graphic) =>
        new(name, RectTransform.At(new(0, 1), new(width, height), new(x, -y))) { graphic };

    static SceneObject Word(string text, float x, float y, float width, float height, float size, Colour colour,
        FontWeight weight = FontWeight.SemiBold, TextAlignment alignment = TextAlignment.MiddleCentre) =>
        At(text, x, y, width, height,
            new Text { Value = text, Size = size, Colour = colour, Weight = weight, Alignment = alignment, Wraps = false });

    enum State { Rest, Hover, Pressed, Focus, Closed }

    static SceneObject Control(State state, bool leads, float x, float y, float width, float height)
    {
        var box = new RoundedBox
        {
            Radius = RoundedBox.Round, Line = 5, LineColour = ink, Edge = 8, Shadow = new(ink.WithAlpha(0.28f), Blur: 14, Drop: 16),
        };
        box.Colour = (state, leads) switch
        {
            (State.Hover, true) => lampLit,
            (State.Hover, false) => Colour.Hex("fffaf0"),
            (State.Pressed, true) => lampPressed,
            (State.Pressed, false) => shaded,
            (State.Closed, _) => old.WithAlpha(0.5f),
            (_, true) => lamp,
            _ => paper,
        };
        if (state == State.Closed) (box.LineColour, box.Edge, box.Shadow) = (ink.WithAlpha(0.35f), 0, default);
        if (state == State.Pressed) (y, box.Edge, box.Shadow) = (y + 6, 2, default);
        if (state == State.Focus) box.Glow = new(glow, Blur: 10, Spread: 16);
        var control = At(state.ToString(), x, y, width, height, box);
        if (state == State.Hover)
        {
            ((RectTransform)control.Transform).Pivot = new(0.5f);
            ((RectTransform)control.Transform).AnchoredPosition += new Vector2(width, -height) / 2;
            control.Transform.LocalScale = new(1.05f, 1.05f, 1.25f);
        }
        return control;
    }

    static RoundedBox Panel(float radius, bool neat) => new()
    {
        Radius = radius, Colour = paper, Shadow = new(ink.WithAlpha(0.3f), Blur: 24, Drop: 14),
        InnerLine = neat ? new(14, 2.5f, ink.WithAlpha(0.22f)) : default,
    };

    static RoundedBox Knob(float line = 5, float edge = 0) => new()
    {
        Radius = RoundedBox.Round, Colour = paper, Line = line, LineColour = ink, Edge = edge,
    };

    static SceneObject Kit()
    {
        var kit = new SceneObject("kit", new RectTransform()) { new Canvas(), new CanvasScaler() };
        kit.Add(new SceneObject("sea", new RectTransform().Fill()) { new RawImage { Colour = sea } });
        foreach (var state in Enum.GetValues<State>())
        {
            var x = 65.5f + 204 * (int)state;
            var words = state == State.Closed ? ink.WithAlpha(0.35f) : ink;
            kit.Add(Control(state, leads: true, x, 59.5f, 181, 93)).Add(Word("Train", 0, 0, 181, 90, 42, words, FontWeight.Black));
            kit.Add(Control(state, leads: false, x, 181.5f, 181, 93)).Add(Word("Back", 0, 0, 181, 90, 42, words, FontWeight.Black));
            kit.Add(Control(state, leads: false, x + 36, 300, 109, 109));
            kit.Add(Word(state.ToString(), x, 420, 181, 44, 32, softInk));
        }

        var settings = kit.Add(At("settings", 64, 500, 484, 250, Panel(28, neat: true)));
        settings.Add(Word("Music", 40, 50, 150, 50, 40, ink, alignment: TextAlignment.MiddleLeft));
        settings.Add(At("music", 187, 59, 256, 30,
            new ScaleBar { Parts = 8, Amount = 0.65f, Line = 5, Tick = 5, LineColour = ink, Colour = paper, FillColour = lamp }));
        settings.Add(At("knob", 324, 40, 63, 63, Knob(edge: 6)));
        settings.Add(Word("Shake", 40, 150, 150, 50, 40, ink, alignment: TextAlignment.MiddleLeft));
        foreach (var on in (bool[])[true, false])
        {
            var toggle = settings.Add(At("toggle", on ? 187 : 321, 143, 121, 67,
                new RoundedBox { Radius = RoundedBox.Round, Colour = on ? lamp : old, Line = 5, LineColour = ink }));
            toggle.Add(At("knob", on ? 59 : 6, 4, 56, 56, Knob(edge: 3)));
        }

        var letters = kit.Add(At("letters", 580, 500, 484, 250, Panel(28, neat: false)));
        letters.Add(At("chosen", 12, 12, 460, 112, new RoundedBox { Radius = 18, Colour = glow.WithAlpha(0.55f) }));
        letters.Add(Word("From Hvitnes", 109, 40, 260, 56, 40, ink, FontWeight.Black, TextAlignment.MiddleLeft));
        letters.Add(Word("Hold 3 isles", 109, 154, 260, 56, 40, ink, alignment: TextAlignment.MiddleLeft));
        letters.Add(At("news", 75, 27, 30, 30, new RoundedBox { Radius = RoundedBox.Round, Colour = ember, Line = 4, LineColour = paper }));

        var question = kit.Add(At("question", 64, 784, 484, 236, Panel(28, neat: true)));
        question.Add(Word("Leave Skarholm?", 0, 40, 484, 64, 46, ink, FontWeight.Black));
        question.Add(Control(State.Rest, leads: true, 33, 112, 202, 93)).Add(Word("Stay", 0, 0, 202, 90, 42, ink, FontWeight.Black));
        question.Add(Control(State.Rest, leads: false, 249, 112, 202, 93)).Add(Word("Leave", 0, 0, 202, 90, 42, ink, FontWeight.Black));

        var tail = At("tail", 0, 0, 28, 28, new RoundedBox { Colour = ink });
        (tail.Transform as RectTransform)!.Pivot = new(0.5f);
        (tail.Transform as RectTransform)!.AnchoredPosition = new(76, -72);
        tail.Transform.LocalEuler = new(0, 0, 45);
        var tip = kit.Add(At("tip", 580, 784, 399, 74, new RoundedBox { Radius = 24, Colour = ink }));
        tip.Add(tail);
        tip.Add(Word("Throws a line down", 0, 0, 399, 74, 38, paper));
        kit.Add(At("count", 997, 795, 54, 54, new RoundedBox { Radius = RoundedBox.Round, Colour = ember, Line = 4, LineColour = paper }))
            .Add(Word("2", 0, 0, 54, 52, 32, paper, FontWeight.Black));

        var purse =
            kit.Add(At("purse", 576, 892, 256, 82, new RoundedBox
            {
                Radius = RoundedBox.Round, Colour = paper, Line = 4, LineColour = ink,
                Edge = 6, Shadow = new(ink.WithAlpha(0.22f), Blur: 10, Drop: 12),
            }));
        purse.Add(Word("1,240", 76, 0, 120, 80, 44, ink, FontWeight.Black));
        kit.Add(At("progress", 580, 992, 464, 30,
            new ScaleBar { Parts = 10, Amount = 0.7f, Line = 5, Tick = 5, LineColour = ink, Colour = paper, FillColour = lamp }));

        // What the other half of the sheet has in pictures, here as plain shapes
        kit.Add(At("chosen ring", 1200, 120, 160, 160,
            new RoundedBox
            {
                Radius = RoundedBox.Round, Colour = paper, Line = 16, LineColour = lamp, Glow = new(glow, Blur: 10, Spread: 16),
            }));
        var cooling = kit.Add(At("cooling", 1420, 120, 160, 160, Knob(edge: 8)));
        cooling.Add(At("wedge", 5, 5, 150, 150,
            new RoundedBox { Radius = RoundedBox.Round, Colour = ink.WithAlpha(0.62f), Sweep = 0.35f }));
        kit.Add(At("ring", 1640, 120, 160, 160,
            new RoundedBox { Radius = RoundedBox.Round, Colour = Colour.Clear, Line = 16, LineColour = softInk, Sweep = 0.8f }));
        return kit;
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2160, 1080)]
    [InlineData(3840, 2160)]
    public void Menus_are_sharp_at_every_size(int width, int height)
    {
        Screen.SetSize(width, height);
        scene.Add(Kit());
        Frames(3);
        var seen = Screen.Capture();
        Artifacts.Save(seen, $"interface-kit-{width}");
        Assert.InRange(DrawStatistics.DrawCalls, 1, 12);   // for more than fifty elements

        // Across the rim of a button, ground, ink and paper follow each other with no more than a pixel between.
        var scale = Math.Min(width / 2160f, height / 1080f);
        var row = seen.Height - 1 - (int)(228 * scale);
        var between = 0;
        for (var x = (int)(62 * scale); x < (int)(75 * scale); x++)
            if (!IsNear(seen[x, row], ink) && !IsNear(seen[x, row], paper) && seen[x, row].R < 170) between++;
        Assert.InRange(between, 0, 2);
    }

    static bool IsNear(Colour32 seen, Colour wanted) => (((Colour)seen).Vector - wanted.Vector).Length() < 0.03f;
}
