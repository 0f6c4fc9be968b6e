using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class VoxelTests : WorldTest
{
    [Theory]
    [InlineData(0, 0, 0, VoxelField.LatticeKind.Corner)]
    [InlineData(1, 1, 1, VoxelField.LatticeKind.Box)]
    [InlineData(1, 0, 1, VoxelField.LatticeKind.Side)]
    [InlineData(0, 0, -1, VoxelField.LatticeKind.Edge)]
    [InlineData(0.5f, 2, 2, VoxelField.LatticeKind.Edge)]
    public void Each_point_of_the_finer_grid_has_its_place_on_a_cell(float x, float y, float z, VoxelField.LatticeKind kind) =>
        Assert.Equal(kind, VoxelField.Classify(new(x, y, z)));

    [Fact]
    public void Voxels_are_solid_where_the_layout_is()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 1);
        var space = built.island.voxelSpace;
        Assert.Equal(new Vector3(12, space.size.Y, 12), space.size);
        var expected = new bool[space.voxels.Length];
        foreach (var domino in built.wave.dominos)
            foreach (var claim in domino.placement.claims)
                for (var i = 0; i < 8; i++)
                    expected[space.VoxelIndex((Int3)domino.offset + claim.pos + new Int3(2, 0, 2) + WorldConstants.cubeCornerCells[i])] =
                        claim.cornersInside[i];
        Assert.All(space.voxels, voxel => Assert.Equal(expected[voxel.index], voxel.IsFull));
        Assert.All(space.voxels, voxel => Assert.True(voxel.pos.y > 0 || voxel.fill >= 0.5f));   // the bottom of the sea
        Assert.Contains(true, expected);

        foreach (var cell in space.cells)
        {
            var value = space.GetNormalLinear(space.cell2World.TransformPoint(cell.pos));
            Assert.True(value.Near(new(cell.normal, cell.openness)));
            if (cell.openness is 0 or 1) Assert.True(cell.normal.Near(Vector3.Zero));
        }
        Assert.Equal(Vector4.Zero, space.GetNormalLinear(new(0, 50, 0)));
        Assert.Equal(0, space.GetSmoothingOffset(new(0.3f, -0.11f, 0.3f)).Y);
    }

    [Fact]
    public void Houses_and_trees_fill_up_voxels()
    {
        var space = new BuiltIsland(scene, new(8, 3, 8), 1).island.voxelSpace;
        var free = new Vector3(1, space.size.Y, 1);
        var cube = new Box(space.voxel2World.TransformPoint(free + new Vector3(0.5f)), new(0.5f));
        space.AddVolume(cube, 0.7f);
        Assert.Equal(MathF.Cbrt(0.7f), space.GetVoxel(free).fill, 3);
        Assert.Equal(1, space.voxels.Count(voxel => voxel.pos.y == (int)space.size.Y && voxel.fill > 0));
        space.AddVolume(cube, 0.7f);
        Assert.True(space.GetVoxel(free).IsFull);
        Assert.Equal(1, space.GetFillLinear(cube.Centre), 3);
        space.AddVolume(cube with { HalfSize = Vector3.Zero }, 1);
        space.AddVolume(cube with { Centre = new(-90, 0, 0) }, 1);   // outside
    }

    [Fact]
    public void Boxes_fill_the_rock_without_overlapping()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 2, new VoxelColliders());
        var boxes = built.island.GetBelow<VoxelColliders>()!.colliders;
        var space = built.island.voxelSpace;
        Assert.InRange(boxes.Count, 1, space.voxels.Count(voxel => voxel.IsFull) / 3);
        foreach (var voxel in space.voxels)
        {
            var around = boxes.Count(box => box.Bounds.Contains(space.voxelOffset + voxel.pos));
            Assert.Equal(voxel.IsFull ? 1 : 0, around);
        }
    }

    [Fact]
    public void Rays_of_the_kernel_spread_evenly()
    {
        var kernel = new AoKernel(5);
        Assert.Equal((485, 26), (kernel.nodes.Count, kernel.root.children.Count));
        var second = kernel.root.children.SelectMany(node => node.children).ToArray();
        var third = second.SelectMany(node => node.children).ToArray();
        Assert.Equal((98, 210, 150), (second.Length, third.Length, third.Sum(node => node.children.Count)));
        var leaves = kernel.nodes.Where(node => node.children.Count == 0).ToArray();
        Assert.Equal(306, leaves.Length);
        Assert.Equal(1, leaves.Sum(leaf => leaf.weight), 4);

        Assert.Equal(new Vector3(2, 1, 0), ParentOf(new(3, 1, 0)));
        Assert.Equal(new Vector3(1, 0, 0), ParentOf(new(2, 1, 0)));
        Assert.Equal(Vector3.Zero, ParentOf(Vector3.One));
        Assert.Empty(new AoKernel(1).root.children);

        Vector3 ParentOf(Vector3 place) => kernel.nodes.Single(node => node.children.Exists(child => child.pos.Equals(place))).pos;
    }

    [Fact]
    public void Light_fades_in_corners_and_its_textures_are_given_back()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 3, new AoBaker());
        var (space, baker) = (built.island.voxelSpace, built.island.GetBelow<AoBaker>()!);
        built.Enter();
        var light = baker.aoTex!;
        foreach (var voxel in space.voxels)
            if (voxel.IsFull) Assert.Equal(default, light.pixels[light.PixelIndex(voxel.pos)]);
        // Free on all sides: the same from left and right, and from above as from below.
        var open = light.pixels[light.PixelIndex(new(0, (int)space.size.Y, 0))];
        Assert.InRange(open.R - open.B, -1, 1);
        Assert.InRange(open.G, 68, 72);
        Assert.Equal(127, open.A, 1.0);
        Assert.Contains(space.voxels, voxel => !voxel.IsFull && light.pixels[light.PixelIndex(voxel.pos)].R < open.R / 2);

        Assert.Equal(light.texture, Shader.Globals.GetTexture("_AoTex"));
        Assert.Equal(new Vector4(space.size, 0), Shader.Globals.GetVector("_NormalTexVolume"));
        Texture taken = light.texture, normals = baker.normalTex!.texture;
        built.Destroy();
        Assert.Equal(normals, built.campaign.texturePool.Get(normals.Width, normals.Height, TextureFilter.Point));
        Assert.Equal(taken, built.campaign.texturePool.Get(taken.Width, taken.Height, TextureFilter.Point));
    }
}
