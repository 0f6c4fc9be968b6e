using System.Runtime.CompilerServices;
using GL = Silk.NET.OpenGL;

namespace Tests.Engine.Drawing;

public sealed class ScreenTests : DrawingTest
{
    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void Shows_what_was_drawn_in_its_own_size(int samples)
    {
        try
        {
            Screen.Samples = samples;
            new DrawList().Clear(Colour.White).Execute();
            var changes = 0;
            Screen.SizeChanged += () => changes++;
            Screen.SetSize(64, 32);
            Assert.Equal((64, 32, 1), (Screen.Width, Screen.Height, changes));
            new DrawList().Clear(Colour.Black).SetScissor(new(0, 0, 64, 1)).Clear(Colour.White).Execute();
            Device.Current!.ShowScreen();
            Assert.Equal((Colour32.White, new Colour32(0, 0, 0)), (InWindow(63, 0), InWindow(0, 1)));
            Screen.Present();
            var seen = Screen.Capture();
            Assert.Equal((64, 32), (seen.Width, seen.Height));
            Assert.Equal(Colour32.White, seen[63, 0]);
            Assert.Equal(new Colour32(0, 0, 0), seen[0, 1]);
        }
        finally { Screen.Samples = 0; }
    }

    static unsafe Colour32 InWindow(int x, int y)
    {
        var gl = Device.Current!.Gl;
        gl.BindFramebuffer(GL.FramebufferTarget.ReadFramebuffer, 0);
        Colour32 pixel;
        gl.ReadPixels(x, y, 1, 1, GL.PixelFormat.Rgba, GL.PixelType.UnsignedByte, &pixel);
        return pixel;
    }

    [Fact]
    public void Closes_and_opens_again_with_the_same_resources()
    {
        var picture = new Texture(1, 1) { Pixels = { [0] = new(1, 2, 3) } };
        var target = new RenderTexture(1, 1);
        var copy = new DrawList().Copy(picture, target);
        copy.Execute();
        Screen.Close();
        Screen.Close();
        copy.Execute();
        Assert.Equal(default, target.ReadBack()[0, 0]);
        Assert.True(Screen.Open("Test", 10, 10, offscreen: true));
        copy.Execute();
        Assert.Equal(new Colour32(1, 2, 3), target.ReadBack()[0, 0]);
    }

    [Fact]
    public void Says_in_one_line_that_there_is_no_display()
    {
        if (Environment.GetEnvironmentVariable("DISPLAY") is not null || Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is not null)
            return;
        Screen.Close();
        var messages = new List<string>();
        void Listen(LogKind kind, string text, string trace) => messages.Add(text);
        Log.Written += Listen;
        var opened = Screen.Open("Test", 10, 10);
        Log.Written -= Listen;
        Assert.False(opened);
        Assert.False(Screen.IsOpen);
        Assert.DoesNotContain('\n', Assert.Single(messages));
    }

    [Fact]
    public void Keeps_nothing_that_it_drew_once_it_is_closed()
    {
        var drawn = Draw();
        Screen.Close();
        for (var i = 0; i < 4; i++)    // an object with a finaliser lives on for a round, with all that it holds
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.False(drawn.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Draw()
        {
            var picture = new Texture(8, 8);
            new DrawList().Copy(picture, null).Copy(Texture.White, new RenderTexture(8, 8)).Copy(picture, null).Execute();
            return new(picture);
        }
    }
}
