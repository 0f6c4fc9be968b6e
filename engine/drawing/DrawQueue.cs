using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What one camera is about to draw: sorted, with small neighbours that look alike joined into one shape.</summary>
sealed class DrawQueue(Device device)
{
    /// <summary>
    /// Meshes with up to this many vertices are always joined, also without neighbours, so that a shader sees them alike in both cases.
    /// </summary>
    const int smallMesh = 64;

    /// <summary>All indices of a mesh.</summary>
    static readonly (int First, int Count) whole = (0, -1);

    struct Item
    {
        public Mesh Mesh;
        public Material Material;
        public PropertyBlock? Properties;
        public Matrix4x4 Matrix;
        public Quaternion Rotation;
        public (int First, int Count) Part;
    }

    /// <summary>Where an item stands in the queue; the lowest is drawn first. Items that can be joined share a group.</summary>
    readonly record struct Place(ulong Group, float Distance, int Index) : IComparable<Place>
    {
        public int CompareTo(Place other)
        {
            if (Group != other.Group) return Group < other.Group ? -1 : 1;
            return Distance != other.Distance ? Distance.CompareTo(other.Distance) : Index - other.Index;
        }
    }

    readonly List<Item> items = [];
    readonly List<Place> places = [];
    readonly Mesh joined = new() { Name = "Joined" };
    Vector3 eye, ahead;

    /// <summary>Empties the queue for a camera that stands at <paramref name="from"/>.</summary>
    public void Begin(Vector3 from, Vector3 looking)
    {
        (eye, ahead) = (from, looking);
        items.Clear();
        places.Clear();
        joined.Clear();   // and marks the mesh as changed
    }

    public void Add(Renderer renderer, Mesh mesh, Transform transform) => Add(renderer, mesh, transform.WorldMatrix, transform.Rotation);

    public void Add(Renderer renderer, Mesh mesh, in Matrix4x4 matrix, Quaternion rotation)
    {
        if (mesh.IndexCount == 0) return;
        var centre = Vector3.Transform(mesh.Bounds.Centre, matrix);
        for (var i = 0; i < renderer.Materials.Length; i++)
        {
            var part = mesh.Parts?[i] ?? whole;
            if (part.Count != 0)
                Add(renderer.SortingOrder, mesh, renderer.Materials[i], renderer.Properties, matrix, rotation, centre, part);
        }
    }

    /// <param name="at">What counts for the order. Blended shapes with the same point and order are drawn as they come.</param>
    public void Add(int sortingOrder, Mesh mesh, Material material,
        PropertyBlock? properties, in Matrix4x4 matrix, Quaternion rotation, Vector3 at) =>
        Add(sortingOrder, mesh, material, properties, matrix, rotation, at, whole);

    void Add(int sortingOrder, Mesh mesh, Material material, PropertyBlock? properties,
        in Matrix4x4 matrix, Quaternion rotation, Vector3 at, (int First, int Count) part)
    {
        var distance = Vector3.Dot(at - eye, ahead);
        var queue = material.Queue ?? device.StateOf(material).Queue;
        places.Add(queue >= RenderState.FirstBlended
            ? new(Group(queue, (uint)sortingOrder ^ 0x8000_0000), -distance, places.Count)
            : new(Group(queue, (uint)material.Number << 16 | (ushort)(properties?.Mark ?? 0)), distance, places.Count));
        items.Add(new() { Mesh = mesh, Material = material, Properties = properties, Matrix = matrix, Rotation = rotation, Part = part });
    }

    static ulong Group(int queue, uint order) => (ulong)queue << 32 | order;

    /// <summary>Writes the orders for everything in the queue.</summary>
    public void Record(DrawList list, Shader? replacement)
    {
        CollectionsMarshal.AsSpan(places).Sort();
        var all = CollectionsMarshal.AsSpan(items);
        for (var i = 0; i < places.Count;)
        {
            ref var item = ref all[places[i++].Index];
            var command = new DrawList.Command
            {
                Order = DrawList.Order.Draw, Mesh = item.Mesh, Material = item.Material, Shader = replacement,
                Properties = item.Properties, Matrix = item.Matrix, FirstIndex = item.Part.First, IndexCount = item.Part.Count,
            };
            if (IsSmall(item.Mesh))
            {
                (command.Mesh, command.Matrix, command.FirstIndex) = (joined, Matrix4x4.Identity, joined.IndexCount);
                Join(item);
                for (; i < places.Count && GoTogether(item, all[places[i].Index]); i++) Join(all[places[i].Index]);
                command.IndexCount = joined.IndexCount - command.FirstIndex;
            }
            list.Add(command);
        }
    }

    static bool IsSmall(Mesh mesh) => mesh.VertexCount <= smallMesh && mesh.Parts is null;

    static bool GoTogether(in Item one, in Item next) =>
        next.Material == one.Material && IsSmall(next.Mesh)
        && (next.Properties == one.Properties || (one.Properties?.SameValues(next.Properties) ?? next.Properties!.SameValues(null)));

    /// <summary>
    /// Positions go through the whole matrix. Normals and tangents are only turned, since shaders read a stretched shape's own measures
    /// there.
    /// </summary>
    void Join(in Item item)
    {
        var first = joined.VertexCount;
        var vertices = joined.AddVertices(item.Mesh.VertexCount);
        item.Mesh.Vertices.CopyTo(vertices);
        var turned = !item.Rotation.IsIdentity;
        var turn = turned ? Matrix4x4.CreateFromQuaternion(item.Rotation) : default;
        foreach (ref var vertex in vertices)
        {
            vertex.Position = Vector3.Transform(vertex.Position, item.Matrix);
            if (!turned) continue;
            vertex.Normal = Vector3.TransformNormal(vertex.Normal, turn);
            vertex.Tangent = new(Vector3.TransformNormal(vertex.Tangent.AsVector3(), turn), vertex.Tangent.W);
        }
        var indices = joined.AddIndices(item.Mesh.IndexCount);
        var source = item.Mesh.Indices;
        for (var i = 0; i < indices.Length; i++) indices[i] = source[i] + first;
        if (item.Matrix.GetDeterminant() < 0) Mesh.FlipWinding(indices);
    }
}
