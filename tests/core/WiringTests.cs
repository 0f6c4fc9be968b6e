/*
 * Tests components that react to their surroundings: the platform, the moments of a scene's life,
 * debug and demo marks, build symbols, a reload key and the network. Most tests put a component on
 * a SceneObject, add it to a scene, let frames pass and look at what is left or was heard. Marks
 * are the exception, as SceneMarks.Heed works on a tree of objects directly and takes debug and
 * demo as arguments, so both can be tried in any build.
 */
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
        // Creation comes before start, and both before the first frame. The second frame adds
        // another entry, so only three are compared.
        Assert.Equal("created, step, frame", string.Join(", ", heard.Take(3)));
        steps.Invoke(2);    // is no step, and does nothing
    }

    /// <summary>
    /// Home has the default mark and goes in a demo, Fair goes outside one, and Developers needs
    /// debug. "Two of one" stays in each row because its mark names a specific component: outside
    /// the demo only that component is taken out, not the object.
    /// </summary>
    [Theory]
    [InlineData(false, false, "Home, Two of one")]
    [InlineData(true, false, "Developers, Home, Two of one")]
    [InlineData(false, true, "Fair, Two of one")]
    public void Marks_take_out_what_is_for_others(bool isDebug, bool isDemo, string expected)
    {
        var stall = new MonoEvents();
        var all = new SceneObject("All")
        {
            new SceneObject("Developers") { new DebugOnly() },
            new SceneObject("Fair") { new DemoDependent { availableInDemo = DemoDependent.Availability.DemoOnly } },
            new SceneObject("Home") { new DemoDependent() },
            new SceneObject("Two of one")
            {
                stall, new EventArray(),
                new DemoDependent { availableInDemo = DemoDependent.Availability.DemoOnly, specificComponent = stall },
            },
            Built("Both", CompilationDependent.Behaviour.RequireAll), Built("None", CompilationDependent.Behaviour.RequireNone),
        };
        SceneMarks.Heed(all, isDebug, isDemo);
        Assert.Equal(expected, string.Join(", ", all.Children.Select(static part => part.Name)));
        // Asks for the component that "Two of one" loses outside the demo, as the names of the
        // children cannot show that.
        Assert.Equal(isDemo, all.GetBelow<MonoEvents>(inactive: true) is not null);

        static SceneObject Built(string name, CompilationDependent.Behaviour behaviour) =>
            new(name) { new CompilationDependent { behaviour = behaviour, Defines = ["DEBUG", "RELEASE"] } };
    }

    [Fact]
    public void A_build_is_known_by_its_symbols()
    {
        // One of the two symbols is enough, so this holds in debug and release builds alike.
        Assert.True(Fits(CompilationDependent.Behaviour.RequireAny, "DEBUG", "RELEASE"));
        Assert.True(Fits(CompilationDependent.Behaviour.RequireNone, "MUSEUM"));
        Assert.False(Fits(CompilationDependent.Behaviour.RequireAny, "MUSEUM"));

        static bool Fits(CompilationDependent.Behaviour behaviour, params string[] symbols) =>
            new CompilationDependent { behaviour = behaviour, Defines = [.. symbols] }.isValid;
    }

    [Fact]
    public void A_key_begins_a_scene_anew_in_place_of_all_others()
    {
        // Takes a function, not a finished object, so that each load can build a new bench.
        Scenes.Define("Workbench", static () => new SceneObject("Bench") { new ReloadSceneOnKeyDown { reloadKey = Key.F } });
        Scenes.Load("Workbench");
        Frames(2);
        // Keeps hold of the first bench. The name alone could not tell a reloaded scene from one
        // that was left as it was.
        var bench = Scenes.First<ReloadSceneOnKeyDown>()!;
        InputQueue.Press(Key.F);
        Frames(3);
        Assert.True(bench.IsDestroyed);
        Assert.Equal("Workbench", Assert.Single(Scenes.All).Name);
    }

    [Fact]
    public void Who_is_offline_can_be_told_from_the_log()
    {
        var lines = 0;
        Log.Written += Count;
        var verifier = new InternetVerifier();
        scene.Add(new SceneObject("Server") { verifier });
        Frames(3);
        // Taken off before the assertions, so that a failure does not leave the listener on the
        // static event.
        Log.Written -= Count;
        var isOnline = System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable();
        // Expects what the machine itself reports, so it holds with and without a network. Online,
        // three frames may bring only one line.
        Assert.Equal((isOnline, isOnline ? 1 : 0), (verifier.IsOnline, lines));

        void Count(LogKind kind, string message, string trace) => lines += message.Contains("is online") ? 1 : 0;
    }
}
