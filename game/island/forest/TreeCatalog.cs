namespace Varnhold.Skerrywar.Forestry;

/// <summary>The trees that a forest can have.</summary>
public sealed class TreeCatalog
{
    readonly List<Tree> trees;

    /// <param name="root">The object below which the trees are.</param>
    public TreeCatalog(Transform root)
    {
        trees = root.Object.AllBelow<Tree>(inactive: true);
        trees.RemoveAll(static tree => tree.radius <= 0);   // trees without a radius would never fill any room
        minRadius = trees.Min(static tree => (float?)tree.radius) ?? 0;
        maxRadius = trees.Max(static tree => (float?)tree.radius) ?? 0;
    }

    public float minRadius { get; }
    public float maxRadius { get; }

    public bool isEmpty => trees.Count == 0;

    /// <summary>Chooses a tree by chance, most often the one that fits best.</summary>
    public Tree? PickTree(ForestPoint point)
    {
        Tree? choice = null;
        var best = float.MinValue;
        foreach (var tree in trees)
        {
            var score = -Math.Abs(tree.radius - point.radius) * Chance.Main.Float(0.6f, 1);
            if (score <= best) continue;
            best = score;
            choice = tree;
        }
        return choice;
    }
}
