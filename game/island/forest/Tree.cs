namespace Varnhold.Skerrywar.Forestry;

/// <summary>A template for the trees, bushes or tufts of a forest.</summary>
public sealed class Tree : Component
{
    /// <summary>How much room the tree needs. A planted tree is scaled to fill the room there is.</summary>
    public float radius = 1;

    /// <summary>Puts a copy of the tree on the ground.</summary>
    public void Place(ForestPoint point, Transform parent, Vector3 position)
    {
        var tree = this.Clone(parent.Object);
        tree.Transform.Position = position;
        tree.Transform.LocalScale = new(point.radius / radius);
        tree.Transform.LocalEuler = new(0, Chance.Main.Float() * 360, 0);
        foreach (var sprite in tree.AllBelow<SpriteRenderer>()) sprite.Object.Add<MergeableSprite>();
        foreach (var part in tree.AllBelow<ITreeSetup>()) part.Setup(tree, point);
    }
}

/// <summary>Fits a planted tree to its place.</summary>
public interface ITreeSetup
{
    void Setup(Tree tree, ForestPoint point);
}
