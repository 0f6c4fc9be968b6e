using Tests.Islands;
using Varnhold.Skerrywar.UI;

namespace Tests.Charts;

public sealed class RimTests : IslandTest
{
    [Theory]
    [InlineData(7, 2)]
    [InlineData(10, 3)]
    public void Edges_go_round_all_land_with_the_land_on_their_left(int width, int height)
    {
        for (var seed = 0; seed < 12; seed++)
        {
            var solver = Solver(new(width, height, width), seed);
            Run(solver);
            var plan = new IslandPlan(solver.result!);
            for (var storeys = 1; storeys <= plan.highest; storeys++)
            {
                var land = 0;
                for (var x = 0; x < plan.corners.x; x++)
                    for (var z = 0; z < plan.corners.z; z++)
                        if (plan.StoreysAt(x, z) >= storeys) land++;
                // Each corner of the grid rules over a cell's area. Bends take some of it away, or add some.
                Assert.InRange(Rim.Around(plan, storeys).Sum(Area), land * 0.8f - 0.5f, land * 1.2f + 0.5f);
            }
        }
    }

    static float Area(Rim.Point[] loop) => Rim.Pieces(loop).Sum(static piece => Vector2.Cross(piece.start.place, piece.end.place)) / 2;
}
