namespace Varnhold.Skerrywar;

/// <summary>A level on the campaign's map.</summary>
public sealed class LevelNode : CampaignComponent
{
    /// <summary>What is saved about the level.</summary>
    [NotCloned] public LevelState levelState = new();

    /// <summary>Length of shore that the raids of this level need.</summary>
    public float minimumBeach;

    /// <summary>Levels between this one and the nearest that can be played.</summary>
    public int stepsFromUnlock = int.MaxValue;

    public CampaignDifficultySettings difficultySettings = null!;

    IslandProxy? islandProxy;

    /// <summary>Makes and holds its island.</summary>
    public IslandProxy proxy => islandProxy ??= GetBelow<IslandProxy>(inactive: true)!;

    public Island? island => proxy.island;

    public int index => levelState.index;

    public bool isStart => campaign is { levels: [var first, ..] } && first == this;

    /// <summary>The raiders have taken it.</summary>
    public bool IsBehindFrontier =>
        campaign!.save.vikingFrontierPosition >= levelState.frontierDepth && levelState.checkpointState != CheckpointState.Current;

    public bool isPlayable => (levelState.unlocked || isStart) && !IsBehindFrontier;
}
