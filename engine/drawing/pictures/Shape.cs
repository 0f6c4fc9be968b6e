using SkiaSharp;

namespace Engine;

/// <summary>An area that a <see cref="Brush"/> can paint.</summary>
public sealed class Shape
{
    internal readonly SKPath path;

    Shape(SKPath path) => this.path = path;

    /// <summary>All that lies inside the outlines. One that runs the other way round than the one about it leaves a hole.</summary>
    public Shape(params IEnumerable<Vector2[]> outlines)
    {
        using var builder = new SKPathBuilder();
        foreach (var outline in outlines) builder.AddPoly(Array.ConvertAll(outline, static corner => (SKPoint)corner), close: true);
        path = builder.Detach();
    }

    public static Shape Disc(Vector2 middle, Vector2 radius)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(new(middle.X - radius.X, middle.Y - radius.Y, middle.X + radius.X, middle.Y + radius.Y));
        return new(builder.Detach());
    }

    /// <summary>The same shape with its rim moved outwards, or inwards if the distance is below zero.</summary>
    public Shape Grown(float distance)
    {
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 2 * Math.Abs(distance), StrokeJoin = SKStrokeJoin.Round };
        using var rim = pen.GetFillPath(path)!;
        return new(path.Op(rim, distance > 0 ? SKPathOp.Union : SKPathOp.Difference)!);
    }

    public Shape Through(Matrix3x2 matrix)
    {
        var moved = new SKPath();
        path.Transform(new SKMatrix(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1), moved);
        return new(moved);
    }
}
