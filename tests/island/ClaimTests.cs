using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class ClaimTests : WorldTest
{
    const int north = 0, east = 1, up = 2, south = 3, west = 4, down = 5;

    static Module.Cell Cell(params int[] inside)
    {
        var cell = new Module.Cell(Vector3.Zero);
        foreach (var i in inside) cell.corners[i] = cell.corners[i] with { inside = true };
        return cell;
    }

    static TransformSettings Turned(float degrees, float scaleX = 1) => new(Vector3.Zero, new(scaleX, 1, 1), new(0, degrees, 0));

    [Fact]
    public void Plain_sides_are_told_by_their_corners()
    {
        var solid = new Claim(Cell(0, 1, 2, 3, 4, 5, 6, 7), TransformSettings.identity);
        Assert.All(solid.mode, mode => Assert.Equal(Claim.FaceMode.Inside, mode));
        Assert.Equal(Vector3.Zero, solid.normal);

        var ground = new Claim(Cell(0, 1, 4, 5), TransformSettings.identity);
        Assert.Equal((Claim.FaceMode.Inside, Claim.FaceMode.Outside, Claim.FaceMode.Standard),
            (ground.mode[down], ground.mode[up], ground.mode[north]));
        Assert.Equal(ground.keyStrings[north], ground.keyStrings[south]);
        Assert.NotEqual(ground.keyStrings[north], ground.keyStrings[east]);
        Assert.True(ground.normal.Near(Vector3.UnitY));
    }

    [Theory]
    [InlineData(0, 1, east)]
    [InlineData(90, 1, south)]
    [InlineData(180, 1, west)]
    [InlineData(270, 1, north)]
    [InlineData(0, -1, west)]
    [InlineData(90, -1, north)]
    public void Lines_turn_with_their_module(float degrees, float scaleX, int side)
    {
        var cell = Cell();
        cell.navigable[east] = true;
        cell.edges.Add(new(new(0.5f, 0, -0.2f), new(0.5f, 0.1f, 0.4f), Vector3.UnitY, Vector3.UnitX, "fence"));
        var claim = new Claim(cell, Turned(degrees, scaleX));
        for (var i = 0; i < 6; i++) Assert.Equal((i == side, i == side ? 1 : 0), (claim.navigable[i], claim.edges[i].Count));

        // The neighbour draws the same line, and may run through it the other way.
        var line = claim.edges[side][0];
        Vector3 towards = WorldConstants.directions[side];
        var neighbour = Cell();
        neighbour.edges.Add(new(line.v1 - towards / 2, line.v0 - towards / 2, Vector3.UnitY, -towards, "fence"));
        Assert.Equal(claim.keyStrings[side],
            new Claim(neighbour, TransformSettings.identity).keyStrings[WorldConstants.oppositeDirection[side]]);
    }

    [Fact]
    public void Cells_of_a_module_are_connected_inside()
    {
        var stairs = new ModuleMaker("Stairs").Column(new(1, 1, 2, 2), 2).Make().orientedModules[0];
        Assert.Equal(Claim.FaceMode.Internal, stairs.claims[0].mode[up]);
        Assert.True(stairs.claims[0].navigable[up] && stairs.claims[1].navigable[down]);
        Assert.Equal(12, stairs.corners.Length);
        Assert.Equal(0.5f, stairs.coverage);
        Assert.Equal("Stairs,   t (0, 0, 0), r (0, 0, 0), s (1, 1, 1)", stairs.name);

        var placement = new Placement(stairs, 0);
        Assert.Equal(Box.Between(Vector3.Zero, Vector3.UnitY), placement.bounds);
        Assert.Equal(Box.Between(new(-1, 0, -1), new(1, 1, 1)), placement.openBounds);
        Assert.Same(stairs.claims[1], placement.GetClaim(new(0, 1, 0)));
        Assert.Throws<KeyNotFoundException>(() => placement.GetClaim(new(1, 0, 0)));
    }

    [Theory]
    [InlineData(2.4f, true)]
    [InlineData(2.5f, true)]
    [InlineData(3.5f, false)]
    [InlineData(1.4f, false)]
    public void A_module_knows_its_cells(float x, bool expected)
    {
        var module = new ModuleMaker("Hall").Column(new(1, 1, 1, 1)).Column(new(1, 1, 1, 1), z: 1).Make();
        module.Transform.LocalPosition = new(2, 0, 5);
        Assert.Equal(expected, module.HasCellAt(new(x, 0.3f, 6)));
    }

    [Fact]
    public void A_saved_island_stands_around_the_middle_of_the_world()
    {
        var module = new ModuleMaker("Meadow").Column(new(1, 1, 1, 1)).Make();
        var island = new SavedWave(new(4, 2, 3), 1);
        island.dominos.Add(new(module.orientedModules[1], new(module.orientedModules[1], 0), new(0, 1, 2)));
        island.dominos.Add(new(new ModuleMaker("Air").Column(default).Make().orientedModules[0],
            new(module.orientedModules[0], 0), default));
        var place = new SceneObject("Place");
        var steps = 0;
        for (var placing = island.Place(place.Transform); placing.MoveNext();) steps++;
        Assert.Equal(2, steps);   // there is nothing to be seen of air
        Assert.Equal(new(-1.5f, 1, 1), Assert.Single(place.Children).Transform.LocalPosition);
        Assert.Equal(90, place.Children[0].Transform.LocalEuler.Y, 3);
        Assert.Equal(Vector3.One, island.world2Voxel.TransformPoint(island.moduleOffset));
        Assert.Equal(Box.Between(new(-0.5f), new(3.5f, 1.5f, 2.5f)), island.bounds);
        Assert.Equal("(7, 11, 7)", new LevelSettings().key);
    }

    [Theory]
    [InlineData(0.999_999f, 2)]
    [InlineData(0.34f, 1)]
    [InlineData(0, 0)]
    public void The_draw_picks_one_of_the_modules_that_look_alike(float draw, int expected)
    {
        var module = new ModuleMaker("Meadow").Column(new(1, 1, 1, 1)).Make();
        var placement = new Placement(module.orientedModules[0], 0);
        for (var i = 1; i < 3; i++) placement.AddModule(module.orientedModules[i]);
        Assert.Same(module.orientedModules[expected], new Domino(new(placement), default) { moduleChoice = draw }.chosenModule);
    }

    [Fact]
    public void A_corner_knows_how_much_of_the_sky_is_left()
    {
        var corner = new CornerSlot(default, 4);
        Assert.Equal(CornerSlot.CornerState.Outside, corner.GetState());
        corner.AddCandidate(3, inside: true);
        Assert.Equal(CornerSlot.CornerState.Inside, corner.GetState());
        corner.Save();
        corner.AddCandidate(3, inside: false);
        Assert.Equal(CornerSlot.CornerState.Unclear, corner.GetState());
        Assert.Equal((true, false, 0.75f), (corner.BlockRay(2), corner.BlockRay(2), corner.Openness));
        corner.Restore();
        Assert.Equal((CornerSlot.CornerState.Inside, 1f), (corner.GetState(), corner.Openness));
    }
}
