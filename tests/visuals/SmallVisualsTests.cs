using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class SmallVisualsTests : WorldTest
{

    [Fact]
    public void A_rotator_tells_of_its_first_turn()
    {
        var turns = 0;
        var rotator = new Rotator { stepsPerTurn = 60 };
        rotator.onTurned += () => turns++;
        scene.Add(new SceneObject("Mill") { rotator });
        Frames(15);
        Time.Scale = 0;
        Frames(15);
        Assert.Equal(90, rotator.Transform.Euler.Y, 0.01f);    // not while the game is paused
        Time.Scale = 1;
        Frames(44);
        Assert.Equal(0, turns);
        Frames(100);
        Assert.Equal(1, turns);
    }

    [Theory]
    [InlineData(0.2f, 0, SplashVisibility.Visible, 0.2f)]
    [InlineData(0.6f, 0, SplashVisibility.Partial, 0.15f)]
    [InlineData(0.6f, -1, SplashVisibility.Hidden, 0.075f)]
    public void A_waterfall_is_louder_the_more_of_it_is_seen(float radius, float x, SplashVisibility expected, float level)
    {
        var camera = new Camera { Orthographic = true, Near = -10 };
        var splash = new WaterfallSplash { radius = radius };
        scene.Add(new SceneObject("Camera") { camera });
        scene.Add(new SceneObject("Rock", GameLayers.modules.number) { new BoxCollider() }).Transform.Position = new(-1, 0, 2);
        scene.Add(new SceneObject("Splash") { splash }).Transform.Position = new(x, 0, 5);
        splash.TestVisibility(camera);
        Assert.Equal(expected, splash.state);
        Frames(10);
        Assert.Equal(level, splash.visibility);
    }
}
