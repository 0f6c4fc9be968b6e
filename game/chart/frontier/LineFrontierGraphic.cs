using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>A strip along a line of the raiders' advance. Between two lines it lies where they would reach on their way.</summary>
public sealed class LineFrontierGraphic : Graphic
{
    LineFrontier? frontier;
    float _frontierDepth;
    [Cloned] float _width = 1;

    /// <summary>Width of a line in pixels, for the shader.</summary>
    public float _pixelWidth = 1;

    /// <summary>How many points of the line the sprite takes before it is mirrored; 0 shows the sprite's middle everywhere.</summary>
    public int spriteRange = 1;

    public Sprite? sprite;

    public LineFrontierGraphic() => CatchesPointer = false;

    public override Texture? MainTexture => sprite?.Texture;

    public LineFrontierGraphic Bind(LineFrontier frontier, float depth)
    {
        (this.frontier, _frontierDepth) = (frontier, depth);
        MarkVerticesDirty();
        return this;
    }

    public float GetDepth() => _frontierDepth;

    public void SetDepth(float depth) => Write(ref _frontierDepth, depth);

    public void SetWidth(float width) => Write(ref _width, width);

    protected override void Fill(Mesh mesh)
    {
        if (frontier is not { lineCount: > 0 } lines) return;
        var uvs = sprite?.UvArea ?? new Rect(0, 0, 1, 1);
        var row = Math.Clamp(_frontierDepth + FrontierLines.DepthMargin, 0, lines.lineCount - 1);
        var (first, second) = ((int)MathF.Floor(row), (int)MathF.Ceiling(row));
        for (var j = 0; j < FrontierLines.SampleCount; j++)
        {
            var point = lines.samples[first, j].Towards(lines.samples[second, j], row - first);
            var u = spriteRange < 1 ? uvs.Centre.X : Maths.Lerp(uvs.X, uvs.Max.X, Math.Abs(j / (float)spriteRange % 2 - 1));
            for (var side = -1; side <= 1; side += 2)
            {
                var place = point.position + point.Normal * side * _width / 2;
                mesh.Add(new(place.WithZ(), Vector3.UnitZ, new(u, side < 0 ? uvs.Y : uvs.Max.Y), Colour)
                {
                    // The shader of the tide counts from the line to the right, and up, in units of the interface
                    Uv1 = new(0, _pixelWidth - 1), Uv2 = new Vector2(-side * _width / 2, place.Y) * Chart.scale,
                });
            }
            if (j == 0) continue;
            var t = 2 * (j - 1);
            mesh.AddTriangle(t, t + 3, t + 1);
            mesh.AddTriangle(t + 3, t, t + 2);
        }
    }
}
