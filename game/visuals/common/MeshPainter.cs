namespace Varnhold.Skerrywar;

/// <summary>Stains a mesh, such as the deck of a ship, where somebody dies. The shader shows the red of its vertices as blood.</summary>
public sealed class MeshPainter : Component
{
    const float radius = 0.5f;

    /// <summary>The renderer of the mesh. From the first stain on it shows a copy.</summary>
    public MeshRenderer meshFilter = null!;

    Mesh? mesh;

    public void Prepare()
    {
        mesh = meshFilter.Mesh!.Copy();
        meshFilter.Mesh = mesh;
    }

    /// <param name="point">The place of the stain, in the world.</param>
    public void Paint(Vector3 point)
    {
        if (mesh is null) Prepare();
        var centre = meshFilter.Transform.InverseTransformPoint(point);
        foreach (ref var vertex in mesh!.Vertices)
        {
            var way = centre - vertex.Position;
            if (way.LengthSquared() > radius * radius) continue;
            var strength = (1 - way.Length() / radius) * Math.Clamp(Vector3.Dot(way.Normalised(), vertex.Normal) + 1, 0, 1);
            Colour colour = vertex.Colour;
            vertex.Colour = new Colour(Maths.Lerp(colour.R, 1, strength), colour.G, colour.B, colour.A);
        }
        mesh.Changed();
    }
}
