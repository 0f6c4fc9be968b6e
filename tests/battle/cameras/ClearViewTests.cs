using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class ClearViewTests : BattlefieldTest
{
    [Fact]
    public void The_view_turns_away_from_a_wall_that_hides_a_squad()
    {
        const float yaw = 35;
        NavSpot[] places = [SpotAt(0, 0)];
        Assert.Equal(0, ClearView.TurnFrom(yaw, places));

        var wall = new SceneObject("Wall", GameLayers.houses.number) { new BoxCollider { Size = new(1.2f, 3, 0.2f) } };
        var towardsCamera = Vector3.Transform(-Vector3.UnitZ, Maths.Euler(0, yaw, 0));
        scene.Add(wall).Transform.SetPose(places[0].navPos.worldPosition + towardsCamera, Maths.Euler(0, yaw, 0));
        Frames();
        var turn = ClearView.TurnFrom(yaw, places);
        Assert.InRange(Math.Abs(turn), 15, 45);
        Assert.True(ClearView.CountHidden(yaw + turn, places) < ClearView.CountHidden(yaw, places));
    }
}
