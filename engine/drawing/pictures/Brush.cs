using SkiaSharp;

namespace Engine;

/// <summary>Paints shapes with smooth edges, one over the other. As everywhere, y grows upwards.</summary>
public sealed class Brush
{
    readonly SKCanvas canvas;
    readonly SKPaint paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };

    internal Brush(SKCanvas canvas) => this.canvas = canvas;

    /// <param name="blur">Standard deviation of a soft rim.</param>
    public void Fill(Shape shape, Colour colour, float blur = 0)
    {
        paint.Style = SKPaintStyle.Fill;
        Paint(shape, colour, blur);
    }

    /// <summary>Draws a line with its middle on the rim of a shape.</summary>
    public void Outline(Shape shape, float width, Colour colour, float blur = 0)
    {
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, width);
        Paint(shape, colour, blur);
    }

    /// <summary>Draws a line all around a shape, at a distance from it, and wipes away what was painted between the two.</summary>
    public void LineAround(Shape shape, float distance, float width, Colour colour)
    {
        Outline(shape, 2 * distance + width, colour);
        paint.BlendMode = SKBlendMode.Clear;
        Outline(shape, 2 * distance - width, colour);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    void Paint(Shape shape, Colour32 colour, float blur)
    {
        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        (paint.Color, paint.MaskFilter) = (new(colour.R, colour.G, colour.B, colour.A), soft);
        canvas.DrawPath(shape.path, paint);
        paint.MaskFilter = null;
    }

    /// <summary>Paints only inside a shape, or only outside, for as long as the action runs.</summary>
    public void Within(Shape shape, Action painting, bool outside = false)
    {
        canvas.Save();
        canvas.ClipPath(shape.path, outside ? SKClipOperation.Difference : SKClipOperation.Intersect, antialias: true);
        painting();
        canvas.Restore();
    }
}
