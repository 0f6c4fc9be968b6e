using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class WiringTests : WorldTest
{
    [Theory]
    [InlineData(EPlatform.PC, true)]
    [InlineData(EPlatform.Mobile, false)]
    public void Some_things_are_there_on_some_devices_only(EPlatform devices, bool expected)
    {
        var thing = new SceneObject("Thing") { new PlatformDependent { targetPlatform = devices } };
        scene.Add(thing);
        Assert.Equal(expected, thing.Active);
    }

    [Fact]
    public void A_scene_wires_what_happens_when()
    {
        List<string> heard = [];
        var (moments, steps) = (new MonoEvents(), new EventArray { events = [new(), new()] });
        moments.onCreated += () => heard.Add("created");
        moments.onStarted += () => steps.Invoke(1);
        moments.onFrame += () => heard.Add("frame");
        steps.events[1] += () => heard.Add("step");
        scene.Add(new SceneObject("Thing") { steps, moments });
        Frames(2);
        Assert.Equal("created, step, frame", string.Join(", ", heard.Take(3)));
        steps.Invoke(2);    // is no step, and does nothing
    }
}
