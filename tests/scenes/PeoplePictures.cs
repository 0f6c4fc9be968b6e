using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>A squad on its way over an island, from near, for people to look at.</summary>
public sealed class PeoplePictures
{
    [Fact]
    public void A_squad_on_the_march()
    {
        const int level = 0;
        Settings.Open(null);
        Settings.Set(StartScene.lastLevel, level - 1);
        Chance.Main.Seed(level + 7);
        using var play = new Play("--size", "160x90");
        play.Until(() => Scenes.First<Opening>() is { isOver: true }, seconds: 120, frame: 0.2);
        var camera = LevelCamera.Instance;
        camera.Get<CameraLimiter>()!.Enabled = false;
        camera.ViewHeight = 3.6f;
        var squad = Agent.allAgents.Select(static a => a.squad).OfType<EnglishSquad>().Last();
        var spots = CampaignManager.Instance.GetCampaign()!.activeLevel!.island!.navSpotter.spots;
        SquadOrders.OrderMove(squad, spots.Where(static s => s.navPos.position.Y is > 0.3f and < 1.4f).MaxBy(static s => s.navPos.edgeDistance)!);
        play.Seconds(2.6);
        Save("march");
        play.Seconds(2.6);
        squad.SetSelected(true, showEffect: false);
        play.Seconds(0.3);
        Save("selected");

        void Save(string name)
        {
            Screen.SetSize(1920, 1080);
            Screen.Samples = 8;
            camera.PanPosition = squad.HeroAgent!.worldPosition;
            play.Frames(2);
            play.Save($"people/{name}");
            Screen.Samples = 0;
            Screen.SetSize(160, 90);
        }
    }
}
