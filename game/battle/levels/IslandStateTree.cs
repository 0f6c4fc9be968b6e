namespace Varnhold.Skerrywar;

/// <summary>The states that a visit to an island goes through. The battle scene sets them.</summary>
public sealed class IslandStateTree : Component
{
    /// <summary>The player is on an island.</summary>
    public State islandState = null!;

    public State pauseState = null!;

    /// <summary>From the choice of heroes to the end of the battle.</summary>
    public State startGameState = null!;

    /// <summary>The player chooses heroes.</summary>
    public State loadoutState = null!;

    /// <summary>The squads come ashore.</summary>
    public State deployState = null!;

    /// <summary>From the landing of the squads to the end of the battle.</summary>
    public State playState = null!;

    public State prepareState = null!;
    public State tutorialState = null!;

    /// <summary>The fight itself.</summary>
    public State battleState = null!;

    /// <summary>A squad is chosen.</summary>
    public State selectionState = null!;

    /// <summary>A touch waits to be confirmed.</summary>
    public State confirmState = null!;

    public State endOfLevelState = null!;
    public State resultIntroState = null!;
    public State rewardRevealState = null!;
    public State resultButtonsState = null!;

    /// <summary>The last island of all is held.</summary>
    public State wonState = null!;

    public State clockState = null!;
}
