namespace Varnhold.Skerrywar.UI;

/// <summary>An outline that graphics share.</summary>
public sealed class UiPolygon : DataAsset
{
    /// <summary>A place on whatever rectangle the outline is drawn for.</summary>
    /// <param name="pos">Distance from the anchor, in units.</param>
    /// <param name="anchor">The anchor, in parts of the rectangle.</param>
    public readonly record struct Point(Vector2 pos, Vector2 anchor)
    {
        public Vector2 PlaceInRect(Rect place) => place.PointAt(anchor) + pos;
    }

    public List<Point> points = [];

    /// <summary>Adds a vertex for each point of the outline, and no triangles.</summary>
    public void AddPointVertices(Mesh mesh, Rect place)
    {
        foreach (var point in points) mesh.Add(new(point.PlaceInRect(place).WithZ()));
    }
}
