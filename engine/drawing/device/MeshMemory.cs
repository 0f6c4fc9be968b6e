using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The vertices and triangles of a mesh on the device.</summary>
sealed unsafe class MeshMemory : DeviceMemory
{
    readonly uint array, vertices, indices;
    int version;

    public MeshMemory(Device device) : base(device)
    {
        array = gl.GenVertexArray();
        vertices = gl.GenBuffer();
        indices = gl.GenBuffer();
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        Attribute(0, 3, nameof(Vertex.Position));
        Attribute(1, 3, nameof(Vertex.Normal));
        Attribute(2, 4, nameof(Vertex.Tangent));
        Attribute(3, 4, nameof(Vertex.Colour), VertexAttribPointerType.UnsignedByte);
        Attribute(4, 2, nameof(Vertex.Uv0));
        Attribute(5, 2, nameof(Vertex.Uv1));
        Attribute(6, 2, nameof(Vertex.Uv2));
        Attribute(7, 2, nameof(Vertex.Uv3));
    }

    void Attribute(uint place, int size, string field, VertexAttribPointerType type = VertexAttribPointerType.Float)
    {
        gl.EnableVertexAttribArray(place);
        gl.VertexAttribPointer(place, size, type, normalized: true, (uint)sizeof(Vertex), (void*)Marshal.OffsetOf<Vertex>(field));
    }

    /// <summary>Makes this the mesh to draw, with what changed since the last time.</summary>
    public void Use(Mesh mesh)
    {
        gl.BindVertexArray(array);
        if (version == mesh.Version) return;
        // A buffer given anew as a whole does not wait for drawings that still use the old one.
        var usage = version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        version = mesh.Version;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices, usage);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Indices, usage);
    }

    public override void Free()
    {
        gl.DeleteVertexArray(array);
        gl.DeleteBuffer(vertices);
        gl.DeleteBuffer(indices);
    }
}
