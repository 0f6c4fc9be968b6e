namespace Varnhold.Skerrywar.Forestry;

/// <summary>Gives the sprite on its object a tone of its own, which the shader finds in the red.</summary>
public sealed class TreeRandomColor : Component, ITreeSetup
{
    public void Setup(Tree tree, ForestPoint point) => Get<SpriteRenderer>()!.Colour = new(point.noise, 1, 1);
}
