namespace Varnhold;

/// <summary>
/// What wind and water do to the land: islands are built from the same modules again and again, but no two places look alike.
/// </summary>
static class Weathering
{
    /// <summary>How far outlines stray from the grid.</summary>
    const float wobble = 0.025f;

    /// <summary>How far a column of rock may stand back from a cliff, as a part of how far others stand out.</summary>
    public const float mostBack = 0.8f;

    /// <summary>Adds the mesh of a module as the weather has left it at its place.</summary>
    /// <remarks>
    /// What a vertex needs for it is said in <see cref="Sculpture"/>. Its second texture coordinates become the luck of its
    /// column of rock.
    /// </remarks>
    public static void AppendWeathered(this Mesh mesh, Mesh module, Matrix4x4 toIsland)
    {
        var first = mesh.VertexCount;
        mesh.Append(module, toIsland);
        foreach (ref var vertex in mesh.Vertices[first..])
        {
            var luck = vertex.Uv1.Equals(default) ? default : LuckOf(vertex.Position + InPlan(vertex.Uv1));
            vertex.Position += InPlan(vertex.Uv2) * Maths.Lerp(-mostBack, 1, luck.X);
            var (x, z) = (vertex.Position.X, vertex.Position.Z);
            vertex.Position.Y -= vertex.Uv3.X * Noise.At(x * 3.1f, z * 3.1f) + vertex.Uv3.Y * Noise.At(x * 1.4f, z * 1.4f);
            vertex.Position += new Vector3(Stray(x, z), 0, Stray(z + 31, x));
            vertex.Uv1 = luck;
            vertex.Uv2 = vertex.Uv3 = default;
        }

        Vector3 InPlan(Vector2 way) => toIsland.TransformVector(new(way.X, 0, way.Y));
    }

    static float Stray(float x, float y) => (Noise.At(x * 1.7f, y * 1.7f) - 0.5f) * 2 * wobble;

    /// <summary>Two numbers from 0 to 1, the same ones all the way up a column.</summary>
    static Vector2 LuckOf(Vector3 column)
    {
        const float grain = 0.06f, offset = 0.013f;   // shifts the grid, so that no column's middle lies where two grains meet
        uint x = (uint)(int)MathF.Floor((column.X + offset) / grain), z = (uint)(int)MathF.Floor((column.Z + offset) / grain);
        var hash = (x * 1597334673u ^ z * 3812015801u) * 1597334673u;
        hash ^= hash >> 15;
        return new((hash & 0xFFFF) / 65535f, (hash * 2246822519u >> 16) / 65535f);
    }
}
