namespace ControlledRandomness;

/// <summary>What a choice allows for a quantity, with both ends.</summary>
public readonly record struct Range(string? key, float min, float max)
{
    /// <summary>They speak of different things, or have something in common.</summary>
    public bool IsCompatibleWith(Range other) => key != other.key || max >= other.min && min <= other.max;

    public override string ToString() => $"{key} : {min:G7} - {max:G7}";
}
