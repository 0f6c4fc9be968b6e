namespace Varnhold.Skerrywar;

/// <summary>What is saved about a level.</summary>
public sealed class LevelState
{
    /// <summary>From 1 on.</summary>
    public int index = 1;

    public int seed1;

    /// <summary>The attempt that gave the island.</summary>
    public int seed2;

    /// <summary>Of the island, in cells.</summary>
    public int width = 8, height = 3;

    /// <summary>How much the houses should be worth together.</summary>
    public int coinTarget = 7;
}
