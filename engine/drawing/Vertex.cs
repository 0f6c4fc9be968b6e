using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a mesh, as the graphics device gets it. One layout serves the world and the interface.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector4 Tangent;
    public Colour32 Colour;
    public Vector2 Uv0;
    public Vector2 Uv1;
    public Vector2 Uv2;
    public Vector2 Uv3;

    public Vertex(Vector3 position) : this(position, default, default) { }

    public Vertex(Vector3 position, Vector3 normal, Vector2 uv0) : this(position, normal, uv0, Colour32.White) { }

    public Vertex(Vector3 position, Vector3 normal, Vector2 uv0, Colour32 colour)
    {
        Position = position;
        Normal = normal;
        Uv0 = uv0;
        Colour = colour;
    }
}
