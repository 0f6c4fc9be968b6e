namespace ControlledRandomness;

/// <summary>A property of a generated thing: for one key it has one value.</summary>
public readonly record struct Tag(string? key, string? value)
{
    public bool IsCompatible(string? key, string? value) => this.key != key || this.value == value;

    public bool IsCompatible(Tag other) => IsCompatible(other.key, other.value);

    public override string ToString() => $"{key} : {value}";
}
