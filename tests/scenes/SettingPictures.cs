using Tests.Islands;
using Varnhold;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Game;

/// <summary>An island in all hours and seasons, for people to look at.</summary>
public sealed class SettingPictures : Drawing.DrawingTest
{
    [Theory]
    [InlineData("morning")]
    [InlineData("noon")]
    [InlineData("dusk")]
    [InlineData("winter")]
    [InlineData("night")]
    [InlineData("rain")]
    public void An_island(string name)
    {
        Screen.SetSize(1280, 720);
        var setting = name switch
        {
            "noon" => SceneSettings.summerNoon, "dusk" => SceneSettings.autumnDusk, "winter" => SceneSettings.winter,
            "night" => SceneSettings.night, "rain" => SceneSettings.rain, _ => SceneSettings.springMorning,
        };
        var fog = new Fog();
        var wind = new Wind();
        var village = new Village();
        var built = new BuiltIsland(scene, new(8, 3, 8), 3, fog, village, new Daylight(), new MeshMerger(), new AoBaker(), new CliffColorizer(), new LandBaker(), new WindowLights(), wind);
        var island = built.island;
        (island.fog, island.wind, island.village) = (fog, wind, village);
        island.levelNode.levelState.levelTopology = new() { levelSetting = new() { sceneSetting = setting } };
        built.Enter();

        var battle = BattleScene.Build();
        battle.Child("View")!.DestroyNow();
        scene.Add(battle);
        var environment = EnvironmentManager.Instance;
        environment.OnSetup(island);
        var camera = new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, OrthographicSize = 4.9f, Near = -100, Far = 100 } };
        camera.Transform.SetPose(new(0, 0.9f, 0), Maths.Euler(WorldConstants.viewAngle, setting.mood.FirstYaw, 0));
        scene.Add(camera);
        Frames(4);
        Artifacts.Save(Screen.Capture(), "setting-" + name);
    }
}
