/*
 * Checks that a key pressed and released ahead of one slow frame shows as pressed in that frame,
 * which draws nothing, and as released in the next.
 */
namespace Tests.Engine.Input;

public sealed class SlowFrameTests : WorldTest
{
    [Fact]
    public void Quick_taps_do_not_wait_for_slow_pictures()
    {
        const double slow = 0.2, quick = 0.001;
        var (drawn, camera) = (0, new Camera());
        camera.BeforeDrawing += () => drawn++;
        scene.Add(new SceneObject("Eye") { camera });
        GameLoop.Frame(slow);
        Assert.Equal(1, drawn);

        InputQueue.Press(Key.Space);
        InputQueue.Release(Key.Space);
        GameLoop.Frame(slow);
        Assert.True(Controllers.Keyboard[Key.Space].Pressed);
        // Still 1, so the second slow frame skipped its picture.
        Assert.Equal(1, drawn);
        GameLoop.Frame(quick);
        Assert.True(Controllers.Keyboard[Key.Space].Released);
        Assert.Equal(2, drawn);
    }
}
