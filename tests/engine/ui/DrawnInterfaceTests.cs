using Tests.Engine.Drawing;

namespace Tests.Engine.Interface;

/// <summary>What really ends up in the pixels.</summary>
public sealed class DrawnInterfaceTests : DrawingTest
{
    static readonly Colour red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1);

    static SceneObject Patch(string name, Colour colour, float x, float y,
        float width, float height, params ReadOnlySpan<Component> components)
    {
        var patch = new SceneObject(name, RectTransform.At(default, new(width, height), new(x, y))) { new RawImage { Colour = colour } };
        foreach (var component in components) patch.Add(component);
        return patch;
    }

    SceneObject AddCanvas(params ReadOnlySpan<Component> components)
    {
        var canvas = new SceneObject("canvas", new RectTransform()) { new Canvas() };
        foreach (var component in components) canvas.Add(component);
        return scene.Add(canvas);
    }

    /// <summary>A row of the screen from x = 0 on, one letter a pixel.</summary>
    static string Row(int y, int length, int step = 1)
    {
        Frames();
        var seen = Screen.Capture();
        return string.Concat(Enumerable.Range(0, length).Select(x => Letter(seen[x * step, y])));
    }

    static char Letter(Colour32 c) =>
        c switch { (255, 0, 0, _) => 'r', (0, 255, 0, _) => 'g', (0, 0, 255, _) => 'b', (0, 0, 0, _) => '.', _ => '?' };

    [Fact]
    public void The_interface_lies_over_the_world_one_unit_a_pixel_in_the_order_of_the_tree()
    {
        scene.Add(new SceneObject("camera") { new Camera { Background = green } });
        var canvas = AddCanvas();
        canvas.Add(Patch("a", red, 1, 0, 4, 2));
        canvas.Add(Patch("b", blue, 3, 1, 4, 2));
        Assert.Equal("grrrrggg", Row(0, 8));
        Assert.Equal("grrbbbbg", Row(1, 8));
        Assert.Equal("gggbbbbg", Row(2, 8));
    }

    [Fact]
    public void Masks_and_rectangles_cut_what_hangs_in_them()
    {
        var canvas = AddCanvas();
        var outer = canvas.Add(Patch("outer", green, 1, 0, 6, 2, new Mask()));
        var inner = outer.Add(Patch("inner", green, 2, 0, 9, 1, new Mask { ShowsGraphic = false }));
        inner.Add(Patch("shown", red, -9, 0, 99, 9));
        canvas.Add(Patch("after", blue, 8, 0, 1, 9));
        var view = canvas.Add(Patch("view", green, 10, 0, 3, 1, new RectMask()));
        view.Add(Patch("row", red, 1, -5, 99, 99));
        Assert.Equal(".ggrrrr.b.grr...", Row(0, 16));
        Assert.Equal(".gggggg.b.......", Row(1, 16));
    }

    [Fact]
    public void A_shade_leaves_what_the_holes_above_it_mark()
    {
        var canvas = AddCanvas();
        canvas.Add(Patch("ground", green, 0, 0, 99, 9));
        var hole = canvas.Add(Patch("hole", blue, 2, 0, 6, 9, new Hole { ShowsGraphic = false }));
        hole.Add(new SceneObject("shade", RectTransform.At(default, new(10, 9), new(-2, 0))) { new HoleImage { Colour = red } });
        Assert.Equal("rrggggggrrgg", Row(0, 12));
        hole.Add(Patch("narrower", blue, 2, 0, 2, 9, new Hole { ShowsGraphic = false })).Add(hole.Child("shade")!);
        hole.Child("narrower/shade")!.Transform.LocalPosition = new(-4, 0, 0);
        Assert.Equal("rrrrggrrrrgg", Row(0, 12));
    }

    [Theory, InlineData(0), InlineData(8)]
    public void What_a_ground_hides_is_drawn_again_as_soon_as_it_fades(int samples)
    {
        Screen.Samples = samples;
        var (camera, drawings) = (new Camera { Background = green }, 0);
        camera.AfterDrawing += () => drawings++;
        scene.Add(new SceneObject("camera") { camera });
        var (canvas, group) = (AddCanvas(), new CanvasGroup());
        canvas.Add(Patch("below", blue, 0, 0, 2, 1));
        canvas.Add(Patch("ground", red, -10, -10, 10_000, 10_000, group)).Get<RawImage>()!.IsOpaque = true;
        canvas.Add(Patch("above", green, 3, 0, 1, 1));
        Assert.Equal("rrrgrr", Row(0, 6));
        Assert.Equal(0, drawings);
        group.Alpha = 0;
        Assert.Equal("bbgggg", Row(0, 6));
        Assert.NotEqual(0, drawings);
        Screen.Samples = 0;
    }

    sealed class Costly : Graphic
    {
        public int fillings;

        protected override void Fill(Mesh mesh)
        {
            fillings++;
            base.Fill(mesh);
        }
    }

    /// <summary>The part of a prerendered graphic that lies on the screen, half of it opaque, with a living thing on it.</summary>
    [Fact]
    public void A_prerendered_graphic_is_drawn_when_it_comes_and_on_request()
    {
        scene.Add(new SceneObject("camera") { new Camera { Background = green } });
        var (ground, element) = (new Costly { Colour = red.WithAlpha(0.5f) }, new PrerenderedUIElement());
        var thing = new SceneObject("thing", RectTransform.At(default, new(5, 2), new(-2, 0))) { ground, element };
        AddCanvas().Add(thing);
        thing.Add(Patch("alive", blue, 3, 0, 1, 2));
        Assert.Equal("?b?ggg", Row(0, 6));
        Assert.InRange(Screen.Capture()[0, 0].R, 126, 129);
        var fillings = ground.fillings;
        ground.Colour = red;
        thing.Child("alive")!.Transform.LocalPosition = new(2, 0, 0);
        Assert.Equal("b??ggg", Row(0, 6));
        element.RequestRenders();
        Assert.Equal("brrggg", Row(0, 6));
        Assert.Equal(fillings + 1, ground.fillings);

        thing.Active = false;
        Assert.Equal("gggggg", Row(0, 6));
        ((RectTransform)thing.Transform).SizeDelta = new(0, 2);    // there is nothing to be drawn yet
        thing.Active = true;
        Assert.Equal("bggggg", Row(0, 6));
        ((RectTransform)thing.Transform).SizeDelta = new(6, 2);
        Assert.Equal("brrrgg", Row(0, 6));
    }

    /// <summary>Where a picture of three colours stands, and whether it is mirrored as in languages that are read from the right.</summary>
    [Theory, InlineData(1, 1, ".rgb.."), InlineData(-1, 1, "gb...."), InlineData(4, -1, ".bgr.."), InlineData(2, -1, "gr....")]
    public void A_prerendered_picture_looks_as_before(float x, float scale, string expected)
    {
        var colours = new Texture(3, 1) { Filter = TextureFilter.Point, Pixels = { [0] = red, [1] = green, [2] = blue } };
        var picture = AddCanvas().Add(
            new SceneObject("picture", RectTransform.At(default, new(3, 2))) { new RawImage { Texture = colours } });
        (((RectTransform)picture.Transform).AnchoredPosition, picture.Transform.LocalScale) = (new(x, 0), new(scale, 1, 1));
        Assert.Equal(expected, Row(0, 6));
        picture.Add(new PrerenderedUIElement());
        Assert.Equal(expected, Row(0, 6));
        Assert.False(picture.Get<RawImage>()!.Enabled);
    }

    [Fact]
    public void A_mask_keeps_its_shape_while_it_fades_and_leaves_out_what_is_see_through()
    {
        var half = new Texture(2, 1) { Filter = TextureFilter.Point, Pixels = { [0] = Colour32.White, [1] = default } };
        var mask = AddCanvas().Add(Patch("mask", green, 0, 0, 4, 1, new Mask { ShowsGraphic = false }, new CanvasGroup { Alpha = 0.2f }));
        mask.Get<RawImage>()!.Texture = half;
        mask.Add(Patch("inside", red, 0, 0, 9, 9));
        Frames();
        Assert.Equal([51, 51, 0, 0], Enumerable.Range(0, 4).Select(x => (int)Screen.Capture()[x, 0].R));
    }

    [Fact]
    public void A_canvas_in_the_world_is_seen_by_the_cameras_of_its_layer()
    {
        var sky = new Camera { Orthographic = true, OrthographicSize = 100, Layers = 1 << 3 };
        scene.Add(new SceneObject("camera") { sky }).Transform.Position = new(0, 0, -10);
        var board = new SceneObject("board", new RectTransform { SizeDelta = new(20, 20) }, layer: 3) { new Canvas { InWorld = true } };
        scene.Add(board).Transform.Position = new(-160, -100, 0);
        board.Add(Patch("a", red, 11, 10, 3, 3));
        board.Add(Patch("b", blue, 12, 10, 1, 3));
        Assert.Equal(".rbr..", Row(0, 6));
        board.Transform.Position += new Vector3(2, 0, 0);
        Assert.Equal("...rbr", Row(0, 6));
        sky.Layers = 1;
        Assert.Equal("......", Row(0, 6));
    }

    /// <summary>An element is lifted out of its menu, drawn alone into a texture, and put back, all within one call.</summary>
    [Fact]
    public void An_element_can_be_baked_into_a_texture_at_any_time()
    {
        var menu = AddCanvas();
        var element = menu.Add(Patch("element", red, 1, 0, 4, 2));
        var stage = new SceneObject("stage", new RectTransform { SizeDelta = new(4, 2) }, layer: 5) { new Canvas { InWorld = true } };
        var baker = new Camera
        {
            Orthographic = true, OrthographicSize = 1, Near = -500, Far = 500,
            Layers = 1 << 5, Background = Colour.Clear, Target = new(4, 2), Enabled = false,
        };
        scene.Add(new SceneObject("baker") { baker, stage }).Transform.Position = new(10_000, 0, 0);
        Assert.Equal(".rrrr.", Row(0, 6));

        element.SetParent(stage);
        ((RectTransform)element.Transform).Fill();
        element.Transform.LocalScale = Vector3.One;
        element.Layer = 5;
        baker.Draw();
        Assert.Equal("rrrrrrrr", string.Concat(baker.Target.ReadBack().Pixels.Select(Letter)));
        element.Destroy();
        baker.Draw();
        Assert.Equal("........", string.Concat(baker.Target.ReadBack().Pixels.Select(Letter)));
        Assert.Equal("......", Row(0, 6));
    }
}
