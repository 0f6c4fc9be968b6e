namespace Varnhold.Skerrywar;

/// <summary>
/// Covers a surface of four-sided faces with copies of one tile, and bends each copy until it fits its face without gaps. The tile lies on
/// the square from (−0.5, −0.5) to (0.5, 0.5) and rises along y.
/// </summary>
public sealed class SquareSystem : Component
{
    public SceneObject tile = null!;

    SquareGraph graph = null!;

    protected override void OnStart()
    {
        graph = Get<GraphMesh>()!.graph;
        foreach (var face in graph.faces) BuildTile(face);
    }

    void BuildTile(SquareGraph.Node face)
    {
        var copy = tile.Clone(Object);
        copy.Transform.LocalPosition = face.position;
        copy.Transform.LocalScale = new(graph.sideLength);
        copy.Transform.LocalRotation = Maths.LookRotation(face.normal, face.links[0].position - face.GetLink(-1).position)
            * Maths.Euler(90, 0, 0);
        foreach (var part in copy.AllBelow<MeshRenderer>(inactive: true)) part.Mesh = Bend(part, copy, face);
    }

    Mesh Bend(MeshRenderer part, SceneObject copy, SquareGraph.Node face)
    {
        var toTile = PoseIn(copy, part.Object);
        Matrix4x4.Invert(PoseIn(Object, part.Object), out var toPart);
        var bent = part.Mesh!.Copy();
        foreach (ref var vertex in bent.Vertices)
        {
            var place = toTile.TransformPoint(vertex.Position);
            var (u, w, normal) = (place.X + 0.5f, place.Z + 0.5f, toTile.TransformVector(vertex.Normal));
            ReadOnlySpan<float> weights = [(1 - u) * w, u * w, u * (1 - w), (1 - u) * (1 - w)];
            Vector3 bentPlace = default, bentNormal = default;
            for (var i = 0; i < weights.Length; i++)
            {
                var frame = FrameAt(face, i);
                bentPlace += weights[i] * frame.TransformPoint(new(0, place.Y, 0));
                bentNormal += weights[i] * frame.TransformVector(normal);
            }
            (vertex.Position, vertex.Normal) = (toPart.TransformPoint(bentPlace), toPart.TransformVector(bentNormal).Normalised());
        }
        bent.Changed();
        return bent;
    }

    /// <summary>
    /// How a thing stands in the space of an object above it. The way through the world would lose too much far from its middle.
    /// </summary>
    static Matrix4x4 PoseIn(SceneObject above, SceneObject thing)
    {
        if (thing == above) return Matrix4x4.Identity;
        var place = thing.Transform;
        return Maths.Pose(place.LocalPosition, place.LocalRotation, place.LocalScale) * PoseIn(above, thing.Parent!);
    }

    /// <summary>The space of a tile as it is at one corner of a face: along both sides that meet there, and up.</summary>
    Matrix4x4 FrameAt(SquareGraph.Node face, int corner)
    {
        Vector3 before = face.GetLink(corner - 1).position, here = face.GetLink(corner).position, next = face.GetLink(corner + 1).position;
        Vector3 right = next - here, up = face.GetLink(corner).normal * graph.sideLength, ahead = here - before;
        return Matrix4x4.CreateRotationY(-corner * MathF.PI / 2)
            * new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, here.X, here.Y, here.Z, 1);
    }
}
