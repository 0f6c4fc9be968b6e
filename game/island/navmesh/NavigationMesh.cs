namespace Varnhold.Skerrywar;

/// <summary>The ground that can be walked on, as triangles that know their neighbours.</summary>
/// <remarks>
/// Every part of the mesh has a number, its place in the list of its kind, by which
/// others keep what they know about it. Nothing changes once the mesh is built.
/// </remarks>
public sealed partial class NavigationMesh : Component
{
    /// <summary>The ground of the island where the player is.</summary>
    public static NavigationMesh? Current =>
        CampaignManager.HasInstance ? CampaignManager.Instance.GetCampaign()?.activeLevel?.island?.navigationMesh : null;

    /// <summary>What the opacity of a sprite on this ground says about the ground: 0.5 on land, 0 on decks.</summary>
    public float surfaceShade = 0.5f;

    /// <summary>The speed of ground that moves, in world units a second.</summary>
    [NotCloned] public Vector3 velocity;

    /// <summary>The island that the ground belongs to; null for the deck of a ship.</summary>
    public Island? island { get; private set; }

    /// <summary>The triangles; on an island from the lowest to the highest.</summary>
    public NavTriangle[] triangles { get; private set; } = [];

    public NavVertex[] vertices { get; private set; } = [];
    public NavEdge[] edges { get; private set; } = [];

    /// <summary>The half edges of all vertices. Those that leave one vertex lie together.</summary>
    public NavHalfEdge[] halfEdges { get; private set; } = [];

    public bool isBuilt { get; private set; }

    public Box bounds { get; private set; }

    /// <summary>How much of the ground belongs to the one region that is kept.</summary>
    public float reachableFraction { get; private set; } = 1;

    /// <summary>Told once, with the triangles that were thrown away. Copy the list to keep it.</summary>
    public event Action<List<NavTriangle>>? unreachableTrianglesFound;

    /// <summary>Told once, with the triangles that were kept. Copy the list to keep it.</summary>
    public event Action<List<NavTriangle>>? reachableTrianglesFound;

    public event Action<NavigationMesh>? built;

    public int triangleCount => triangles.Length;
    public int vertexCount => vertices.Length;
    public int edgeCount => edges.Length;

    public NavVertex? NearestVertex(Vector3 point)
    {
        NavVertex? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var vertex in vertices)
        {
            var distance = Vector3.DistanceSquared(vertex.position, point);
            if (distance >= best) continue;
            best = distance;
            nearest = vertex;
        }
        return nearest;
    }

    /// <summary>Writes the ground into a mesh that can be drawn.</summary>
    public Mesh ToRenderMesh(Mesh? target = null)
    {
        target ??= new Mesh { Name = Name };
        target.Clear();
        foreach (var vertex in vertices) target.Add(new(vertex.position));
        foreach (var triangle in triangles)
            target.AddTriangle(triangle.vertices.first.index, triangle.vertices.second.index, triangle.vertices.third.index);
        target.Changed();
        return target;
    }

    /// <summary>Soldiers and things that are still on this ground then stand nowhere, and keep none of it alive.</summary>
    protected override void OnDestroy()
    {
        foreach (var halfEdge in halfEdges) halfEdge.Clear();
        foreach (var triangle in triangles) triangle.Clear();
        foreach (var vertex in vertices) vertex.Clear();
        foreach (var edge in edges) edge.Clear();
        (halfEdges, triangles, vertices, edges) = ([], [], [], []);
        island = null;
        unreachableTrianglesFound = reachableTrianglesFound = null;
        built = null;
    }
}
