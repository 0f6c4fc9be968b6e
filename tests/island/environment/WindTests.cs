/*
 * Checks the wind that is worked out around the land and what depends on it: the shader texture
 * and the smoke, with the fog radius beside them. The constructor builds a small island, gives it
 * fog, village and wind, and runs OnIslandFirstEnter to its end while counting the steps; the
 * tests then read the finished field. SampleWind gives that field itself, while GetWind also takes
 * in the strength of the weather. Work on entering or leaving comes as an enumerator and has no
 * full effect until it is run through.
 */
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Islands;

public sealed class WindTests : WorldTest
{
    readonly Wind wind = new();
    readonly Island island;
    readonly int steps;

    public WindTests()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 3, wind);
        island = built.island;
        (island.fog, island.village, island.wind) = (new(), new(), wind);
        scene.Add(BattleScene.Build());
        for (var work = wind.OnIslandFirstEnter(island); work.MoveNext();) steps++;
    }

    [Fact]
    public void Wind_flows_around_the_land_and_comes_to_an_end()
    {
        var space = island.voxelSpace;
        float most = 0, alongWind = 0;
        foreach (var voxel in space.voxels)
        {
            var velocity = wind.SampleWind(voxel.pos + space.voxelOffset);
            Assert.Equal(0, velocity.Y);
            if (voxel.IsFull) Assert.Equal(Vector3.Zero, velocity);
            alongWind += Vector3.Dot(velocity, wind.windDirection);
            most = Math.Max(most, velocity.Length());
        }
        // The mean counts full voxels as well, with their zero wind, and must still point along
        // windDirection.
        Assert.InRange(alongWind / space.voxels.Length, 0.3f, 2);
        Assert.InRange(most, 0.5f, 6);
        Assert.InRange(steps, 500, 5000);
    }

    [Fact]
    public void Between_voxels_it_is_blended_and_a_storm_makes_it_stronger()
    {
        var space = island.voxelSpace;
        var (a, b) = (space.voxelOffset + new Vector3(1, 5, 2), space.voxelOffset + new Vector3(2, 5, 2));
        Assert.Equal((wind.SampleWind(a) + wind.SampleWind(b)) / 2, wind.SampleWind((a + b) / 2), (x, y) => Vector3.Distance(x, y) < 1e-4f);
        // The offsets are below half a voxel on each axis, so the nearest voxel is still the one
        // at a.
        Assert.Equal(wind.SampleWind(a), wind.GetWindNearest(a + new Vector3(0.4f, -0.3f, 0.2f)));
        WorldWeather.Instance.weatherSystem.wind = 1;
        Assert.Equal(wind.SampleWind(a) * 4, wind.GetWind(a));
    }

    [Fact]
    public void Shaders_read_what_soldiers_feel()
    {
        for (var work = wind.OnIslandEnter(island); work.MoveNext();) { }
        var texture = Shader.Globals.GetTexture("_WindTex")!;
        var cell = new Int3(3, 3, 4);
        // Layers of height lie side by side in the flat texture, so this cell is in column 3 + 3 *
        // gridSize.X and row 4.
        var colour = (Colour)texture[cell.x + cell.y * (int)wind.gridSize.X, cell.z];
        // A channel of 0.5 is still air and 0.75 a speed of 1. The range ends at 2 either way,
        // which is why the expected velocity is clamped.
        var velocity = new Vector3(colour.R - 0.5f, colour.G - 0.5f, colour.B - 0.5f) * 4;
        var expected = Vector3.Clamp(wind.SampleWind(island.voxelSpace.voxelOffset + cell), new(-2), new(2));
        Assert.True(Vector3.Distance(expected, velocity) < 0.04f, $"{expected} is written as {velocity}");
        // The middle of the texture lies at half of gridSize.Y + 2, less half a unit: a gridSize.Y
        // of 3 would give a height of 2.
        Assert.Equal(new(0.5f), Wind.currentWorld2Tex.TransformPoint(new(0, (wind.gridSize.Y + 2) / 2 - 0.5f, 0)),
            (x, y) => Vector3.Distance(x, y) < 1e-5f);
    }

    [Fact]
    public void Smoke_goes_with_it_and_gives_back_what_it_took()
    {
        var smoke = new WindSmoke();
        var chimney = new SceneObject("Chimney") { smoke };
        chimney.Transform.Position = new(0, 2.5f, 0);
        island.Object.Add(chimney);
        var count = 0;
        for (var work = smoke.OnIslandFirstEnter(island); work.MoveNext();) count++;
        Assert.Equal(73, count);
        var block = new PropertyBlock();
        var renderer = smoke.Get<MeshRenderer>()!;
        renderer.GetProperties(block);
        var (from, to) = (block.GetVector("_Bounds_Min").AsVector3(), block.GetVector("_Bounds_Max").AsVector3());
        var ways = block.GetTexture("_PosTex")!;
        // A column is a step along the path and a row one way of the smoke; bytes from 0 to 255
        // span the bounds.
        Vector3 Place(int step, int way) => from + (to - from) * new Vector3(ways[step, way].R, ways[step, way].G, ways[step, way].B) / 255;
        Assert.True(Vector3.Dot(Place(7, 0) - Place(0, 0), wind.windDirection) > 0.5f);
        Assert.Equal(7 * 0.21f, Place(7, 7).Y - Place(0, 7).Y, 0.05f);

        Assert.Null(renderer.Mesh);
        for (var work = smoke.OnIslandEnter(island); work.MoveNext();) { }
        var mesh = renderer.Mesh;
        for (var work = smoke.OnIslandLeave(island); work.MoveNext();) { }
        Assert.Null(renderer.Mesh);
        for (var work = smoke.OnIslandEnter(island); work.MoveNext();) { }
        // Leaving took the mesh off the renderer, and the next entry must bring back the same
        // object instead of making another.
        Assert.Same(mesh, renderer.Mesh);
    }

    [Theory]
    [InlineData(16, 16, 15.0765f, 15.5765f)]
    [InlineData(20, 30, 23.1333f, 23.6333f)]
    public void Fog_keeps_away_from_larger_islands(float width, float depth, float inner, float outer)
    {
        var fog = new Fog();
        var air = Surroundings.Air(fog);
        fog.FitToIsland(new(width, 3, depth));
        for (var work = fog.OnIslandEnter(island); work.MoveNext();) { }
        // Both rows fit 1.2 times half the diagonal plus 1.5: for 16 by 16 that half is 11.3137,
        // which gives 15.0765. The outer radius is 0.5 more.
        Assert.Equal(inner, Shader.Globals.GetFloat("_FogMinRad"), 1e-3f);
        Assert.Equal(outer, Shader.Globals.GetFloat("_FogMaxRad"), 1e-3f);
        Assert.Equal(fog.outerRadius, air.GetBelow<CapsuleCollider>(inactive: true)!.Radius);
        Assert.Equal(new(fog.innerRadius, fog.innerRadius, 1), fog.fogParticles!.Transform.LocalScale);
    }
}
