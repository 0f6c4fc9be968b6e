namespace Varnhold.Skerrywar;

/// <summary>Tells, everywhere on an island, how far it is to a place, and which way to walk. It never changes.</summary>
public sealed class DistanceField
{
    /// <summary>The distance that the field gives for places on any other ground.</summary>
    const float Far = 100;

    /// <summary>Ways along the rim count as so much longer, since nobody likes to walk there.</summary>
    const float BorderCost = 1.2f;

    /// <summary>The least share by which a way along the rim leads away from it.</summary>
    const float InwardShare = 0.05f;

    /// <summary>The vertices still to be looked at. All fields share it, since they are made one after the other.</summary>
    static readonly PriorityQueue<NavVertex, float> open = new();

    readonly string name;
    readonly WeakRef<NavigationMesh> navMesh;

    /// <summary>What the field knows, one entry for each vertex of the mesh, by its index.</summary>
    readonly FlowContent[] flowContents;

    /// <param name="seed">The vertex to which the field leads, by its index.</param>
    public DistanceField(NavigationMesh mesh, int seed, string name) : this(mesh, [seed], name) { }

    /// <param name="seeds">The vertices to which the field leads, by their index.</param>
    public DistanceField(NavigationMesh mesh, ReadOnlySpan<int> seeds, string name)
    {
        this.name = name;
        navMesh = mesh;
        flowContents = new FlowContent[mesh.vertexCount];
        Array.Fill(flowContents, FlowContent.Unreached);
        foreach (var seed in seeds) flowContents[seed] = new() { reached = true };
        StartAround(mesh);
        Spread(mesh);
        foreach (var vertex in mesh.vertices)
            if (flowContents[vertex.index].reached) flowContents[vertex.index].direction = DirectionFrom(vertex);
    }

    public static float EdgeCost(NavHalfEdge halfEdge) => halfEdge.edge.length * (halfEdge.edge.isBorder ? BorderCost : 1);

    /// <summary>Points the first ring of vertices straight at the seeds, which their neighbours alone would blur.</summary>
    void StartAround(NavigationMesh mesh)
    {
        foreach (var seed in mesh.vertices)
        {
            if (flowContents[seed.index].distance > 0) continue;
            foreach (var halfEdge in seed.halfEdges)
            {
                ref var next = ref flowContents[halfEdge.Destination.index];
                var cost = EdgeCost(halfEdge);
                if (cost < next.distance)
                    next = new() { direction = -halfEdge.Direction * halfEdge.edge.length, distance = cost, reached = true };
            }
        }
    }

    /// <summary>Finds the shortest ways.</summary>
    void Spread(NavigationMesh mesh)
    {
        open.Clear();
        foreach (var vertex in mesh.vertices)
            if (flowContents[vertex.index].reached) open.Enqueue(vertex, flowContents[vertex.index].distance);
        while (open.TryDequeue(out var vertex, out var distance))
        {
            if (distance > flowContents[vertex.index].distance) continue;   // a shorter way to the vertex was found since
            foreach (var halfEdge in vertex.halfEdges)
            {
                ref var next = ref flowContents[halfEdge.Destination.index];
                var further = distance + EdgeCost(halfEdge);
                if (further >= next.distance) continue;
                next.distance = further;
                next.reached = true;
                open.Enqueue(halfEdge.Destination, further);
            }
        }
    }

    Vector3 DirectionFrom(NavVertex vertex)
    {
        var distance = flowContents[vertex.index].distance;
        var direction = flowContents[vertex.index].direction;
        foreach (var halfEdge in vertex.halfEdges)
            direction += halfEdge.Direction * (halfEdge.weight * (distance - flowContents[halfEdge.Destination.index].distance));
        if (vertex.isBorder) direction = AwayFromBorder(vertex, direction, distance);
        return direction.Normalised() * Math.Min(1, distance);
    }

    /// <summary>Turns the direction at the rim, so that people who walk along it keep a little off it and nobody is led over it.</summary>
    Vector3 AwayFromBorder(NavVertex vertex, Vector3 direction, float distance)
    {
        NavHalfEdge first = vertex.halfEdges[0], last = vertex.halfEdges[^1];
        var byFirst = flowContents[first.Destination.index].distance;
        var byLast = flowContents[last.Destination.index].distance;
        if (byFirst < byLast && byFirst < distance) return Push(InwardOf(first.edge), InwardShare);
        if (byLast < byFirst && byLast < distance) return Push(InwardOf(last.edge), InwardShare);
        return Push(vertex.BorderNormal, 0);

        Vector3 Push(Vector3 inward, float least) => direction - inward * Math.Min(0, Vector3.Dot(direction, inward) - least);

        static Vector3 InwardOf(NavEdge rim) => rim.direction2D.Perpendicular().FromGround2D();
    }

    public float SampleDistance(NavVertex vertex) => IsOn(vertex.Mesh) ? flowContents[vertex.index].distance : Far;

    public float SampleDistance(NavPos place)
    {
        Sample(place, out _, out var distance);
        return distance;
    }

    public Vector3 SampleDirection(NavPos place)
    {
        Sample(place, out var direction, out _);
        return direction;
    }

    public void Sample(NavPos place, out Vector3 direction, out float distance)
    {
        direction = Vector3.Zero;
        distance = Far;
        if (!IsOn(place.mesh)) return;
        distance = 0;
        var corners = place.triangle!.vertices;
        var w = place.weights;
        Vector3 distances = default;
        for (var i = 0; i < 3; i++)
        {
            ref var corner = ref flowContents[corners[i].index];
            distances[i] = corner.distance;
            if (w[i] <= 0) continue;   // the place lies on the opposite side, and this corner may be out of reach
            direction += w[i] * corner.direction;
            distance += w[i] * corner.distance;
        }
        if (distance is > 0 and < float.PositiveInfinity) direction = place.triangle.LeadOn(direction, w, distances, Math.Min(1, distance));
    }

    bool IsOn(NavigationMesh? mesh) => mesh is not null && mesh == navMesh.Target;

    public float GetDistance(NavVertex vertex) => flowContents[vertex.index].distance;

    public Vector3 GetDirection(NavVertex vertex) => flowContents[vertex.index].direction;

    /// <summary>Draws the way that the field knows at each corner and in the middle of each triangle.</summary>
    public void DrawDebug()
    {
        const float fromCorner = 0.1f, fromMiddle = 0.2f;
        if (navMesh.Target is not { } mesh) return;
        foreach (var vertex in mesh.vertices) Line(vertex.position, GetDirection(vertex) * fromCorner);
        foreach (var triangle in mesh.triangles) Line(triangle.CentrePos.position, SampleDirection(triangle.CentrePos) * fromMiddle);

        void Line(Vector3 from, Vector3 way) =>
            DebugLines.Draw(mesh.Transform.TransformPoint(from), mesh.Transform.TransformPoint(from + way), Colour.White);
    }

    public override string ToString() => name;
}
