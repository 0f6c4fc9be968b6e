namespace Tests.Engine.Drawing;

public sealed class CameraTests : DrawingTest
{
    static readonly Colour32 red = new(255, 0, 0), green = new(0, 255, 0), blue = new(0, 0, 255), black = new(0, 0, 0);
    static readonly Sprite square = new(Texture.White, new(0, 0, 1, 1), new(0.5f), 1);

    readonly RenderTexture target = new(16, 8);
    readonly Camera camera = new() { Orthographic = true, OrthographicSize = 4, Near = -50, Far = 50, IsMain = true };

    public CameraTests()
    {
        camera.Target = target;
        scene.Add(new("Camera") { camera });
    }

    /// <summary>A square of one unit around a point.</summary>
    SpriteRenderer Square(Colour colour, Vector3 at, int layer = 0)
    {
        var sprite = new SpriteRenderer(square) { Colour = colour };
        var item = new SceneObject("Square", layer) { sprite };
        item.Transform.Position = at;
        scene.Add(item);
        return sprite;
    }

    /// <summary>The colour in the middle of the unit at a point.</summary>
    Colour32 Seen(float x, float y) => target.ReadBack()[(int)(x + 8), (int)(y + 4)];

    [Fact]
    public void Right_is_right_up_is_up_and_near_covers_far()
    {
        Square(red, new(3.5f, 0.5f, 0));
        Square(green, new(0.5f, 2.5f, 0));
        Square(blue, new(3.5f, 0.5f, -5));
        Frames();
        Assert.Equal(blue, Seen(3.5f, 0.5f));
        Assert.Equal(green, Seen(0.5f, 2.5f));
        Assert.Equal(black, Seen(-3.5f, 0.5f));

        camera.Transform.Euler = new(0, 180, 0);
        Frames();
        Assert.Equal(red, Seen(-3.5f, 0.5f));
    }

    [Fact]
    public void Sorting_order_goes_before_distance()
    {
        Square(red, new(0.5f, 0.5f, 0)).SortingOrder = 1;
        Square(green, new(0.5f, 0.5f, -5));
        Frames();
        // Blended things don't hide what is behind them, they are painted over.
        Assert.Equal(red, Seen(0.5f, 0.5f));
    }

    [Fact]
    public void Draws_only_its_layers_in_its_part_after_clearing_its_way()
    {
        Square(red, new(0.5f, 0.5f, 0), layer: 3);
        Square(green, new(2.5f, 0.5f, 0), layer: 4);
        camera.Layers = 1 << 3;
        camera.Background = blue;
        Frames();
        Assert.Equal((red, blue), (Seen(0.5f, 0.5f), Seen(2.5f, 0.5f)));

        camera.Layers = 0;
        camera.Viewport = new(0, 0, 0.5f, 1);
        camera.Background = green;
        Frames();
        Assert.Equal((green, red), (Seen(-0.5f, 0.5f), Seen(0.5f, 0.5f)));

        camera.Clear = CameraClear.Depth;
        camera.Background = black;
        Frames();
        Assert.Equal(green, Seen(-0.5f, 0.5f));
    }

    [Fact]
    public void Cameras_draw_in_their_order_and_on_request()
    {
        var calls = new List<string>();
        foreach (var (name, order) in ((string, float)[])[("last", 2), ("first", -1), ("off", 0)])
        {
            var other = new Camera { Order = order, Enabled = name != "off" };
            other.BeforeDrawing += () => calls.Add(name);
            other.AfterDrawing += () => Assert.Same(other, Camera.Drawing);
            scene.Add(new(name) { other });
            if (name == "off") other.Draw();
        }
        Frames();
        Assert.Equal(["off", "first", "last"], calls);
        Assert.Null(Camera.Drawing);
        Assert.Same(camera, Camera.Main);
        Assert.Empty(TakeExceptions());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Points_go_to_the_screen_and_back(bool orthographic)
    {
        camera.Target = null;
        camera.Orthographic = orthographic;
        camera.Near = 1;
        camera.Viewport = new(0.5f, 0, 0.5f, 1);
        camera.Transform.SetPose(new(3, 10, -4), Maths.Euler(30, 45, 0));
        foreach (var ahead in (float[])[2, 20])
        {
            var point = camera.Transform.TransformPoint(new(ahead / 10, -ahead / 20, ahead));
            var screen = camera.WorldToScreen(point);
            Assert.InRange(screen.X, 240, 320);
            Assert.InRange(screen.Y, 0, 100);
            Assert.Equal(ahead, screen.Z, 1e-4f);
            Assert.True(Vector3.Distance(point, camera.ScreenToWorld(screen)) < 1e-4f);
            // The same place that the matrices draw it at.
            var drawn = (camera.View * camera.Projection).TransformPoint(point);
            var viewport = camera.WorldToViewport(point);
            Assert.True(Vector2.Distance(drawn.XY() / 2 + new Vector2(0.5f), viewport.XY()) < 1e-4f);
            var ray = camera.ScreenRay(screen.XY());
            var along = Vector3.Dot(point - ray.Origin, ray.Direction);
            Assert.True(Vector3.Distance(point, ray.At(along)) < 1e-3f);
            Assert.InRange(along, 0, 30);
        }
    }

    [Fact]
    public void A_window_without_size_is_no_trouble()
    {
        camera.Target = null;
        var size = (Screen.Width, Screen.Height);
        Screen.Width = Screen.Height = 0;
        Frames();
        Assert.False(float.IsNaN(camera.WorldToScreen(new(1, 2, 3)).X));
        Assert.False(float.IsNaN(camera.ScreenToWorld(new(1, 2, 3)).X));
        (Screen.Width, Screen.Height) = size;
        Frames();
    }

    [Fact]
    public void Small_shapes_that_look_alike_are_one_call()
    {
        var material = new Material(Shader.Named("plain"));
        var shared = new PropertyBlock();
        shared.Set("_Color", red);
        for (var i = 0; i < 100; i++)
        {
            var item = new SceneObject("Item") { new MeshRenderer(square.Mesh.Copy(), material) };
            item.Transform.Position = new(i % 10 - 5, i / 40f, i / 4f);
            scene.Add(item);
            if (i % 2 == 0) item.Get<MeshRenderer>()!.SetProperties(shared);
        }
        Frames();
        Assert.Equal(2, DrawStatistics.DrawCalls);
        Assert.Equal(200, DrawStatistics.Triangles);
    }

    [Fact]
    public void A_crowd_and_its_interface_stay_under_60_calls()
    {
        camera.Target = null;
        Sprite[] looks = [.. Enumerable.Range(0, 8)
            .Select(_ => new Sprite(new Texture(1, 1) { Pixels = { [0] = Colour32.White } }, new(0, 0, 1, 1), new(0.5f), 1))];
        var solid = new Material(Shader.Named("plain"));
        for (var i = 0; i < 2000; i++)
        {
            var figure = Square(red, new(i % 10 - 5, i / 2000f, i / 40f));
            figure.Sprite = looks[i % 8];
            figure.Material = solid;
        }
        var canvas = scene.Add(new SceneObject("Canvas", new RectTransform()) { new Canvas() });
        for (var i = 0; i < 200; i++)
        {
            var rect = new RectTransform { AnchoredPosition = new(i % 20 * 16 - 150, i / 20 * 20 - 90), SizeDelta = new(15) };
            Graphic graphic = i % 2 == 0 ? new Image { Sprite = Pictures.Named("coin") } : new Text { Value = "7", Size = 12 };
            canvas.Add(new SceneObject("Element", rect) { graphic });
        }
        Frames(2);
        Assert.InRange(DrawStatistics.DrawCalls, 9, 59);
    }

    [Fact]
    public void Debug_lines_lie_over_everything_for_as_long_as_asked()
    {
        Square(red, new(0.5f, 0.5f, -5));
        DebugLines.Visible = true;
        DebugLines.Draw(new(-4, 0.5f, 0), new(4, 0.5f, 0), green, seconds: 0.05f);
        DebugLines.Draw(new(-4, 2.5f, 0), new(4, 2.5f, 0), blue);
        DebugLines.Visible = false;
        DebugLines.Draw(new(-4, 3.5f, 0), new(4, 3.5f, 0), blue);
        Frames();
        Assert.Equal((green, blue, black), (Seen(0.5f, 0.5f), Seen(0.5f, 2.5f), Seen(0.5f, 3.5f)));
        Frames(2);
        Assert.Equal((green, black), (Seen(0.5f, 0.5f), Seen(0.5f, 2.5f)));
        Frames(4);
        Assert.Equal(red, Seen(0.5f, 0.5f));
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        for (var i = 0; i < 500; i++) Square(red, new(i % 10 - 5, i / 400f, i / 40f));
        Frames(10);
        Assert.Equal(0, Allocations.Of(static () => Frames(10)));
    }

    [Fact]
    public void Joined_shapes_keep_their_axes_free_of_scale()
    {
        var material = new Material(Written("normals", """
            #include "common.glsl"
            #pragma cull none
            passed vec3 side;
            #ifdef VERTEX
            void main() { side = normal; gl_Position = toScreen(toWorld(position)); }
            #else
            void main() { result = vec4(side, 1); }
            #endif
            """));
        var mesh = square.Mesh.Copy();
        foreach (ref var vertex in mesh.Vertices) vertex.Normal = Vector3.UnitX;
        var item = new SceneObject("Item") { new MeshRenderer(mesh, material) };
        item.Transform.LocalScale = new(-4, 4, 1);
        item.Transform.LocalEuler = new(0, 0, 90);
        scene.Add(item);
        Frames();
        Assert.Equal(new(0, 255, 0), Seen(0.5f, 0.5f));
    }
}
