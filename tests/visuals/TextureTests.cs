using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class TextureTests
{
    readonly TexturePool pool = new();

    Colour32 At(Fake3dTex grid, int x, int y, int z) => grid.pixels[grid.PixelIndex(new(x, y, z))];

    [Fact]
    public void A_grid_lies_in_its_texture_row_by_row()
    {
        var grid = new Fake3dTex(new(4, 3, 5), Colour.Black, pool);
        Assert.Equal((new Vector2(16, 8), 57), (grid.texture.Size, grid.PixelIndex(new(1, 2, 3))));
        Assert.Equal(new Colour32(0, 0, 0), grid.pixels[^1]);

        grid.SetColor(new(1, 2, 3), new(0.5f, 0, 0));
        Assert.Equal(127, At(grid, 1, 2, 3).R);
        for (var i = 0; i < 2; i++) grid.AddColor(new(0, 0, 0), new(0.6f, 0, 0, 0));
        Assert.Equal(new Colour32(255, 0, 0), At(grid, 0, 0, 0));
        grid.LerpChannel(new(0, 0, 0), 2, 1, 0.5f);
        grid.LerpChannel(new(0, 0, 0), 7, 1, 0.5f);
        Assert.Equal(new Colour32(255, 0, 127), At(grid, 0, 0, 0));
        grid.LerpColor(new(0, 0, 0), Colour.Black, 2);
        Assert.Equal(new Colour32(0, 0, 0), At(grid, 0, 0, 0));

        Shader.Globals.Set("_GridTex", null);
        grid.PublishGlobals("", "", "_GridTexSize");
        Assert.Equal((new Vector4(16, 8, 0, 0), null), (Shader.Globals.GetVector("_GridTexSize"), Shader.Globals.GetTexture("_GridTex")));
        grid.PublishGlobals("_GridTex", "_GridVolume", "");
        Assert.Equal((new Vector4(4, 3, 5, 0), grid.texture),
            (Shader.Globals.GetVector("_GridVolume"), Shader.Globals.GetTexture("_GridTex")));
    }

    [Theory]
    [InlineData(1, 1, 1, "1,1,1:80")]
    [InlineData(-0.5f, 0, 0, "0,0,0:40")]
    [InlineData(2, 1.25f, 2, "2,1,2:60 2,2,2:20")]
    [InlineData(0.5f, 0.5f, 0.5f, "0,0,0:10 0,0,1:10 0,1,0:10 0,1,1:10 1,0,0:10 1,0,1:10 1,1,0:10 1,1,1:10")]
    [InlineData(5, 0, 0, "")]
    public void A_splat_is_shared_by_the_cells_around_it(float x, float y, float z, string cells)
    {
        var grid = new Fake3dTex(new(3, 3, 3), Colour.Clear, pool);
        var version = grid.texture.Version;
        grid.SplatColor(new(x, y, z), new(80.5f / 255, 0, 0, 0));
        Assert.NotEqual(version, grid.texture.Version);   // the shaders see it
        var reached = from cell in Enumerable.Range(0, 27).Select(i => new Int3(i / 9, i / 3 % 3, i % 3))
                      let red = grid.pixels[grid.PixelIndex(cell)].R
                      where red > 0
                      select $"{cell.x},{cell.y},{cell.z}:{red}";
        Assert.Equal(cells, string.Join(" ", reached));

        grid.Fill(Colour.Clear);
        grid.SplatChannel(new(0, 0.5f, 0), 3, 1, 0.5f);
        Assert.Equal((63, 63, 0), (At(grid, 0, 0, 0).A, At(grid, 0, 1, 0).A, At(grid, 1, 0, 0).A));
    }

    [Fact]
    public void Textures_are_used_again()
    {
        var grid = new Fake3dTex(new(4, 4, 4), Colour.White, pool);
        var texture = grid.texture;
        grid.Release();
        grid.Release();
        Assert.Throws<ObjectDisposedException>(() => grid.Upload());

        Texture? other = new(8, 8);
        pool.Release(ref other);
        Assert.Null(other);
        Assert.Same(texture, pool.Get(16, 4, TextureFilter.Linear));
        Assert.Equal(new Vector2(2, 3), pool.Get(2, 3, TextureFilter.Point).Size);   // the other one, made to fit
        Assert.NotSame(texture, pool.Get(16, 4, TextureFilter.Linear));
    }

    [Fact]
    public void A_sprite_knows_its_corners_in_the_world_and_in_the_texture()
    {
        var sprite = new Sprite(new Texture(256, 128), new(64, 0, 64, 32), new(0.5f), 32);
        var bounds = new SpriteBounds(sprite);
        Assert.Equal((new Rect(-1, -0.5f, 2, 1), new Rect(0.25f, 0, 0.25f, 0.25f)), (bounds.vertexBounds, bounds.uvRect));
        Assert.Equal([new(-1, -0.5f), new(1, -0.5f), new(-1, 0.5f), new(1, 0.5f), new(1, 0.5f)],
            new[] { 0, 1, 2, 3, 7 }.Select(bounds.GetCorner));
        Assert.Equal(new Vector2(0.25f, 0.25f), bounds.GetUvCorner(2));
    }

    [Fact]
    public void Corners_that_lie_and_look_alike_are_one()
    {
        var corner = new Vertex(new(1, 2, 3), Vector3.UnitY, new(0.5f));
        Assert.True(corner.IsSameCorner(corner with { Position = new(1.000001f, 2, 3), Tangent = Vector4.One, Uv1 = Vector2.One }));
        Assert.False(corner.IsSameCorner(corner with { Position = new(1.0001f, 2, 3) }));
        Assert.False(corner.IsSameCorner(corner with { Colour = new(255, 255, 255, 254) }));

        var moved = corner.Transformed(Maths.Pose(new(0, 1, 0), Maths.Euler(0, 0, 90), new(2)));
        Assert.True(moved.Position.Near(new(-4, 3, 6)) && moved.Normal.Near(-Vector3.UnitX));
        Assert.Equal(Vector3.Zero, new Vertex(default).Transformed(Matrix4x4.Identity).Normal);

        Varnhold.Skerrywar.UI.DFSettings.standard.ApplyTo(ref corner);
        Assert.Equal((default, default, Vector3.UnitZ), (corner.Uv1, corner.Uv2, corner.Normal));
        Assert.Equal(3.99f, new Varnhold.Skerrywar.UI.DFSettings(1, 0.5f, 1, 1, 3).uv2.Y);
    }
}
