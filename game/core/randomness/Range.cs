namespace ControlledRandomness;

/// <summary>The numbers that a choice allows for one quantity, with both ends.</summary>
public readonly record struct Range(string? key, float min, float max)
{
    /// <summary>Whether two ranges are for different quantities, or overlap.</summary>
    public bool IsCompatibleWith(Range other) => key != other.key || max >= other.min && min <= other.max;

    public override string ToString() => $"{key} : {min:G7} - {max:G7}";
}
