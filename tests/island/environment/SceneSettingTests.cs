/*
 * Draws a small island under a morning setting, then once more for each entry of a table of
 * changes, and collects the names of those that leave the picture almost the same. Morning gives a
 * fresh setting each time, Draw applies it and captures one frame, and Difference turns two
 * captures into a number. The screen has to be open before anything is drawn, and it is closed
 * even if an assertion fails.
 */
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>An island with the sea around it, on a small screen.</summary>
public sealed class SceneSettingTests : WorldTest
{
    static readonly Colour loud = new(1, 0.1f, 0.9f);

    /// <summary>Changes of a level's setting, each of one value.</summary>
    static readonly Dictionary<string, Action<SceneSetting>> changes = new()
    {
        ["hour"] = setting => setting.dayTime = 0.5f,
        ["way of the sun"] = setting => setting.sunPath += 90,
        ["sun"] = setting => setting.sunIntensity = 0.3f,
        ["air"] = setting => setting.ambientIntensity = 0.6f,
        ["sea"] = setting => setting.seaColor = loud,
        ["fog"] = setting => setting.fogColor = loud,
        ["light from below"] = setting => setting.minAmbientColor = loud,
        ["light from above"] = setting => setting.maxAmbientColor = loud,
        ["land"] = setting => setting.LandColor = loud,
        ["edges"] = setting => setting.EdgeColor = loud,
        ["shadows"] = setting => setting.ShadowColor = loud,
        ["roads"] = setting => setting.RoadColor = loud,
        ["cliffs"] = setting => setting.CliffTop = loud,
        ["roofs"] = setting => setting.RoofColor = loud,
        ["walls"] = setting => setting.WallColor = loud,
        ["bricks"] = setting => setting.BrickColor = loud,
        ["clouds"] = setting => setting.weather = new() { cloudCoverage = 0.8f },
        ["colour of clouds"] = setting => (setting.weather, setting.cloudColor) = (new() { cloudCoverage = 0.8f }, loud),
        ["snow"] = setting => setting.weather = new() { snowCoverage = 0.5f, temperature = 1 },
        ["frost"] = setting => setting.weather = new() { temperature = -0.5f },
    };

    [Fact]
    public void Every_value_changes_the_picture()
    {
        Screen.Open("Test", 160, 90, offscreen: true);
        try
        {
            Daylight.Shine(Morning());
            var built = new BuiltIsland(scene, new(8, 3, 8), 6, new MeshMerger(), new LandBaker());
            built.Enter();
            var view = new SceneObject("View")
            {
                new Camera { IsMain = true, Orthographic = true, OrthographicSize = 4.5f, Near = -100, Far = 100 },
            };
            view.Transform.SetPose(new(0, 0.9f, 0), Maths.Euler(WorldConstants.viewAngle, 35, 0));
            scene.Add(view);
            scene.Add(Surroundings.Sea(WorldConstants.waterLevel));
            var plain = Draw(Morning());
            // Two drawings of equal settings must match to the pixel, or a later difference could
            // not be put down to the change.
            Assert.Equal(0, Difference(plain, Draw(Morning())));

            var unseen = new List<string>();
            foreach (var (name, change) in changes)
            {
                var setting = Morning();
                change(setting);
                // The limit holds for the sum over 14400 pixels: 100 pixels that differ by one
                // step in one channel are enough. Names are gathered first, so a failure lists
                // them together.
                if (Difference(plain, Draw(setting)) < 100) unseen.Add(name);
            }
            Assert.Empty(unseen);
        }
        finally { Screen.Close(); }
    }

    static SceneSetting Morning()
    {
        // Working on a copy keeps the changes out of the shared springMorning setting.
        var setting = (SceneSetting)SceneSettings.springMorning.Copy();
        // The snow entry sets this temperature too, so it differs from the plain picture by its
        // snow cover alone.
        setting.weather = new() { temperature = 1 };
        return setting;
    }

    static Colour32[] Draw(SceneSetting setting)
    {
        Daylight.Shine(setting);
        // The frame takes no time, so moving things stay where they were from picture to picture.
        Frames(1, seconds: 0);
        return Screen.Capture().Pixels;
    }

    /// <summary>How far two pictures are apart: the steps of colour of all pixels together.</summary>
    static int Difference(Colour32[] one, Colour32[] other) =>
        one.Zip(other, static (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B)).Sum();
}
