namespace ControlledRandomness;

/// <summary>A part of a generated thing that draws from its own generator, so that what other parts draw changes nothing for it.</summary>
public abstract class SeededComponent : Component
{
    const int offset = 2791;

    /// <summary>Parts with the same number draw the same.</summary>
    public int uniqueSeed;

    /// <summary>The generator for this part of a thing. The game's own one is not touched.</summary>
    /// <param name="seed">The seed of the whole thing.</param>
    public Chance SeedRandom(int seed) => new(seed ^ unchecked(uniqueSeed + offset));
}
