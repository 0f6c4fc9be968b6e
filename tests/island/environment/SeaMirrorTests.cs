/*
 * Counts how often the camera below the sea draws, through its BeforeDrawing event, while the main
 * camera rests, moves or has its window minimised.
 */
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class SeaMirrorTests : WorldTest
{
    [Fact]
    public void The_mirror_is_painted_in_every_other_frame_and_at_once_when_the_view_moves()
    {
        var main = scene.Add(new SceneObject("Main") { new Camera { IsMain = true, Orthographic = true } });
        var painted = 0;
        scene.Add(new SceneObject("Sea") { new SeaMirror() }).GetBelow<Camera>()!.BeforeDrawing += () => painted++;
        Frames(3);
        // The first and third frames were painted, so the next ten begin with a pause and end with
        // a painting.
        Assert.Equal(2, painted);

        painted = 0;
        Frames(10);
        Assert.Equal(5, painted);
        for (var i = 0; i < 4; i++)
        {
            main.Transform.LocalPosition += Vector3.UnitX;
            Frames();
            // Here the first frame would have been a pause, had the view not moved.
            Assert.Equal(6 + i, painted);
        }

        // One and two hidden frames cover both turns of the alternation.
        for (var hidden = 1; hidden < 3; hidden++)
        {
            Screen.IsMinimised = true;
            main.Transform.LocalPosition += Vector3.UnitX;
            Frames(hidden);
            Screen.IsMinimised = false;
            painted = 0;
            Frames();
            Assert.Equal(1, painted);    // the window shows no old reflection when it is back
        }
    }
}
