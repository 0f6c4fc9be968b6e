namespace Tests.Engine.Drawing;

public sealed class RehearsalTests : DrawingTest
{
    readonly Colour32 red = new(255, 0, 0);

    /// <summary>A red square before the camera, which is not in the world yet.</summary>
    static SceneObject Square(string shaderName = "rehearsed")
    {
        var shader = Written(shaderName, """
            #include "common.glsl"
            uniform vec4 _Tint = vec4(1, 0, 0, 1);
            #ifdef VERTEX
            void main() { gl_Position = toScreen(toWorld(position)); }
            #else
            void main() { result = _Tint; }
            #endif
            """);
        var mesh = new Mesh();
        mesh.AddQuad(new(new(-1, -1, 0)), new(new(-1, 1, 0)), new(new(1, 1, 0)), new(new(1, -1, 0)));
        return new SceneObject("Square") { new MeshRenderer(mesh, new Material(shader)) };
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_is_drawn_once_before_it_is_seen_with_and_without_a_second_device(bool hasUnderstudies)
    {
        if (!hasUnderstudies) Screen.Understudies.Close();
        Assert.Equal(hasUnderstudies, Screen.Understudies.AreOfUse);
        var square = Square();
        var renderer = square.Get<MeshRenderer>()!;
        new DrawList().Clear(Colour.White).Execute();
        var clock = System.Diagnostics.Stopwatch.StartNew();
        for (var steps = Rehearsal.Run([renderer]); steps.MoveNext(); Thread.Sleep(1)) Assert.InRange(clock.Elapsed.TotalSeconds, 0, 60);

        Assert.True(Device.Current!.Knows(new Role(renderer.Material!)));
        Assert.True(Device.Current.Knows(renderer.Material!));
        Assert.All(Screen.Capture().Pixels, pixel => Assert.Equal(Colour32.White, pixel));
        Show(square, new Camera { Orthographic = true, OrthographicSize = 1, Near = -1, Far = 1 });
        Cameras.Draw();
        Assert.Equal(red, Screen.Capture()[160, 100]);
    }

    [Fact]
    public void Who_has_nothing_to_do_leaves_until_there_is_more()
    {
        var device = Device.Current!;
        var understudies = new Understudies(device.Gl, patience: 50);
        try
        {
            Learn("first");
            Assert.True(SpinWait.SpinUntil(() => understudies.Count == 0, 60_000));
            Learn("second");
        }
        finally { understudies.Close(); }

        void Learn(string shader)
        {
            var role = new Role(Square(shader).Get<MeshRenderer>()!.Material!);
            understudies.Learn(role, Understudies.Turn.Now);
            Assert.True(SpinWait.SpinUntil(() =>
            {
                understudies.Perform(device, static () => false);
                return device.Knows(role);
            }, 60_000));
        }
    }

    [Fact]
    public void Work_ahead_ends_where_the_driver_keeps_nothing_of_it()
    {
        var understudies = Screen.Understudies;
        for (var i = 0; i < 3; i++)
        {
            Assert.True(understudies.AreOfUse);
            understudies.Judge(seconds: 0.3, before: 0.4);
        }
        Assert.False(understudies.AreOfUse);
    }

    [Fact]
    public void A_busy_moment_does_not_end_it()
    {
        var understudies = Screen.Understudies;
        foreach (var seconds in (double[])[0.3, 0.3, 0.01, 0.3, 0.3, 0.1]) understudies.Judge(seconds, before: 0.4);
        Assert.True(understudies.AreOfUse);
    }

    static void Show(SceneObject thing, Camera camera) => Scenes.Keep(new("Stage") { thing, new SceneObject("Eye") { camera } });
}
