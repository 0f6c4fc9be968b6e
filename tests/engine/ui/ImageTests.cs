namespace Tests.Engine.Interface;

public sealed class ImageTests : InterfaceTest
{
    /// <summary>20 × 10 pixels from (40, 10) of a texture of 100 × 50, with borders of 4 all round.</summary>
    static readonly Sprite sprite = new(new Texture(100, 50) { Name = "sheet" }, new(40, 10, 20, 10), new(0.5f), border: Border.All(4));

    /// <summary>Each rectangle as left, bottom, width and height, then the same in pixels of the sheet.</summary>
    string Filled(Image image, float width, float height)
    {
        canvas.Add(Box("image", 0, 0, width, height, image));
        Frames();
        var parts = new List<string>();
        foreach (var batch in Canvases.OverScreen.Batches)
            foreach (var c in batch.Mesh.Vertices.ToArray().Chunk(4))
            {
                var sheet = new Vector2(100, 50);
                parts.Add($"{Rectangle(c[0].Position.XY(), c[2].Position.XY())}: {Rectangle(c[0].Uv0 * sheet, c[2].Uv0 * sheet)}");
            }
        return string.Join(", ", parts);

        static string Rectangle(Vector2 min, Vector2 max) =>
            FormattableString.Invariant($"{min.X:0.#} {min.Y:0.#} {max.X - min.X:0.#} {max.Y - min.Y:0.#}");
    }

    [Theory]
    [InlineData(ImageMode.Plain, 1, false, 80, 40, "0 0 80 40: 40 10 20 10")]
    [InlineData(ImageMode.FilledHorizontal, 0.25f, false, 80, 40, "0 0 20 40: 40 10 5 10")]
    [InlineData(ImageMode.FilledHorizontal, 0.25f, true, 80, 40, "60 0 20 40: 55 10 5 10")]
    [InlineData(ImageMode.FilledVertical, 0.5f, false, 80, 40, "0 0 80 20: 40 10 20 5")]
    [InlineData(ImageMode.FilledVertical, 0, false, 80, 40, "")]
    public void Sprites_are_stretched_filled_and_repeated(ImageMode mode,
        float amount, bool backwards, float width, float height, string expected) =>
        Assert.Equal(expected,
            Filled(new() { Sprite = sprite, Mode = mode, FillAmount = amount, FillsBackwards = backwards }, width, height));

    [Theory]
    [InlineData(20, 0, 50, 10, "0 0 5 10: 55 10 5 10, 5 0 20 10: 60 10 -20 10, 25 0 20 10: 40 10 20 10, 45 0 5 10: 60 10 -5 10")]
    [InlineData(0, 10, 20, 10, "0 0 20 5: 40 15 20 -5, 0 5 20 5: 40 10 20 5")]
    [InlineData(20, 0, 0, 10, "")]
    public void Pictures_are_repeated_from_the_middle_and_mirror_their_neighbours(
        float tileWidth, float tileHeight, float width, float height, string expected) =>
        Assert.Equal(expected,
            Filled(new() { Sprite = sprite, Mode = ImageMode.Tiled, TileSize = new(tileWidth, tileHeight) }, width, height));

    [Fact]
    public void Borders_keep_their_width_until_they_have_to_share_too_little_room()
    {
        var wide = Filled(new() { Sprite = sprite, Mode = ImageMode.Sliced }, 100, 30).Split(", ");
        Assert.Equal(9, wide.Length);
        Assert.Equal(("0 0 4 4: 40 10 4 4", "4 4 92 22: 44 14 12 2", "96 26 4 4: 56 16 4 4"), (wide[0], wide[4], wide[8]));
        canvas.Child("image")!.Destroy();
        Assert.Equal("0 0 4 2: 40 10 4 4, 4 0 92 2: 44 10 12 4, 96 0 4 2: 56 10 4 4, "
            + "0 2 4 2: 40 16 4 4, 4 2 92 2: 44 16 12 4, 96 2 4 2: 56 16 4 4",
            Filled(new() { Sprite = sprite, Mode = ImageMode.Sliced }, 100, 4));
    }

    // Over a square of 100 units: the last corner of the wedge, and its area
    [Theory]
    [InlineData(0.125f, false, 100, 100, 1250)]
    [InlineData(0.25f, false, 100, 50, 2500)]
    [InlineData(0.25f, true, 0, 50, 2500)]
    [InlineData(0.6f, false, 13.67f, 0, 5908)]
    [InlineData(1, false, 50, 100, 10000)]
    public void A_wedge_sweeps_round_from_the_top(float amount, bool backwards, float x, float y, float area)
    {
        canvas.Add(Box("image", 0, 0, 100, 100,
            new Image { Mode = ImageMode.FilledRadial, FillAmount = amount, FillsBackwards = backwards }));
        Frames();
        var mesh = Canvases.OverScreen.Batches[0].Mesh;
        Assert.True(Vector3.Distance(new(x, y, 0), mesh.Vertices[^1].Position) < 0.1f, mesh.Vertices[^1].Position.ToString());
        var covered = 0f;
        for (var i = 0; i < mesh.IndexCount; i += 3)
        {
            var (a, b, c) = (mesh.Vertices[mesh.Indices[i]].Position,
                mesh.Vertices[mesh.Indices[i + 1]].Position, mesh.Vertices[mesh.Indices[i + 2]].Position);
            var turn = -Vector3.Cross(b - a, c - a).Z;
            Assert.True(turn > -0.01f, "front faces are clockwise");
            covered += turn / 2;
        }
        Assert.Equal(area, covered, 1f);
    }
}
