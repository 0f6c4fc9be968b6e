namespace Engine;

/// <summary>Takes what a walk through a <see cref="BoxTree{T}"/> comes upon.</summary>
interface IVisitor<T>
{
    /// <returns>How far along its line the walk still matters: <paramref name="length"/> if nothing changed.</returns>
    float Visit(T item, float length);
}

/// <summary>Things in boxes along the axes, found along a line or inside another box.</summary>
/// <remarks>
/// A balanced tree: every node's box encloses those of its two children. A thing that moves gets a box with some room,
/// so that it stays where it is in the tree for a few frames.
/// </remarks>
sealed class BoxTree<T>
{
    const int None = -1;
    const float Room = 0.1f;

    /// <summary>Boxes are larger by this for a line, so that rounding hides nothing from one that runs along a side.</summary>
    const float Seam = 1e-3f;

    struct Node
    {
        public Vector3 min, max;
        public int parent, left, right, height;
        public T item;
    }

    Node[] nodes = [];
    int used, root = None, free = None;

    public bool IsEmpty => root == None;

    /// <summary>The box around everything in the tree, which must not be empty.</summary>
    public Box Bounds => Box.Between(nodes[root].min, nodes[root].max);

    // Changes

    /// <returns>The place to name when the thing moves or leaves.</returns>
    public int Add(Box box, T item)
    {
        var leaf = Take();
        nodes[leaf] = new Node
        {
            min = box.Min - new Vector3(Seam), max = box.Max + new Vector3(Seam), left = None, right = None, item = item,
        };
        Insert(leaf);
        return leaf;
    }

    public void Move(int leaf, Box box)
    {
        ref var node = ref nodes[leaf];
        Vector3 min = box.Min, max = box.Max;
        if (Vector3.Min(node.min, min).Equals(node.min) && Vector3.Max(node.max, max).Equals(node.max)) return;
        Detach(leaf);
        node.min = min - new Vector3(Room);
        node.max = max + new Vector3(Room);
        Insert(leaf);
    }

    public void Remove(int leaf)
    {
        Detach(leaf);
        Release(leaf);
    }

    int Take()
    {
        if (free != None)
        {
            var taken = free;
            free = nodes[taken].parent;
            return taken;
        }
        if (used == nodes.Length) Array.Resize(ref nodes, Math.Max(16, used * 2));
        return used++;
    }

    void Release(int node)
    {
        nodes[node] = new Node { parent = free };
        free = node;
    }

    /// <summary>Hangs a leaf beside the node where that enlarges the boxes least.</summary>
    void Insert(int leaf)
    {
        if (root == None)
        {
            root = leaf;
            nodes[leaf].parent = None;
            return;
        }
        var sibling = root;
        while (nodes[sibling].height > 0)
        {
            ref var at = ref nodes[sibling];
            var together = Surface(sibling, leaf);
            var growth = together - Surface(sibling, sibling);
            var left = CostBelow(at.left, leaf) + growth;
            var right = CostBelow(at.right, leaf) + growth;
            if (together < left && together < right) break;
            sibling = left < right ? at.left : at.right;
        }
        var joint = Take();
        var parent = nodes[sibling].parent;
        nodes[joint] = new Node { parent = parent, left = sibling, right = leaf };
        Replace(parent, sibling, joint);
        nodes[sibling].parent = nodes[leaf].parent = joint;
        Refit(joint);
    }

    void Detach(int leaf)
    {
        var joint = nodes[leaf].parent;
        if (joint == None)
        {
            root = None;
            return;
        }
        var sibling = nodes[joint].left == leaf ? nodes[joint].right : nodes[joint].left;
        var parent = nodes[joint].parent;
        Replace(parent, joint, sibling);
        nodes[sibling].parent = parent;
        Release(joint);
        Refit(parent);
    }

    /// <summary>How much larger the boxes become if the leaf joins something below a node, as far as that shows from above.</summary>
    float CostBelow(int node, int leaf) => Surface(node, leaf) - (nodes[node].height > 0 ? Surface(node, node) : 0);

    /// <summary>Half the surface of the box around two nodes: how likely a line meets it.</summary>
    float Surface(int a, int b)
    {
        var size = Vector3.Max(nodes[a].max, nodes[b].max) - Vector3.Min(nodes[a].min, nodes[b].min);
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    void Replace(int parent, int child, int by)
    {
        if (parent == None) root = by;
        else if (nodes[parent].left == child) nodes[parent].left = by;
        else nodes[parent].right = by;
    }

    void Refit(int from)
    {
        for (var at = from; at != None; at = nodes[at].parent)
        {
            Enclose(at);
            var (left, right) = (nodes[at].left, nodes[at].right);
            var lean = nodes[right].height - nodes[left].height;
            if (lean > 1) at = Lift(right, at);
            else if (lean < -1) at = Lift(left, at);
        }
    }

    /// <summary>
    /// Puts a child in the place of its parent. The parent comes below it and takes over the lower of the child's own two.
    /// </summary>
    int Lift(int child, int parent)
    {
        ref var up = ref nodes[child];
        ref var down = ref nodes[parent];
        var (high, low) = nodes[up.left].height > nodes[up.right].height ? (up.left, up.right) : (up.right, up.left);
        Replace(down.parent, parent, child);
        Replace(parent, child, low);
        up.parent = down.parent;
        down.parent = child;
        nodes[low].parent = parent;
        up.left = parent;
        up.right = high;
        Enclose(parent);
        Enclose(child);
        return child;
    }

    void Enclose(int joint)
    {
        ref var node = ref nodes[joint];
        ref var left = ref nodes[node.left];
        ref var right = ref nodes[node.right];
        node.min = Vector3.Min(left.min, right.min);
        node.max = Vector3.Max(left.max, right.max);
        node.height = 1 + Math.Max(left.height, right.height);
    }

    // Walks. The tree must not change meanwhile.

    /// <summary>Visits what a box of half size <paramref name="reach"/> may meet on its way, roughly from near to far.</summary>
    public void Along<TVisitor>(Vector3 from, Vector3 way, Vector3 reach, float length, ref TVisitor visitor)
        where TVisitor : struct, IVisitor<T>, allows ref struct
    {
        if (root == None) return;
        var line = new Line(from, way, reach);
        if (Enter(root, line, length) <= length) Along(root, line, ref length, ref visitor);
    }

    void Along<TVisitor>(int at, in Line line, ref float length, ref TVisitor visitor)
        where TVisitor : struct, IVisitor<T>, allows ref struct
    {
        ref readonly var node = ref nodes[at];
        if (node.height == 0)
        {
            length = visitor.Visit(node.item, length);
            return;
        }
        var (near, far) = (node.left, node.right);
        var (toNear, toFar) = (Enter(near, line, length), Enter(far, line, length));
        if (toFar < toNear) (near, far, toNear, toFar) = (far, near, toFar, toNear);
        if (toNear <= length) Along(near, line, ref length, ref visitor);
        if (toFar <= length) Along(far, line, ref length, ref visitor);
    }

    readonly struct Line(Vector3 from, Vector3 way, Vector3 reach)
    {
        // A line that does not move along an axis counts as very slow there, which spares a test for it.
        const float Slowest = 1e-20f;

        public readonly Vector3 low = from - reach, high = from + reach;
        public readonly Vector3 perUnit = new(
            1 / (way.X == 0 ? Slowest : way.X), 1 / (way.Y == 0 ? Slowest : way.Y), 1 / (way.Z == 0 ? Slowest : way.Z));
    }

    /// <summary>Where the line comes into a node's box; infinity if not before <paramref name="length"/>.</summary>
    float Enter(int at, in Line line, float length)
    {
        ref readonly var node = ref nodes[at];
        var a = (node.min - line.high) * line.perUnit;
        var b = (node.max - line.low) * line.perUnit;
        var enter = Vector3.Min(a, b);
        var leave = Vector3.Max(a, b);
        var first = Math.Max(Math.Max(enter.X, enter.Y), Math.Max(enter.Z, 0));
        var last = Math.Min(Math.Min(leave.X, leave.Y), Math.Min(leave.Z, length));
        return first <= last ? first : float.PositiveInfinity;
    }

    /// <summary>Visits what may touch a box.</summary>
    public void Within<TVisitor>(Box box, ref TVisitor visitor) where TVisitor : struct, IVisitor<T>, allows ref struct
    {
        if (root != None) Within(root, box.Min, box.Max, ref visitor);
    }

    void Within<TVisitor>(int at, Vector3 min, Vector3 max, ref TVisitor visitor)
        where TVisitor : struct, IVisitor<T>, allows ref struct
    {
        ref readonly var node = ref nodes[at];
        var apart = Vector3.Max(node.min - max, min - node.max);
        if (apart.X > 0 || apart.Y > 0 || apart.Z > 0) return;
        if (node.height == 0)
        {
            visitor.Visit(node.item, 0);
            return;
        }
        Within(node.left, min, max, ref visitor);
        Within(node.right, min, max, ref visitor);
    }
}
