namespace Engine;

/// <summary>Plain shapes for graphics to fill in.</summary>
public static class MeshShapes
{
    /// <summary>Four vertices: lower left, upper left, upper right, lower right.</summary>
    /// <param name="uv">The part of the texture that the rectangle shows.</param>
    public static void AddRectangle(this Mesh mesh, Rect area, Rect uv, Colour32 colour)
    {
        var first = mesh.VertexCount;
        var corners = mesh.AddVertices(4);
        corners[0] = new(new(area.X, area.Y, 0), Vector3.UnitZ, new(uv.X, uv.Y), colour);
        corners[1] = new(new(area.X, area.Y + area.Height, 0), Vector3.UnitZ, new(uv.X, uv.Y + uv.Height), colour);
        corners[2] = new(new(area.X + area.Width, area.Y + area.Height, 0), Vector3.UnitZ, new(uv.X + uv.Width, uv.Y + uv.Height), colour);
        corners[3] = new(new(area.X + area.Width, area.Y, 0), Vector3.UnitZ, new(uv.X + uv.Width, uv.Y), colour);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }
}
