namespace ControlledRandomness;

/// <summary>A part of a generated thing, with a chance of its own: what others draw changes nothing for it.</summary>
public abstract class SeededComponent : Component
{
    const int offset = 2791;

    /// <summary>Parts with the same draw the same.</summary>
    public int uniqueSeed;

    /// <summary>A generator for this part of a thing. The game's own one goes on undisturbed.</summary>
    /// <param name="seed">That of the whole thing.</param>
    public Chance SeedRandom(int seed) => new(seed ^ unchecked(uniqueSeed + offset));
}
