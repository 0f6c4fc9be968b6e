using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Squads on an island, near and far, for people to look at.</summary>
public sealed class PeoplePictures
{
    [Theory]
    [InlineData(0, "morning")]
    [InlineData(2, "dusk")]
    [InlineData(3, "winter")]
    [InlineData(4, "night")]
    public void Squads_near_and_far(int level, string name)
    {
        Settings.Open(null);
        Settings.Set(StartScene.lastLevel, level - 1);
        Chance.Main.Seed(level + 7);
        using var play = new Play("--size", "160x90");
        play.Until(() => Scenes.First<Opening>() is { isOver: true }, seconds: 120, frame: 0.2);
        Screen.SetSize(1920, 1080);
        Screen.Samples = 8;
        play.Frames(2);
        play.Save($"people/{name}");
        var camera = LevelCamera.Instance;
        camera.Get<CameraLimiter>()!.Enabled = false;
        camera.ViewHeight = 3.6f;
        var squads = Agent.allAgents.Select(static a => a.squad).Distinct().ToArray();
        for (var i = 0; i < squads.Length; i++)
        {
            camera.PanPosition = squads[i].agents[0].worldPosition;
            play.Frames(2);
            play.Save($"people/{name}-{i}");
        }

        var marching = (EnglishSquad)squads[2];
        SquadSelector.Instance.SelectSquad(marching, playSound: false);
        marching.agents[1].health = 0.5f;
        marching.agents[2].health = 0.2f;
        var spots = CampaignManager.Instance.GetCampaign()!.activeLevel!.island!.navSpotter.spots;
        SquadOrders.OrderMove(marching, spots.Where(static s => s.navPos.position.Y is > 0.3f and < 1.4f).MaxBy(s => s.navPos.edgeDistance)!);
        for (var i = 0; i < 6; i++)
        {
            camera.PanPosition = marching.agents[0].worldPosition;
            play.Frames(2);
            play.Save($"people/{name}-march-{i}");
            if (i == 0) SquadSelector.Instance.SelectSquad(null, playSound: false);
            Screen.SetSize(160, 90);
            play.Seconds(0.7);
            Screen.SetSize(1920, 1080);
        }
    }
}
