using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar.TriFlow;

/// <summary>
/// Leads a flow field to its sources. Each pass takes the ways on by one edge of the mesh. A source that moves drags its field along.
/// </summary>
/// <remarks>A pass may run on any thread, but nothing else may be called meanwhile.</remarks>
public sealed class TriFlowBuilder(NavigationMesh mesh)
{
    /// <summary>The share of a vertex's amount that is left after a pass.</summary>
    const float Decay = 0.96f;

    readonly WeakRef<NavigationMesh> navMesh = new(mesh);
    readonly List<TriFlowSource> sources = [];

    public TriFlowField field { get; } = new(mesh);

    /// <summary>Whether the mesh still exists.</summary>
    public bool hasMesh => navMesh.IsAlive;

    /// <summary>Copies the sources of the next pass.</summary>
    public void SetSources(List<TriFlowSource> list)
    {
        sources.Clear();
        sources.AddRange(list);
    }

    public void CopyFieldTo(TriFlowField target) => target.CopyFrom(field);

    public void Clear()
    {
        field.Reset();
        sources.Clear();
    }

    /// <summary>Leads the field on by one pass. Nothing happens once the mesh is gone.</summary>
    public void Build()
    {
        if (navMesh.Target is not { } ground) return;
        var nodes = field.nodes;
        foreach (ref var node in nodes.AsSpan()) node.BeginPass(TriFlowField.MaxDistance, Decay);
        // Without a source, neighbours would go on leading to each other, so the field is emptied.
        if (sources.Count == 0)
            foreach (ref var node in nodes.AsSpan()) node.distance = TriFlowField.MaxDistance;
        foreach (ref var source in CollectionsMarshal.AsSpan(sources)) Seed(nodes, ref source);
        foreach (var halfEdge in ground.halfEdges) Relax(nodes, halfEdge);
        foreach (var vertex in ground.vertices) nodes[vertex.index].dir = Downhill(nodes, vertex);
        foreach (ref var node in nodes.AsSpan()) node.Commit();
    }

    static void Seed(TriFlowNode[] nodes, ref TriFlowSource source)
    {
        var corners = source.navPos.triangle!.vertices;
        var position = source.navPos.position;
        var weights = source.navPos.weights;
        for (var i = 0; i < 3; i++)
        {
            ref var node = ref nodes[corners[i].index];
            var way = position - corners[i].position;
            var distance = way.Length() + source.data.distance;
            if (distance < node.nextDistance)
            {
                node.seeded = true;
                node.toParent = way;
                node.data = node.nextData = source.data;
                node.distance = node.nextDistance = distance;
            }
            node.amount = Maths.Lerp(node.amount, TriFlowField.MaxAmount, weights[i] * source.data.amount);
        }
    }

    /// <summary>Takes over the way of a neighbour, as it was after the last pass, if that is the shortest yet.</summary>
    static void Relax(TriFlowNode[] nodes, NavHalfEdge halfEdge)
    {
        NavVertex from = halfEdge.Origin, to = halfEdge.Destination;
        ref var node = ref nodes[from.index];
        if (node.seeded) return;
        ref var next = ref nodes[to.index];
        var distance = next.distance + halfEdge.edge.length;
        if (distance >= node.nextDistance) return;
        node.nextDistance = distance;
        node.nextData = next.data;
        node.toParent = to.position - from.position;
    }

    static Vector3 Downhill(TriFlowNode[] nodes, NavVertex vertex)
    {
        ref var node = ref nodes[vertex.index];
        var dir = Vector3.Zero;
        foreach (var halfEdge in vertex.halfEdges)
        {
            ref var next = ref nodes[halfEdge.Destination.index];
            if (!node.SameKind(next)) continue;
            var length = halfEdge.edge.length;
            dir += halfEdge.Direction * (Math.Clamp(node.nextDistance - next.nextDistance, -length, length) * halfEdge.weight / length);
        }
        return dir;
    }
}
