namespace Varnhold.Skerrywar.Chapter;

/// <summary>What developers can colour the places of a generated map by.</summary>
public enum GraphNodeProperty
{
    Type = 0, StepsFromStart = 1, StepsFromEnd = 2, TotalSteps = 3, Chokepointness = 4, Reward = 5, Difficulty = 6, FrontierDepth = 7,
}
