using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class PolygonTests
{
    static Mesh Outline(UiPolygon polygon, Rect place, bool splitAtAxes = false)
    {
        var outline = new Mesh();
        polygon.BuildOutline(outline, place, splitAtAxes);
        return outline;
    }

    static string Corners(Mesh outline) =>
        string.Join(" ", outline.Vertices.ToArray().Select(static v => $"{v.Position.X:0},{v.Position.Y:0}"));

    static UiPolygon Shape(UiPolygon.MirrorMode mirror, int rotations, params Vector2[] anchors) => new()
    {
        mirrorMode = mirror, rotations = rotations, points = [.. anchors.Select(static a => new UiPolygon.Point(default, a))],
    };

    [Fact]
    public void Few_points_make_a_whole_outline()
    {
        var place = new Rect(0, 0, 100, 100);
        Vector2 top = new(0.5f, 1), left = new(0, 0.5f), bottom = new(0.5f, 0);
        Assert.Equal("100,50 50,100 0,50 50,0 100,50", Corners(Outline(Shape(UiPolygon.MirrorMode.None, 4, top), place)));
        // Points on a mirror line count once
        Assert.Equal("50,100 0,50 50,0 100,50 50,100", Corners(Outline(Shape(UiPolygon.MirrorMode.X, 4, left, bottom), place)));
        Assert.Equal("", Corners(Outline(Shape(UiPolygon.MirrorMode.None, 0, top), place)));
    }

    [Fact]
    public void An_outline_knows_its_length_and_where_outside_is()
    {
        var outline = Outline(Shape(UiPolygon.MirrorMode.None, 4, new Vector2(0.5f, 1)), new(0, 0, 100, 100));
        Assert.Equal(4 * MathF.Sqrt(5000), outline.Vertices[^1].Uv0.X, 0.01f);
        Assert.True((outline.Vertices[0].Normal - new Vector3(MathF.Sqrt(2), 0, 0)).Length() < 0.001f);
    }

    [Fact]
    public void A_split_outline_begins_below_the_middle_and_has_a_corner_on_each_middle_line()
    {
        var square = Shape(UiPolygon.MirrorMode.None, 4, Vector2.One);
        Assert.Equal("20,0 40,0 40,5 40,10 20,10 0,10 0,5 0,0 20,0", Corners(Outline(square, new(0, 0, 40, 10), splitAtAxes: true)));
    }

    [Fact]
    public void Rings_fill_a_shape_and_run_along_its_rim()
    {
        var (place, mesh) = (new Rect(0, 0, 40, 10), new Mesh());
        var outline = Outline(Shape(UiPolygon.MirrorMode.None, 4, Vector2.One), place);
        var style = new PolygonStyle { segments = [new(0, 0, 1, Colour.White), new(1, 0, 1, Colour.White), new(1, 3, 0, Colour.Black)] };
        style.BuildMesh(mesh, outline, null, place, Colour.Hex("ff0000"), Vector2.One);
        Assert.Equal((1 + 5 * 2, 4 * 3 * 3), (mesh.VertexCount, mesh.IndexCount));
        Assert.Equal(((Colour32)Colour.Hex("ff0000"), (Colour32)Colour.Black), (mesh.Vertices[1].Colour, mesh.Vertices[2].Colour));
        Assert.Equal(46, mesh.Vertices.ToArray().Max(static v => v.Position.X - v.Position.Y), 0.001f);    // 3 beyond the corner, both ways
    }

    [Theory]
    [InlineData(PolygonStyle.BorderMode.BorderFull, "1 0.5 0 0.5 1")]
    [InlineData(PolygonStyle.BorderMode.BorderHalf, "1 0 1 0 1")]
    [InlineData(PolygonStyle.BorderMode.BorderQuarters, "1 0 1 0 1 0 1 0 1")]
    [InlineData(PolygonStyle.BorderMode.BorderTiled, "1 0 1 0 1 0 1 0 1")]
    [InlineData(PolygonStyle.BorderMode.Fill, "1 1 0 0 1")]
    public void A_picture_runs_along_the_rim_and_back(PolygonStyle.BorderMode mode, string expected)
    {
        var (place, mesh) = (new Rect(0, 0, 40, 40), new Mesh());
        var style = new PolygonStyle { borderMode = mode, segments = [new(1, 0, 1, Colour.White)] };
        var outline = Outline(Shape(UiPolygon.MirrorMode.None, 4, Vector2.One), place);
        style.BuildMesh(mesh, outline, new(new Texture(20, 20)), place, Colour.White, Vector2.One);
        Assert.Equal(expected, string.Join(" ", mesh.Vertices.ToArray().Select(static v => MathF.Round(v.Uv0.X, 2))));
    }
}
