using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class FormationGridTests
{
    static readonly Vector3 east = Vector3.UnitX, south = -Vector3.UnitZ, west = -Vector3.UnitX, north = Vector3.UnitZ;

    public static TheoryData<int, Vector3, string> Plans => new()
    {
        { 8, east, "1,-1 0,-1 -1,-0.5 -1,0.5 0,0 1,0 1,1 0,1" },
        { 8, south, "1,-1 0,-1 -1,-1 -1,0 0,0 1,0 0.5,1 -0.5,1" },
        { 4, west, "0.5,-0.5 -0.5,-0.5 -0.5,0.5 0.5,0.5" },
        { 1, north, "0,0" },
    };

    [Theory]
    [MemberData(nameof(Plans))]
    public void Soldiers_stand_to_and_fro(int count, Vector3 facing, string expected)
    {
        var grid = new FormationGrid(count, new(Vector3.Zero, Vector3.One), facing);
        Assert.Equal(expected,
            string.Join(' ', Enumerable.Range(0, count).Select(i => $"{grid.SlotOffset(i).X + 0f},{grid.SlotOffset(i).Z + 0f}")));
    }

    [Fact]
    public void Everybody_has_a_place_of_his_own_however_many_they_are()
    {
        for (var count = 0; count <= 40; count++)
        {
            foreach (var area in (ReadOnlySpan<Vector3>)[new(1, 1, 2), new(2, 1, 1)])
            {
                foreach (var facing in (ReadOnlySpan<Vector3>)[east, south, west, north])
                {
                    var grid = new FormationGrid(count, new(Vector3.Zero, area), facing);
                    var places = Enumerable.Range(0, count).Select(grid.SlotOffset).ToList();
                    for (var i = 0; i < count; i++)
                        for (var k = 0; k < i; k++)
                            Assert.True(Vector3.Distance(places[i], places[k]) > 0.99f,
                                $"{count} facing {facing}: {i} and {k} at {places[i]}");
                    if (count <= 2) continue;
                    var (width, depth) = (places.Max(static p => p.X) - places.Min(static p => p.X),
                        places.Max(static p => p.Z) - places.Min(static p => p.Z));
                    Assert.True(area.X > area.Z ? width >= depth : depth >= width, $"{count} facing {facing}: {width} by {depth}");
                }
            }
        }
    }
}
