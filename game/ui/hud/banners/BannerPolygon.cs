namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A ribbon that begins at the left edge of its rectangle. Its end follows an outline, and its picture runs along it unstretched.
/// </summary>
/// <remarks>
/// Before the end, one column of the picture is stretched as far as the rectangle is long. The picture's border reaches over the rectangle,
/// above and below. The outline is drawn for the last square of the rectangle.
/// </remarks>
public sealed class BannerPolygon : ClothGraphic
{
    /// <summary>Pixels that keep the edge of the picture out of the stretched part.</summary>
    const float edge = 2;

    /// <summary>Whether the ribbon goes on straight after the outline, until all of the picture is seen.</summary>
    public bool addEnd
    {
        get;
        set => Write(ref field, value);
    }

    protected override void Fill(Mesh mesh)
    {
        if (polygon is null) return;
        var place = RectTransform.Rect;
        var (window, scale) = (new Rect(0, 0, 1, 1), 1f);
        float above = 0, below = 0, height = 0;
        if (sprite is not null)
        {
            var (border, pixels) = (sprite.Border, sprite.Area.Size);
            var inner = pixels.Y - border.Bottom - border.Top;
            if (inner <= 0) return;
            var pixel = sprite.UvArea.Size / pixels;
            window = Rect.Between(sprite.UvArea.Min + new Vector2((border.Left + edge) * pixel.X, 0), sprite.UvArea.Max);
            (above, below) = (border.Top / inner * place.Height, border.Bottom / inner * place.Height);
            height = place.Height + above + below;
            scale = window.Height / height * (pixel.X / pixel.Y);
        }
        mesh.Add(new(new(place.X, place.Max.Y + above, 0), Vector3.UnitZ, new(window.X, window.Max.Y), Colour));
        mesh.Add(new(new(place.X, place.Y - below, 0), Vector3.UnitZ, new(window.X, window.Y), Colour));

        var end = new Rect(new(place.Max.X - place.Height, place.Y), new(place.Height));
        Vector2 last = default;
        var (along, u) = (0f, 0f);
        for (var i = 0; i < polygon.points.Count && u < window.Max.X; i++)
        {
            var point = polygon.points[i].PlaceInRect(end);
            point.Y = 2 * place.Centre.Y - point.Y + above;
            if (i > 0) along += Vector2.Distance(point, last);
            u = Math.Min(window.X + scale * along, window.Max.X);
            Add(point, u, Colour.Lerp(Colour, Colour * Colour, Maths.InverseLerp(place.Max.Y, place.Y, point.Y)));
            last = point;
        }
        if (addEnd) Add(last + new Vector2((window.Max.X - u) / scale, 0), window.Max.X, Colour);
        for (var i = mesh.VertexCount - 4; i >= 0; i -= 2)
        {
            mesh.AddTriangle(i, i + 2, i + 3);
            mesh.AddTriangle(i + 1, i, i + 3);
        }

        void Add(Vector2 top, float u, Colour colour)
        {
            mesh.Add(new(top.WithZ(), Vector3.UnitZ, new(u, window.Max.Y), colour));
            mesh.Add(new((top - new Vector2(0, height)).WithZ(), Vector3.UnitZ, new(u, window.Y), colour));
        }
    }
}
