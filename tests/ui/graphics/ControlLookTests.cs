using Tests.Engine.Interface;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>What a control looks like in each state, and how long it takes to get there.</summary>
public sealed class ControlLookTests : InterfaceTest
{
    readonly SceneObject control;
    readonly ControlLook look;

    public ControlLookTests()
    {
        control = canvas.Add(Controls.Ability("Charge",
            RectTransform.At(default, new(128), new(100, 100)), "ability-charge", Words.Plain("Charge")));
        look = control.Get<ControlLook>()!;
        Frames();
    }

    RectTransform Face => look.face.RectTransform;

    float Size => Face.LocalScale.X;

    void Show(ControlState state, double seconds)
    {
        look.state = state;
        Frames((int)Math.Round(seconds * 60));
    }

    [Fact]
    public void A_press_shows_at_once_and_the_way_back_is_soft()
    {
        Show(ControlState.Hover, 0.3);
        Assert.Equal(1.05f, Size, 0.003f);
        Assert.Equal(10, look.face.Edge, 0.1f);

        look.state = ControlState.Pressed;
        Assert.Equal((-6, 1, 0), (Face.AnchoredPosition.Y, Size, look.face.Edge));
        Assert.Equal(0, look.face.Shadow.Colour.A);
        Assert.Equal(Palette.shadedPaper, look.face.Colour);

        Show(ControlState.Rest, 0.05);
        Assert.InRange(Face.AnchoredPosition.Y, -4, -1);
        Frames(20);
        Assert.Equal((0, 1, 8), (Face.AnchoredPosition.Y, Size, look.face.Edge));
    }

    [Fact]
    public void The_focus_glows_and_breathes()
    {
        Show(ControlState.Focus, 0.1);
        var lights = new List<float>();
        for (var i = 0; i < 72; i++)
        {
            Frames();
            lights.Add(look.face.Glow.Colour.A);
        }
        Assert.Equal((0.85f, 1f), (MathF.Round(lights.Min(), 2), MathF.Round(lights.Max(), 2)));
        Show(ControlState.Rest, 0.12);
        Assert.Equal(0, look.face.Glow.Colour.A);
    }

    [Fact]
    public void The_chosen_one_pops_up_with_a_ring_and_its_name()
    {
        look.state = ControlState.Chosen;
        Assert.Equal(1.12f, Size, 0.001f);
        Assert.Equal(Palette.lamp, look.face.Colour);
        Assert.True(look.plate!.Object.Active && look.tag!.Active);
        Frames(11);
        Assert.Equal((1, 1), (Size, look.face.Glow.Colour.A));
        Show(ControlState.Rest, 0);
        Assert.False(look.plate.Object.Active || look.tag.Active);
    }

    [Fact]
    public void A_closed_one_shakes_its_head()
    {
        Show(ControlState.Closed, 0.3);
        look.Refuse();
        var way = new List<float>();
        for (var i = 0; i < 13; i++)
        {
            Frames();
            way.Add(Face.AnchoredPosition.X);
        }
        Assert.Equal(0, way[^1]);
        Assert.InRange(way.Max(), 6, 8);
        Assert.InRange(way.Min(), -8, -6);
        Assert.Equal(3, way.Zip(way.Skip(1)).Count(w => w.First * w.Second < 0));   // the face shakes there and back, twice
    }

    [Fact]
    public void Waiting_ends_in_a_flash()
    {
        look.state = ControlState.CoolingDown;
        look.ShowWait(2.4f, 8);
        Assert.Equal((0.3f, "3", 0.35f), (look.wedge!.Sweep, look.seconds!.Value, look.content!.Alpha));
        look.state = ControlState.Rest;
        Assert.Equal(1, look.face.Glow.Colour.A);
        Frames(16);
        Assert.Equal(0, look.face.Glow.Colour.A);
        Assert.False(look.wedge.Object.Active);
    }

    [Fact]
    public void A_menu_that_comes_back_shows_no_rest_of_an_old_motion()
    {
        Show(ControlState.Pressed, 0.1);
        control.Active = false;
        look.state = ControlState.Rest;
        control.Active = true;
        Assert.Equal((0, Palette.paper), (Face.AnchoredPosition.Y, look.face.Colour));
    }

    [Fact]
    public void Copies_move_their_own_faces()
    {
        look.state = ControlState.Closed;
        var copy = control.Clone(canvas).Get<ControlLook>()!;
        Assert.Equal((ControlState.Closed, look.face.Colour), (copy.state, copy.face.Colour));
        copy.state = ControlState.Pressed;
        Assert.Equal((-6, 0), (copy.face.RectTransform.AnchoredPosition.Y, Face.AnchoredPosition.Y));
    }
}
