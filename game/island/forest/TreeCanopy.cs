namespace Varnhold.Skerrywar.Forestry;

/// <summary>Lets the sprite on its object, which stands for a round pad of leaves, cast a shadow.</summary>
public sealed class TreeCanopy : Component, ITreeSetup
{
    /// <summary>How far the wind bends a tree of one unit, as the trees' shader has it.</summary>
    const float lean = 0.33f;

    public void Setup(Tree tree, ForestPoint point)
    {
        var scale = tree.Transform.LocalScale.X;
        var shape = Get<SpriteRenderer>()!.Sprite!.Bounds;
        var height = shape.Centre.Y * scale;
        var middle = tree.Transform.Position + point.navPos.island!.wind.windDirection * (lean * height * height) + new Vector3(0, height, 0);
        GetAbove<ForestPlanter>()!.canopies.Add(new(middle, new Vector3(shape.Width, shape.Height, shape.Width) * scale / 2));
    }
}
