namespace Varnhold.Skerrywar.UI;

/// <summary>A small cloth that hangs down from an outline, with a hero's flag woven into it.</summary>
public sealed class SmallBannerGraphic : ClothGraphic
{
    public void SetHero(HeroDefinition hero)
    {
        sprite = hero.monoHero.Alive()?.flag;
        Colour = hero.color.WithAlpha(Colour.A);
        MarkAllDirty();
    }

    protected override void Fill(Mesh mesh)
    {
        if (polygon is not { points: { Count: > 0 } points }) return;
        var place = RectTransform.Rect;
        Span<Vector2> outline = stackalloc Vector2[points.Count];
        Span<float> along = stackalloc float[points.Count];
        var (lowest, highest, lowestIndex) = (float.MaxValue, float.MinValue, 0);
        for (var i = 0; i < outline.Length; i++)
        {
            outline[i] = points[i].PlaceInRect(place);
            if (outline[i].Y < lowest) (lowest, lowestIndex) = (outline[i].Y, i);
            highest = Math.Max(highest, outline[i].Y);
            if (i > 0) along[i] = along[i - 1] + ClothBetween(outline[i - 1], outline[i]);
        }
        var length = along[^1];
        if (length <= 0) return;

        var window = sprite?.UvArea ?? new(0, 0, 1, 1);
        var shape = sprite is null ? 1 : sprite.Area.Height / sprite.Area.Width;
        var stretch = place.Height / length / shape;
        for (var i = 0; i < outline.Length; i++)
        {
            // the cloth is darker in its folds
            var colour = Colour.Lerp(Colour * Colour, Colour, Maths.InverseLerp(lowest, highest, outline[i].Y));
            var top = new Vector2(stretch * outline[i].X, 2 * place.Centre.Y - outline[i].Y);
            var u = window.X + window.Width * along[i] / length;
            mesh.Add(new(top.WithZ(), Vector3.UnitZ, new(u, window.Max.Y), colour));
            mesh.Add(new((top - new Vector2(0, place.Height)).WithZ(), Vector3.UnitZ, new(u, window.Y), colour));
        }
        // The parts that hang lowest lie behind all others.
        var from = mesh.VertexCount - 4;
        for (; from >= lowestIndex; from -= 2) AddPiece(mesh, from);
        for (var i = 0; i <= from; i += 2) AddPiece(mesh, i);
    }

    static void AddPiece(Mesh mesh, int first)
    {
        mesh.AddTriangle(first, first + 2, first + 3);
        mesh.AddTriangle(first + 1, first, first + 3);
    }

    /// <summary>How much cloth is seen between two points: less where it is seen from the side, and least where it runs back.</summary>
    static float ClothBetween(Vector2 from, Vector2 to)
    {
        var way = to - from;
        way.Y /= 2;
        return way.Length() * (way.X < 0 ? 0.5f : 1);
    }
}
