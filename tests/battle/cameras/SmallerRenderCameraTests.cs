using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class SmallerRenderCameraTests : Engine.Drawing.DrawingTest
{
    readonly Camera camera = new() { IsMain = true, Orthographic = true, OrthographicSize = 5, Background = Colour.Hex("203040") };

    Texture Look()
    {
        var roof = new Mesh();
        roof.AddQuad(new(new(-4, -4, 5)), new(new(-7, 4, 5)), new(new(4, 2, 5)), new(new(8, -4.5f, 5)));
        scene.Add(new SceneObject("Roof") { new MeshRenderer(roof, new Material(Shader.Named("plain"))) });
        scene.Add(new SceneObject("Camera") { camera });
        Frames(2);
        return Screen.Capture();
    }

    [Fact]
    public void A_weak_device_draws_less_and_fills_the_screen_all_the_same()
    {
        Screen.SetSize(1600, 900);
        var whole = Look();
        GraphicsTier.isKnownLowEnd = true;
        var smaller = new SmallerRenderCamera();
        camera.Object.Add(smaller);
        Frames();
        Vector2 drawn = default;
        camera.BeforeDrawing += () => drawn = camera.PixelArea.Size;
        Frames();
        var stretched = Screen.Capture();
        Assert.Equal((new Vector2(1248, 702), 0.78f), (drawn, SmallerRenderCamera.currentRenderScale));
        Assert.InRange(Differences(whole, stretched), 1, 10_000);   // along the edges
        Assert.Equal(new Vector2(1600, 900), camera.PixelArea.Size);   // for pointers
        DebugLines.Visible = true;
        DebugLines.Draw(new(-2, 0, 1), new(2, 0, 1), Colour.Hex("ff0000"));
        DebugLines.Visible = false;
        Frames();
        Assert.InRange(Screen.Capture()[800, 450].G, 0, 100);
        var picture = new RenderTexture(80, 45);
        camera.Draw(picture);
        Assert.NotEqual(1, picture.ReadBack().Pixels.Distinct().Count());    // as the pause menu asks for

        smaller.Destroy();
        Frames();
        Assert.Equal((new Vector2(1600, 900), 1f), (drawn, SmallerRenderCamera.currentRenderScale));
        Assert.Equal(0, Differences(whole, Screen.Capture()));
        Assert.Empty(camera.Object.Children);

        static int Differences(Texture a, Texture b) => a.Pixels.Zip(b.Pixels).Count(pixels => pixels.First != pixels.Second);
    }

    [Theory]
    [InlineData(false, 900)]
    [InlineData(true, 799)]
    public void Others_are_left_alone(bool isPaintedByProcessor, int height)
    {
        Screen.SetSize(1000, height);
        Screen.IsPaintedByProcessor = isPaintedByProcessor;
        GraphicsTier.isKnownLowEnd = false;
        Assert.Equal(isPaintedByProcessor, GraphicsTier.IsLowEndGraphics);
        Look();
        camera.Object!.Add(new SmallerRenderCamera());
        Frames();
        Assert.Null(camera.Get<SmallerRenderCamera>());
        Assert.Equal(1, SmallerRenderCamera.currentRenderScale);
    }

    public override void Dispose()
    {
        GraphicsTier.isKnownLowEnd = false;
        base.Dispose();
    }
}
