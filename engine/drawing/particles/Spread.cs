namespace Engine;

/// <summary>A number that is drawn anew each time, evenly between two ends. Written as one number or as a pair.</summary>
public readonly record struct Spread(float From, float To)
{
    public float Draw(Chance chance) => chance.Float(From, To);

    public static implicit operator Spread(float value) => new(value, value);

    public static implicit operator Spread((float From, float To) ends) => new(ends.From, ends.To);
}
