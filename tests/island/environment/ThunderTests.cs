/*
 * Checks lightning and thunder through the shader values and the sound object that Thunder
 * provides. Storm sets the strength by hand on a weather component that is switched off.
 * FramesUntil then steps time by 0.05 seconds until a condition holds, so its count times 0.05 is
 * a duration in seconds.
 */
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Islands;

public sealed class ThunderTests : WorldTest
{
    readonly WorldWeather weather = new() { Enabled = false };
    /// <summary>
    /// Both ends of the interval are 2, which takes chance out of the waiting time, and the first
    /// curve stays at 1 for half a second.
    /// </summary>
    readonly Thunder thunder = new() { intervals = new(2, 2), flashCurves = [Curve.Linear((0, 1), (0.5f, 1)), Curve.Flat] };

    public ThunderTests() => scene.Add(new SceneObject("Weather") { weather, thunder });

    static float Brightness => Shader.Globals.GetVector("_FlashColor").X;

    /// <summary>
    /// Both keys carry the same strength, so it does not depend on the time between them.
    /// </summary>
    void Storm(float strength) => weather.weatherSystem = new(0, new() { thunder = strength }, new() { time = 1, thunder = strength });

    int FramesUntil(Func<bool> condition)
    {
        for (var frames = 0; frames < 1000; frames++)
        {
            // The test comes before the first frame, so a condition that already holds gives 0;
            // the limit is 50 seconds.
            if (condition()) return frames;
            Frames(1, 0.05);
        }
        throw new TimeoutException();
    }

    [Theory]
    [InlineData(1, 2, 10)]
    [InlineData(0.5f, 4, 5)]
    public void A_storm_flashes_the_sooner_and_the_brighter_the_heavier_it_is(float strength, float seconds, float brightness)
    {
        Frames(100, 0.05);
        Assert.Equal(0, Brightness);
        Storm(strength);
        // The wait is 2 seconds divided by the strength, so a storm of 0.5 takes 4.
        Assert.InRange(FramesUntil(static () => Brightness > 0) * 0.05f, seconds - 0.06f, seconds + 0.16f);
        Assert.Equal(brightness, Brightness, 1e-3f);
        Assert.InRange(FramesUntil(static () => Brightness == 0), 9, 11);
    }

    [Fact]
    public void A_flash_ends_although_the_storm_is_over()
    {
        Storm(1);
        FramesUntil(static () => Brightness > 0);
        Storm(0);
        Assert.InRange(FramesUntil(static () => Brightness == 0), 1, 11);
    }

    [Fact]
    public void A_flash_does_not_go_on_over_the_next_island()
    {
        Storm(1);
        FramesUntil(static () => Brightness > 0);
        thunder.Enabled = false;
        Storm(0);
        thunder.Enabled = true;
        // A flash lasts about ten frames, so a single one shows that it was dropped and did not
        // merely run out.
        Frames(1, 0.05);
        Assert.Equal(0, Brightness);
    }

    /// <summary>The strike is 10 to 50 units away, and the sound takes a second for eight of them.</summary>
    [Fact]
    public void Thunder_follows_from_where_the_lightning_was()
    {
        Storm(1);
        FramesUntil(static () => Brightness > 0);
        var source = Assert.Single(thunder.Object.Children);
        var distance = source.Transform.Position.Length();
        Assert.InRange(distance, 10.7f, 50.2f);
        Assert.Equal(source.Transform.Position.Normalised(), Shader.Globals.GetVector("_FlashDir").AsVector3(), static (a, b) => a.Near(b));
        // A strike 40 units away keeps the source active for 5 seconds, or 100 frames.
        Assert.Equal(distance / 8, FramesUntil(() => !source.Active) * 0.05f, 0.16f);
    }
}
