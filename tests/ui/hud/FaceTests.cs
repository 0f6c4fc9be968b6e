using Tests.Game;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Ui;

public sealed class FaceTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    [Fact]
    public void Faces_over_squads_that_stand_close_together_make_room()
    {
        var spots = IslandGameplayManager.Instance.currentIsland.Target!.navSpotter.spots;
        var squads = SquadSelector.Instance.squads.Cast<EnglishSquad>().ToList();
        var middle = spots.First(static spot => !spot.HasController());
        var near = spots.OrderBy(spot => Vector3.Distance(spot.Transform.Position, middle.Transform.Position)).ToList();
        for (var i = 0; i < squads.Count; i++) squads[i].navSpotController.MoveTo(near[i], drawRoute: false);
        island.play.Seconds(20);
        var (limiter, height) = (LevelCamera.Instance.Get<CameraLimiter>()!, LevelCamera.Instance.ViewHeight);
        (limiter.Enabled, LevelCamera.Instance.ViewHeight) = (false, 2 * height);    // from so far off, all squads are in one place
        island.play.Seconds(1);
        var faces = Scenes.Every<BattleHudIconCell>().Where(static face => face.Object.ActiveInScene).ToList();
        Assert.Equal(squads.Count, faces.Count);
        foreach (var (one, other) in faces.SelectMany((one, i) => faces.Skip(i + 1).Select(other => (one, other))))
            Assert.True(Vector3.Distance(one.Transform.LocalPosition, other.Transform.LocalPosition) > BattleHudIconCell.size * one.Scale);
        (limiter.Enabled, LevelCamera.Instance.ViewHeight) = (true, height);
        island.play.Until(() => !faces.Exists(HidesFlag), seconds: 10);    // flags flutter, and faces follow them

        bool HidesFlag(BattleHudIconCell face) =>
            faces.Exists(other => other.flagArea.Contains(face.Transform.LocalPosition.XY() + face.ToMiddle));
    }
}
