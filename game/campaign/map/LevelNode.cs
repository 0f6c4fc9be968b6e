namespace Varnhold.Skerrywar;

/// <summary>A level on the campaign's map.</summary>
public sealed class LevelNode : Component
{
    /// <summary>What is saved about the level.</summary>
    [NotCloned] public LevelState levelState = new();

    /// <summary>Length of shore that the raids of this level need.</summary>
    public float minimumBeach;

    public Campaign? campaign => GetAbove<Campaign>();
}
