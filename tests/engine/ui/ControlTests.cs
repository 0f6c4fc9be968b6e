namespace Tests.Engine.Interface;

public sealed class ControlTests : InterfaceTest
{
    /// <summary>A window of 100 × 100 over a content that hangs from its top.</summary>
    ScrollView List(float width, float height, ScrollMovement movement = ScrollMovement.Clamped)
    {
        var content = new RectTransform { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), SizeDelta = new(width, height) };
        var view = new ScrollView { Content = content, Movement = movement };
        canvas.Add(Box("view", 0, 0, 100, 100, view, new RawImage(), new RectMask())).Add(new SceneObject("content", content));
        Frames();
        return view;
    }

    static void Drag(Vector2 from, Vector2 to, int frames, int rest = 0)
    {
        InputQueue.MoveMouse(from);
        InputQueue.Press(PointerButton.Left);
        Frames();
        for (var i = 1; i <= frames; i++)
        {
            InputQueue.MoveMouse(from + (to - from) * i / frames);
            Frames();
        }
        Frames(rest);
        InputQueue.Release(PointerButton.Left);
        Frames();
    }

    [Fact]
    public void Positions_run_from_the_lower_left_end_to_the_upper_right_one()
    {
        var view = List(300, 200);
        Assert.Equal(new(0, 1), view.NormalisedPosition);
        view.NormalisedPosition = new(0.5f, 0.25f);
        Assert.Equal(new(-100, 75), view.Content!.AnchoredPosition);
        view.HorizontalPosition = 1;
        Assert.Equal(new(1, 0.25f), view.NormalisedPosition);
        view.Horizontal = false;     // for the player, not for code
        view.HorizontalPosition = 0;
        Assert.Equal(new(0, 75), view.Content.AnchoredPosition);

        view.Content.AnchoredPosition = new(20, 75);
        Frames(30);
        Assert.Equal(20, view.Content.AnchoredPosition.X);   // where the player can't move it, it stands as it was put
        view.Horizontal = true;
        view.Content.SetSize(new(50, 60));
        Frames();
        Assert.Equal(Vector2.Zero, view.NormalisedPosition);
        Assert.Equal("0 40 50 60", Place(view.Content.Object));
        view.VerticalPosition = 0;
        Assert.Equal("0 40 50 60", Place(view.Content.Object));
    }

    [Fact]
    public void The_end_of_a_list_is_where_its_newest_row_is()
    {
        var view = List(100, 0);
        view.Content!.Object.Add(new ColumnLayout());
        view.Content.Object.Add(new SizeFitter { FitsWidth = false });
        for (var i = 0; i < 5; i++) view.Content.Object.Add(Box("row", 0, 0, 100, 50));
        view.VerticalPosition = 0;
        Assert.Equal("0 0 100 250", Place(view.Content.Object));
        view.Content.Object.Add(Box("row", 0, 0, 100, 50));
        Frames();
        Assert.Equal("0 -50 100 300", Place(view.Content.Object));   // what is seen stays where it is
    }

    [Fact]
    public void A_clamped_view_follows_the_finger_up_to_its_ends_and_tells_once_a_frame()
    {
        var view = List(300, 200);
        var told = new List<Vector2>();
        view.Scrolled += told.Add;
        Frames(3);
        Assert.Empty(told);
        Drag(new(80, 50), new(20, 50), frames: 3, rest: 30);
        Assert.Equal(new(-40, 0), view.Content!.AnchoredPosition);   // the first third only started the drag
        Assert.Equal(2, told.Count);
        Drag(new(20, 80), new(90, 10), frames: 10, rest: 30);
        Assert.Equal(new(0, 1), view.NormalisedPosition);
    }

    [Fact]
    public void A_swung_content_glides_on_slows_down_and_stops()
    {
        var view = List(100, 5000);
        Drag(new(50, 10), new(50, 90), frames: 5);
        var places = new List<float>();
        for (var i = 0; i < 400; i++)
        {
            places.Add(view.Content!.AnchoredPosition.Y);
            Frames();
        }
        Assert.True(places[10] > places[0] + 50, $"{places[0]} to {places[10]}");
        Assert.True(places[1] - places[0] > places[30] - places[29]);
        Assert.Equal(places[^2], places[^1]);
        view.Inertia = false;
        Drag(new(50, 10), new(50, 90), frames: 5);
        var rest = view.Content!.AnchoredPosition;
        Frames(5);
        Assert.Equal(rest, view.Content.AnchoredPosition);
    }

    [Fact]
    public void An_elastic_view_gives_way_and_comes_back()
    {
        var view = List(100, 200, ScrollMovement.Elastic);
        InputQueue.MoveMouse(new(50, 90));
        InputQueue.Press(PointerButton.Left);
        Frames();
        InputQueue.MoveMouse(new(50, 79));
        Frames();
        InputQueue.MoveMouse(new(50, -21));
        Frames();
        Assert.InRange(view.Content!.AnchoredPosition.Y, -50, -20);
        InputQueue.Release(PointerButton.Left);
        Frames(120);
        Assert.Equal(0, view.Content.AnchoredPosition.Y, 1e-3f);
    }

    [Fact]
    public void The_wheel_rolls_it_and_a_set_position_ends_that()
    {
        var view = List(100, 1000);
        InputQueue.MoveMouse(new(50, 50));
        InputQueue.TurnWheel(new(0, -2));
        Frames(60);
        Assert.Equal(240, view.Content!.AnchoredPosition.Y, 0.01f);
        InputQueue.TurnWheel(new(0, -2));
        Frames(2);
        view.VerticalPosition = 1;
        Frames(60);
        Assert.Equal(0, view.Content.AnchoredPosition.Y, 1e-3f);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_tells_only_of_new_values()
    {
        var (fill, knob) = (new RectTransform().Fill(), new RectTransform());
        var slider = new Slider { Min = 10, Max = 20, Fill = fill, Knob = knob };
        var track = canvas.Add(Box("slider", 0, 0, 100, 20, slider, new RawImage()));
        track.Add(new SceneObject("fill", fill));
        track.Add(new SceneObject("knob", knob));
        var told = new List<float>();
        slider.Changed += told.Add;
        Frames();
        Assert.Equal(10, slider.Value);
        slider.Value = 15;
        slider.Value = 15.000001f;
        slider.Value = float.NaN;
        slider.Value = 99;
        Assert.Equal([15, 20], told);
        Assert.Equal("0 0 100 20", Place(fill.Object));

        Drag(new(50, 10), new(250, 10), frames: 2);
        Drag(new(25, 10), new(30, 10), frames: 1);
        Assert.Equal([15, 20, 15, 20, 12.5f], told);
        Assert.Equal(("0 0 25 20", 25), (Place(fill.Object), knob.Position.X));
        canvas.Add(new CanvasGroup { Interactable = false });
        Drag(new(50, 10), new(250, 10), frames: 2);
        Assert.Equal(12.5f, slider.Value);

        var copy = track.Clone(canvas).Get<Slider>()!;
        copy.Fraction = 0.5f;
        Assert.Equal((15, "0 0 50 20"), (copy.Value, Place(copy.Fill!.Object)));
        Assert.Equal(12.5f, slider.Value);
    }
}
