using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>How the player sees where squads can go and are going, by day, in snow and at night, for people to look at.</summary>
public sealed class SpotPictures
{
    [Theory]
    [InlineData(0, "morning")]
    [InlineData(2, "dusk")]
    [InlineData(3, "snow")]
    [InlineData(4, "night")]
    public void Spots(int level, string name)
    {
        Settings.Open(null);
        Settings.Set(StartScene.lastLevel, level - 1);
        Chance.Main.Seed(level + 7);
        using var play = new Play("--size", "96x54");
        play.Until(() => Scenes.First<Opening>() is { isOver: true }, seconds: 120, frame: 0.2);
        var selector = SquadSelector.Instance;
        var squad = (EnglishSquad)selector.squads[1];
        var spots = squad.navSpotController.NavSpot!.navSpotter.spots;
        var goal = spots.MaxBy(spot => spot.GetDistanceFrom(squad.HeroAgent!.navPos) is var d and < 90 ? d : 0)!;
        Screen.SetSize(1600, 900);
        selector.SelectSquad(squad, playSound: false);
        for (var i = 0; i < 40; i++) GameLoop.Frame(1 / 30.0);
        var at = LevelCamera.Instance.Camera.WorldToScreen(goal.Transform.Position).XY();
        InputQueue.MoveMouse(at);
        for (var i = 0; i < 12; i++) GameLoop.Frame(1 / 30.0);
        play.Save($"spots/{name}-choosing");
        SquadOrders.OrderMove(squad, goal);
        for (var i = 0; i < 3; i++) GameLoop.Frame(1 / 30.0);
        play.Save($"spots/{name}-ordered");
        for (var i = 0; i < 40; i++) GameLoop.Frame(1 / 20.0);
        play.Save($"spots/{name}-walking");
        LevelCamera.Instance.Yaw += 120;
        LevelCamera.Instance.ViewHeight = 6;
        selector.SelectSquad(squad, playSound: false);
        for (var i = 0; i < 30; i++) GameLoop.Frame(1 / 30.0);
        play.Save($"spots/{name}-near");
    }
}
