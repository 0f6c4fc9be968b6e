namespace Varnhold.Skerrywar.Chapter.Triangulation;

/// <summary>A point of a line of the raiders' advance.</summary>
/// <param name="direction">Where the line goes on: as a rule down.</param>
/// <param name="indexA">The vertices of the mesh between which it lies: the raiders' side first.</param>
public readonly record struct FrontierSample(Vector2 position, Vector2 direction, int indexA, int indexB)
{
    /// <summary>Straight ahead of the line's direction, turned a quarter to the right: towards the raiders.</summary>
    public Vector2 Normal => new(direction.Y, -direction.X);

    /// <summary>A point between this one and its like on another line.</summary>
    public FrontierSample Towards(FrontierSample other, float part) => this with
    {
        position = Maths.Lerp(position, other.position, part),
        direction = Maths.Lerp(direction, other.direction, part),
    };
}
