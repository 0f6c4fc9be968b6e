using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar.TriFlow;

/// <summary>Tells, everywhere on an island, how far the nearest of a faction's people is, who that is, and which way leads there.</summary>
public sealed class TriFlowField
{
    /// <summary>The amount of a vertex that the faction holds completely.</summary>
    public const float MaxAmount = 100000;

    /// <summary>The distance on ground from which no way leads to anybody, and on all other meshes.</summary>
    public const float MaxDistance = 1000000;

    /// <summary>Beyond this distance, the exact place of the source does not matter.</summary>
    const float Far = 6;

    /// <summary>The usual length of a direction.</summary>
    const float Pace = 0.5f;

    public readonly NavigationMesh navMesh;

    /// <summary>The field's nodes: one for each vertex of the mesh, by its index.</summary>
    public TriFlowNode[] nodes { get; private set; }

    public TriFlowField(NavigationMesh mesh)
    {
        navMesh = mesh;
        nodes = new TriFlowNode[mesh.vertexCount];
        Reset();
    }

    public void Reset()
    {
        foreach (ref var node in nodes.AsSpan()) node.Reset(MaxDistance);
    }

    public void CopyFrom(TriFlowField source)
    {
        if (nodes.Length != source.nodes.Length) nodes = new TriFlowNode[source.nodes.Length];
        source.nodes.CopyTo(nodes, 0);
    }

    public float GetDistance(NavVertex vertex) => nodes[vertex.index].distance;

    public Vector3 GetDirection(NavVertex vertex) => nodes[vertex.index].dir;

    public Data GetData(NavVertex vertex) => nodes[vertex.index].data;

    /// <summary>The corner of the place's triangle from which the shortest way leads on.</summary>
    public ref TriFlowNode ClosestNode(NavPos place)
    {
        var corners = place.triangle!.vertices;
        var position = place.position;
        var closest = 0;
        var best = float.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            var score = nodes[corners[i].index].distance + Vector3.DistanceSquared(corners[i].position, position);
            if (score >= best) continue;
            best = score;
            closest = i;
        }
        return ref nodes[corners[closest].index];
    }

    public Data GetData(NavPos place) => IsElsewhere(place) ? Data.empty : ClosestNode(place).data;

    public float GetDistance(NavPos place)
    {
        if (IsElsewhere(place)) return MaxDistance;
        ref var data = ref ClosestNode(place).data;
        if (IsBeside(ref data, place)) return StraightDistance(ref data, ref place);
        var w = place.weights;
        var corners = place.triangle!.vertices;
        var distance = 0f;
        for (var i = 0; i < 3; i++) distance += w[i] * nodes[corners[i].index].distance;
        return distance;
    }

    public Vector3 GetDirection(NavPos place)
    {
        if (IsElsewhere(place)) return Vector3.Zero;
        ref var closest = ref MeanOfSameKind(ref place, ownDistance: 0, out _, out var dir);
        dir = LeadOn(dir, ref closest, ref place);
        return float.IsNaN(dir.X) ? Vector3.Zero : dir;
    }

    /// <summary>How strongly the faction holds the ground there, 0 to 1.</summary>
    public float GetAmount(NavPos place)
    {
        if (IsElsewhere(place)) return 0;
        var w = place.weights;
        var corners = place.triangle!.vertices;
        var amount = 0f;
        for (var i = 0; i < 3; i++) amount += w[i] * nodes[corners[i].index].amount;
        return float.IsNaN(amount) ? 0 : Math.Clamp(amount / MaxAmount, 0, 1);
    }

    /// <summary>
    /// Distance, direction and data at once, for a soldier who keeps the answers and asks again with them in the next frame.
    /// </summary>
    public void Sample(NavPos place, ref float distance, ref Vector3 dir, ref Data data)
    {
        if (IsElsewhere(place))
        {
            distance = MaxDistance;
            dir = Vector3.Zero;
            data = Data.empty;
            return;
        }

        float newDistance;
        Vector3 newDir;
        ref var nearest = ref nodes[place.triangle!.vertices.first.index];
        if (nearest.distance >= Far)
        {
            newDistance = 0;
            newDir = Vector3.Zero;
            var w = place.weights;
            for (var i = 0; i < 3; i++)
            {
                ref var node = ref nodes[place.triangle!.vertices[i].index];
                newDistance += w[i] * node.distance;
                newDir += w[i] * node.dir;
                if (node.distance < nearest.distance) nearest = ref node;
            }
        }
        else
        {
            nearest = ref MeanOfSameKind(ref place, data.valid ? data.distance : 0, out newDistance, out newDir);
            if (IsBeside(ref data, place)) newDistance = StraightDistance(ref data, ref place);
        }
        data = nearest.data;
        newDir = LeadOn(newDir, ref nearest, ref place);
        if (!float.IsNaN(newDistance)) distance = newDistance;
        if (!float.IsNaN(newDir.X)) dir = newDir;
    }

    public void Sample(NavPos place, ref float distance, ref Vector3 dir, out Agent? agent)
    {
        var data = default(Data);
        Sample(place, ref distance, ref dir, ref data);
        agent = data.agent;
    }

    bool IsElsewhere(NavPos place) => place.mesh != navMesh;

    static bool IsBeside(ref Data data, NavPos place) => data.valid && data.navPos.triangle == place.triangle;

    static float StraightDistance(ref Data data, ref NavPos place) =>
        Vector3.Distance(place.position, data.navPos.position) + data.distance;

    /// <summary>
    /// Draws the mean of those corners whose ways lead to the same kind of source in about the same direction as the closest
    /// one's.
    /// </summary>
    /// <param name="ownDistance">Added where the way leads straight to a source.</param>
    /// <returns>The closest corner. If its way leads nowhere, the means are not numbers.</returns>
    ref TriFlowNode MeanOfSameKind(scoped ref NavPos place, float ownDistance, out float distance, out Vector3 dir)
    {
        ref var closest = ref ClosestNode(place);
        var corners = place.triangle!.vertices;
        var w = place.weights;
        distance = 0;
        dir = Vector3.Zero;
        var sum = 0f;
        for (var i = 0; i < 3; i++)
        {
            ref var node = ref nodes[corners[i].index];
            // Where a source stands right on the closest corner, no way leads down from there.
            var isSource = node.seeded && Unsafe.AreSame(ref node, ref closest);
            if (!isSource && (!closest.SameKind(node) || Vector3.Dot(closest.dir, node.dir) <= 0)) continue;
            sum += w[i];
            if (node.seeded)
            {
                var way = node.data.navPos.position - place.position;
                distance += w[i] * (way.Length() + ownDistance);
                dir += w[i] * way.ClampMagnitude(1);
            }
            else
            {
                distance += w[i] * node.distance;
                dir += w[i] * node.dir;
            }
        }
        distance /= sum;
        dir /= sum;
        return ref closest;
    }

    /// <summary>Makes sure that a direction leads on to the source, and not over the rim.</summary>
    Vector3 LeadOn(Vector3 dir, ref TriFlowNode nearest, ref NavPos place)
    {
        var triangle = place.triangle!;
        if (nearest.distance < MaxDistance && nearest.data.navPos.triangle != triangle)
        {
            var corners = triangle.vertices;
            dir = triangle.LeadOn(dir, place.weights,
                new(nodes[corners.first.index].distance, nodes[corners.second.index].distance, nodes[corners.third.index].distance), Pace);
        }
        return KeepOnGround(dir, ref place);
    }

    /// <summary>
    /// Turns a direction that leads over the rim along it, the more the nearer the rim is, towards the end that is nearer to
    /// a source.
    /// </summary>
    Vector3 KeepOnGround(Vector3 dir, ref NavPos place)
    {
        var triangle = place.triangle!;
        if (triangle.FirstBorderEdge is not { } rim) return dir;
        var inward = Vector3.Dot(dir, rim.inwardNormal);
        if (!(inward < 0)) return dir;
        var along = nodes[rim.VertexA.index].distance <= nodes[rim.VertexB.index].distance ? -rim.direction : rim.direction;
        return Maths.Lerp(dir, along, -inward * (1 - place.weights[triangle.firstBorderEdgeSlot]));
    }
}
