using System.Reflection;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The shapes of squads' banners, tested by their corners.</summary>
public sealed class BannerTests
{
    static readonly Texture texture = new(256, 64);

    static Mesh Draw<T>(T graphic, float width, float height) where T : Graphic
    {
        _ = new SceneObject("Banner", new RectTransform { SizeDelta = new(width, height), Pivot = Vector2.Zero }) { graphic };
        var mesh = new Mesh();
        typeof(T).GetMethod("Fill", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(graphic, [mesh]);
        return mesh;
    }

    static UiPolygon Outline(params (float x, float y)[] anchors) =>
        new() { points = [.. anchors.Select(static a => new UiPolygon.Point(default, new(a.x, a.y)))] };

    [Fact]
    public void A_ribbon_keeps_the_shape_of_its_picture_and_ends_with_it()
    {
        var sprite = new Sprite(texture, new(0, 0, 98, 64), new(0.5f));
        var mesh = Draw(new BannerPolygon { sprite = sprite, polygon = Outline((0, 0), (1, 0)), addEnd = true }, width: 500, height: 64);
        Assert.Equal((8, 18), (mesh.VertexCount, mesh.IndexCount));
        // 96 pixels of the picture are left for the end.
        Assert.Equal([0, 436, 500, 532], Enumerable.Range(0, 4).Select(i => MathF.Round(mesh.Vertices[2 * i].Position.X)));
        Assert.Equal(98 / 256f, mesh.Vertices[^1].Uv0.X, 1e-4f);
        Assert.Equal((64, 0), (mesh.Vertices[2].Position.Y, mesh.Vertices[3].Position.Y));
    }

    [Fact]
    public void What_can_not_be_drawn_is_left_out()
    {
        var allBorder = new Sprite(texture, new(0, 0, 98, 64), new(0.5f), border: new(0, 32, 0, 32));
        Assert.Equal(0, Draw(new BannerPolygon { sprite = allBorder, polygon = Outline((0, 0)) }, 100, 64).VertexCount);
        Assert.Equal(0, Draw(new BannerPolygon(), 100, 64).VertexCount);
        Assert.Equal(0, Draw(new SmallBannerGraphic { polygon = Outline((0.5f, 0.5f), (0.5f, 0.5f)) }, 100, 64).VertexCount);
    }

    [Fact]
    public void Each_piece_of_a_small_cloth_is_drawn_once()
    {
        var mesh = Draw(new SmallBannerGraphic { polygon = Outline((0, 1), (0.4f, 0.2f), (0.7f, 0.6f), (1, 1)) }, 100, 50);
        Assert.Equal(8, mesh.VertexCount);
        var pieces = Enumerable.Range(0, mesh.IndexCount / 6).Select(i => mesh.Indices[6 * i]).Order();
        Assert.Equal([0, 2, 4], pieces);
    }

    [Fact]
    public void The_end_of_a_flag_is_not_stretched() =>
        Assert.Equal(313.6f, BannerGraphic.WidthOf(new(0.02f, 0, 0.98f, 0.5f), texture.Size, 40), 0.01f);
}
