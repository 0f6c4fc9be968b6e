namespace Varnhold.Skerrywar.Forestry;

/// <summary>Says that the sprite on its object stands for a round pad of leaves, which keeps the sun off what is below.</summary>
public sealed class TreeCanopy : Component
{
    /// <summary>How far the wind bends a tree of one unit, as the trees' shader has it.</summary>
    const float lean = 0.33f;

    /// <summary>The pad of a planted tree.</summary>
    public Box GetBounds(Vector3 windDirection)
    {
        var (foot, scale) = (Transform.Position, Transform.WorldScale.X);
        var shape = Get<SpriteRenderer>()!.Sprite!.Bounds;
        var height = shape.Centre.Y * scale;
        return new(foot + windDirection * (lean * height * height) + new Vector3(0, height, 0),
            new Vector3(shape.Width, shape.Height, shape.Width) * scale / 2);
    }
}
