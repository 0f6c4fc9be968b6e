using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Marks of the spots where squads can go and are going, on grass and sand, in snow and at night, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class SpotPictures
{
    [Theory]
    [InlineData(1, "morning")]
    [InlineData(3, "snow")]
    [InlineData(4, "night")]
    public void A_squad_is_sent_across_the_island(int level, string name)
    {
        using var play = Play.OnIsland(level);
        var selector = SquadSelector.Instance;
        var squad = (EnglishSquad)selector.squads[1];
        var goal = squad.navSpotController.NavSpot!.navSpotter.spots
            .MaxBy(spot => Vector3.Distance(spot.Transform.Position, squad.HeroAgent!.worldPosition))!;
        selector.SelectSquad(squad, playSound: false);
        play.Seconds(1);
        Save("choosing");
        SquadOrders.OrderMove(squad, goal);
        play.Seconds(2);
        selector.SelectSquad(squad, playSound: false);
        play.Seconds(1);
        Save("walking");

        void Save(string moment)
        {
            Screen.SetSize(1600, 900);
            InputQueue.MoveMouse(LevelCamera.Instance.Camera.WorldToScreen(goal.Transform.Position).XY());
            play.Seconds(0.6);
            play.Save($"spots/{name}-{moment}");
        }
    }
}
