using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>Houses and trees for people to look at, with a house on fire and one that was.</summary>
[Trait("Category", "Pictures")]
public sealed class VillagePictures : Engine.Drawing.DrawingTest
{
    public override void Dispose()
    {
        base.Dispose();
        Assert.DoesNotContain(complaints, static text => !text.Contains("sound"));   // such as a shader that doesn't compile
    }

    [Theory]
    [InlineData("spring", 8, 0.25f, 2.2f)]
    [InlineData("autumn", 8, 0.75f, 4.9f)]
    [InlineData("winter", 5, 0, 4.9f)]
    public void An_island_with_its_people_s_things(string name, int seed, float year, float zoom)
    {
        Screen.Samples = 4;
        Screen.SetSize(64, 36);
        var setting = name switch
        {
            "winter" => SceneSettings.Named("Winter"),
            "autumn" => SceneSettings.Named("Autumn dusk"),
            _ => SceneSettings.springMorning
        };
        Daylight.Shine(setting);
        var island = WholeIsland.Build(scene, seed, year);
        WholeIsland.Run(island.Enter());
        Shader.Globals.Set("_FogReach", new Vector4(5.5f, 13, 0, 0));
        scene.Add(Surroundings.Sea(WorldConstants.waterLevel));
        var camera = new SceneObject("Camera")
        {
            new Camera { IsMain = true, Orthographic = true, OrthographicSize = zoom, Near = -100, Far = 100 },
        };
        camera.Transform.SetPose(new(0, 0.9f, 0), Maths.Euler(WorldConstants.viewAngle, setting.mood.FirstYaw, 0));
        scene.Add(camera);

        var houses = island.village.houses;
        houses[0].arsonists.Add(new Arsonist());
        Burn(houses[0], 4);
        Burn(houses[2], 5);
        Frames(50, 0.1);
        Screen.SetSize(1920, 1080);
        Frames(2);
        Artifacts.Save(Screen.Capture(), "village-" + name);
        Screen.Samples = 0;
    }

    static void Burn(House house, int torches)
    {
        var torch = new Torch();
        for (var i = 0; i < torches; i++)
        {
            house.TorchThrown(torch);
            house.TorchLanded(torch);
        }
    }
}
