/*
 * Checks the wide band of sea that is added around an island's own water, and that the fog bank
 * saves drawing without being noticed. AssertBand reads the band from the end of a merged mesh, so
 * both geometry tests can share it whatever land comes before. The picture test draws a whole
 * scene with the bank on and off, first with the sea and then without it.
 */
using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class FogMeshTests : Engine.Drawing.DrawingTest
{
    /// <summary>The last eight vertices and triangles: two corners of the island and two far points each.</summary>
    static void AssertBand(Mesh mesh, float halfIsland)
    {
        // Offsets from here alternate between island corners (even) and far points (odd). With
        // halfIsland 3 the first corner lies at 2.96 and the first far point at 180.
        var first = mesh.VertexCount - 8;
        var height = mesh.Vertices[0].Position.Y;
        Assert.Equal(new Vector3(halfIsland - 0.04f, height, halfIsland - 0.04f), mesh.Vertices[first].Position);
        Assert.Equal(new Vector3(0, height, halfIsland * 60), mesh.Vertices[first + 1].Position);
        Assert.Equal(new Vector3(halfIsland * 60, height, 0), mesh.Vertices[first + 3].Position);
        // Four quads of two triangles go round the island, and the last one closes the ring by
        // returning to vertices 0 and 1.
        int[] band = [0, 1, 3, 0, 3, 2, 2, 3, 5, 2, 5, 4, 4, 5, 7, 4, 7, 6, 6, 7, 1, 6, 1, 0];
        Assert.Equal(band.Select(corner => corner + first), mesh.Indices[^24..].ToArray());
        Assert.True(mesh.Bounds.Max.X >= halfIsland * 60);   // or it would be out of sight with the island
    }

    [Fact]
    public void The_sea_goes_on_beyond_the_fog_from_the_first_visit_on()
    {
        var island = WholeIsland.Build(scene, 3);
        var sea = island.Object.GetBelow<FogMesh>()!.Get<MeshMerger2>()!;
        WholeIsland.Run(island.Enter());
        var count = sea.mesh!.IndexCount;
        AssertBand(sea.mesh, 4);
        WholeIsland.Run(island.Leave());
        island.Object.Active = true;
        WholeIsland.Run(island.Enter());
        // A second visit must not append the 24 indices of the band again.
        Assert.Equal(count, sea.mesh.IndexCount);
    }

    [Fact]
    public void A_material_may_leave_its_water_to_another_one_that_goes_on_as_far()
    {
        var fog = new Material(Shader.Named("sky"));
        MeshMerger whole = new(), parted = new() { fogSourceMaterial = IslandMaterials.land, fogMaterial = fog };
        _ = new BuiltIsland(scene, new(6, 2, 6), 4, whole, parted);
        var (land, rest) = (whole.renderers[0].Mesh!, parted.renderers[0].Mesh!);
        var spread = parted.renderers.Single(renderer => renderer.Material == fog);
        Assert.Equal(GameLayers.background.number, spread.Object.Layer);
        Assert.Equal((land.VertexCount + 8, land.IndexCount + 24), (spread.Mesh!.VertexCount, spread.Mesh.IndexCount));
        AssertBand(spread.Mesh, 3);

        var indices = land.Indices.ToArray();
        // A triangle stays in the land mesh if at least one of its corners has a Uv0.Y of 0.1 or
        // more.
        var dry = indices.Chunk(3).Where(corners => corners.Any(corner => land.Vertices[corner].Uv0.Y >= 0.1f))
            .SelectMany(corners => corners);
        Assert.Equal(dry, rest.Indices.ToArray());
        // At least one triangle is kept and one dropped, so the comparison above cannot pass on a
        // mesh left whole or empty.
        Assert.InRange(rest.IndexCount, 3, indices.Length - 3);
    }

    /// <summary>It spares the work on water that nobody sees, and looks just like it.</summary>
    [Theory]
    [InlineData("near", 2.5f, 0, 0)]
    [InlineData("far", 9, 0, 0.4)]
    [InlineData("far-in-fog", 9, 0.4f, 0.6)]
    public void The_fog_bank_is_not_seen(string name, float zoom, float veil, double leastShare)
    {
        Screen.SetSize(960, 540);
        Daylight.Shine(SceneSettings.springMorning);
        var island = WholeIsland.Build(scene, 8);
        WholeIsland.Run(island.Enter());
        Shader.Globals.Set("_FogVeil", veil);
        var sea = scene.Add(Surroundings.Sea(WorldConstants.waterLevel));
        var camera = new SceneObject("Camera")
        {
            new Camera
            {
                IsMain = true, Orthographic = true, OrthographicSize = zoom, Near = -100, Far = 100, Background = Colour.Hex("ff00ff"),
            },
        };
        camera.Transform.SetPose(new(0, 0.9f, 0), Maths.Euler(WorldConstants.viewAngle, Mood.Morning.FirstYaw, 0));
        scene.Add(camera);
        var bank = island.Object.GetBelow<FogMesh>()!.Object;
        Frames(2);

        var with = Draw();
        bank.Active = false;
        var without = Draw();
        Artifacts.Save(with, "fog-bank-" + name);
        Assert.InRange(with.Pixels.Zip(without.Pixels, (a, b) => Math.Max(Math.Abs(a.R - b.R), Math.Abs(a.B - b.B))).Max(), 0, 2);

        sea.Active = false;
        var open = Draw().Pixels;
        bank.Active = true;
        // Without the sea, the pixels that change when the bank comes back are those it covers;
        // 0.4 asks for two fifths of the screen.
        var spared = open.Zip(Draw().Pixels).Count(pixels => pixels.First != pixels.Second) / (double)open.Length;
        Assert.InRange(spared, leastShare, 1);

        static Texture Draw()
        {
            // No time passes while drawing, so two pictures differ by what was switched between
            // them.
            Frames(1, seconds: 0);
            return Screen.Capture();
        }
    }
}
