namespace Varnhold.Skerrywar;

/// <summary>
/// A closed surface, told by its faces and the corners where they meet, so that it can be covered with tiles. <see cref="Complete"/> draws
/// it onto a ball of radius 1.
/// </summary>
public sealed class SquareGraph
{
    /// <summary>A face, or a corner.</summary>
    public sealed class Node
    {
        /// <summary>Of a face its corners, of a corner the faces around it; one after the other on the way round.</summary>
        public List<Node> links = [];

        /// <summary>The next face, or corner, across each side, in the order of the links.</summary>
        public readonly List<Node> adjacent = [];

        public Vector3 position, normal;

        /// <summary>Links are counted round and round, also backwards.</summary>
        public Node GetLink(int i) => links[(i + links.Count) % links.Count];

        bool SharesSide(Node other) => links.Intersect(other.links).Skip(1).Any();

        /// <summary>Lets each link share a side with the one before it.</summary>
        internal void SortLinks()
        {
            if (links.Count < 3) throw new ArgumentException($"The surface has a hole at {position}");
            var (sorted, left) = (links[..1], links[1..]);
            while (left.Find(sorted[^1].SharesSide) is { } next)
            {
                sorted.Add(next);
                left.Remove(next);
            }
            links = sorted;
        }

        /// <summary>Lets all links go round in the same direction, as seen from outside.</summary>
        internal void Orient()
        {
            var turn = Vector3.Cross(links[0].position - links[1].position, position - links[0].position);
            if (Vector3.Dot(turn, normal) > 0) links.Reverse();
        }

        internal void FindAdjacent()
        {
            foreach (var link in links) adjacent.Add(link.GetLink(link.links.IndexOf(this) + 1));
        }
    }

    public List<Node> faces { get; } = [];

    public List<Node> vertices { get; } = [];

    /// <summary>The mean length of all sides.</summary>
    public float sideLength { get; private set; }

    /// <summary>To be called once all faces and corners are there, the corners with their places and normals.</summary>
    public void Complete()
    {
        Node[] all = [.. faces, .. vertices];
        foreach (var node in (Node[])[.. vertices, .. faces]) node.SortLinks();
        foreach (var face in faces)
        {
            face.position = face.links.Aggregate(Vector3.Zero, static (sum, corner) => sum + corner.position) / face.links.Count;
            face.normal = face.links.Aggregate(Vector3.Zero, static (sum, corner) => sum + corner.normal).Normalised();
        }
        foreach (var node in all) node.Orient();
        foreach (var node in all) node.FindAdjacent();
        foreach (var node in all) node.position = node.position.Normalised();
        sideLength = faces.SelectMany(static face => face.links.Select((corner, i) =>
            Vector3.Distance(corner.position, face.GetLink(i - 1).position))).DefaultIfEmpty().Average();
    }
}
