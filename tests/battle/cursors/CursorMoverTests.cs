using Tests.Islands;
using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class CursorMoverTests : WorldTest
{
    const int directions = 8;

    /// <param name="frame">Length of a frame, in seconds.</param>
    /// <param name="pace">Pace of the battle, which is slow while a squad is chosen.</param>
    [Theory]
    [InlineData(1, 8, 1 / 60.0, 1)]
    [InlineData(2, 7, 1 / 60.0, 0.1f)]
    [InlineData(4, 9, 0.06, 0.1f)]
    public void From_each_spot_and_in_each_direction_it_rolls_as_far_as_there_is_land(int seed, int width, double frame, float pace)
    {
        const double push = 2;
        var island = WholeIsland.Build(scene, seed, width: width);
        WholeIsland.Run(island.Enter());
        Cursors.LetBallsRoll();
        var cursor = Cursors.forSpots.Clone(island.Object);
        cursor.Enabled = false;
        var ball = cursor.Get<WorldSpaceCursorMover>()!;
        ball.Init(island);
        Time.Scale = pace;
        var faults = new List<string>();
        foreach (var spot in island.navSpotter.spots)
        {
            for (var d = 0; d < directions; d++)
            {
                var (x, z) = MathF.SinCos(d * MathF.Tau / directions);
                var way = new Vector3(x, 0, z);
                ball.TeleportAbove(spot.Transform.Position);
                for (var t = 0.0; t < push; t += frame)
                {
                    ball.velocity = way;
                    Frames(1, frame);
                    if (!IsJustAboveGround(ball))
                        faults.Add($"{ball.GroundPoint}, from {spot.Transform.Position} towards {way}, is no ground");
                }
                if (island.navSpotter.spots.Find(s => IsAhead(s.Transform.Position - ball.GroundPoint, way)) is { } missed)
                    faults.Add($"From {spot.Transform.Position} towards {way} it ends at {ball.GroundPoint} "
                        + $"and never gets to {missed.Transform.Position}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults.Take(10)));
    }

    static bool IsJustAboveGround(WorldSpaceCursorMover ball)
    {
        const float aside = 0.3f, above = 1;
        var place = ball.Transform.Position;
        return Physics.SphereCast(place + Vector3.UnitY / 2, aside, -Vector3.UnitY, out _, above, GameLayers.cursorMask)
            && !(Physics.Raycast(place with { Y = 20 }, -Vector3.UnitY, out var top, layers: GameLayers.modules.mask)
                && top.Point.Y > place.Y);
    }

    static bool IsAhead(Vector3 way, Vector3 direction) =>
        way.GroundLength() > 0.7f && Vector3.Dot(way.Flatten().Normalised(), direction) > 0.95f;
}
